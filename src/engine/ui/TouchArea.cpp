/*
 * Works out where an object can be touched and hands presses, releases and clicks to its handlers.
 * pressed_ pairs each release with a press, also when the object is hidden under the finger.
 */
#include "engine/ui/TouchArea.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/ui/Input.h"
#include "engine/ui/Table.h"

COMPONENT(TouchArea);

void TouchArea::SetTouchable(bool touchable) { touchable_ = touchable; }

std::shared_ptr<void> TouchArea::BlockTaps() {
    std::shared_ptr<void> block = tapBlock_.lock();
    // All holders share one block through the weak pointer, so taps work again when the last of
    // them lets go.
    if (!block) tapBlock_ = block = std::make_shared<char>();
    return block;
}

Rect TouchArea::Area() const {
    const WeakRef<Drawable> drawable = object().Get<Drawable>();
    const auto* widget = dynamic_cast<Widget*>(drawable.Get());
    // A size of its own is centred on the widget's area, which the pivot may shift away from the
    // object's place.
    if (size_ != Vec2()) return Rect::Around(widget ? widget->Area().Centre() : Vec2(), size_);
    if (widget) return widget->Area();
    // Bounds are in canvas units and are brought back into the object's.
    return drawable ? object().WorldTransform().Inverse() * drawable->Bounds() : ::Contents(object());
}

bool TouchArea::Contains(Vec2 point) const {
    return Area().Contains(object().WorldTransform().Inverse() * point);
}

void TouchArea::Press(Vec2) {
    pressed_ = true;
    if (pressDepth_ > 0) object().SetShift({0, -pressDepth_});
    press_(&object(), true);
}

void TouchArea::Release(Vec2) {
    if (!pressed_) return;
    // Cleared before the handler runs, so a second release, such as the one from OnHide, calls
    // nothing.
    pressed_ = false;
    if (pressDepth_ > 0) object().SetShift({});
    press_(&object(), false);
}

void TouchArea::Click() { click_(&object()); }

void TouchArea::OnShow() { appearedAt_ = Clock::RealTime(); }

void TouchArea::OnHide() {
    Release({});
    Input::OnAreaHidden(*this);
}

void TouchArea::Fields(FieldList& field) {
    field("touchSize", size_);
    field("touchable", touchable_);
    field("spends", spends_);
    field("pressDepth", pressDepth_);
}

static TouchArea& AreaOf(Object& object) {
    if (const WeakRef<TouchArea> area = object.Get<TouchArea>()) return *area;
    return object.Add<TouchArea>();
}

void SetClick(Object& object, Callback<Object*> click) { AreaOf(object).SetClick(std::move(click)); }
void SetTouchable(Object& object, bool touchable) { AreaOf(object).SetTouchable(touchable); }
