#pragma once

#include "engine/Callback.h"
#include "engine/Object.h"

/// The area where an object can be touched, whether or not the object draws anything. While it's touchable,
/// it covers what lies below it, even without a handler. Of nested areas the inner one is touched.
class TouchArea : public Component {
public:
    /// Sets the click handler, which gets the tapped object. There is only one.
    void SetClick(Callback<Object*> click) { click_ = std::move(click); }
    bool HasClick() const { return bool(click_); }
    /// Sets the handler that gets true at the press and false at the release, wherever that is.
    void SetPress(Callback<Object*, bool> press) { press_ = std::move(press); }
    void SetTouchable(bool touchable);
    bool Touchable() const { return touchable_ && tapBlock_.expired(); }
    /// Makes it untouchable for as long as the result is kept, whatever SetTouchable says meanwhile.
    [[nodiscard]] std::shared_ptr<void> BlockTaps();

    /// Whether a tap costs something: the input guards it longer against fingers that meant something else.
    bool Spends() const { return spends_; }
    /// When it last appeared, by Clock::RealTime.
    double AppearedAt() const { return appearedAt_; }

    /// What its object covers, unless it has a size of its own.
    Rect Area() const;
    void SetSize(Vec2 size) { size_ = size; }
    bool Contains(Vec2 point) const;

    // Called by the input, in canvas units.
    virtual void Press(Vec2 point);
    virtual void Release(Vec2 point);
    virtual void Click();
    /// The finger moved. True keeps it from scrolling the list around this.
    virtual bool Drag(Vec2) { return false; }

    void OnShow() override;
    void OnHide() override;
    void Fields(FieldList& field) override;

private:
    Vec2 size_;
    bool touchable_ = true;
    bool spends_ = false;
    double appearedAt_ = 0;
    std::weak_ptr<void> tapBlock_;
    float pressDepth_ = 0; // how far its object moves down while it's pressed
    bool pressed_ = false;
    Callback<Object*> click_;
    Callback<Object*, bool> press_;
};

/// Sets the click handler of an object, or whether it can be touched. Adds a touch area if it has none.
void SetClick(Object& object, Callback<Object*> click);
void SetTouchable(Object& object, bool touchable);

/// Sets the click handler of the object at a path below the owner's. A missing object is logged with its
/// path.
template <class T, class Handler> void BindClick(T* owner, std::string_view path, Handler handler) {
    WeakRef<Object> object;
    owner->Bind(object, path);
    if (object) SetClick(*object, {owner, std::move(handler)});
}
