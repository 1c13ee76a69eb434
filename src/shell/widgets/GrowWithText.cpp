#include "engine/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"

/// Makes room for a text that has grown: stretches what it stands on, and moves what is above or below it.
static void Stretch(Object& part, const Object& text, float growth) {
    if (const WeakRef<Widget> background = part.Get<Widget>())
        background->SetHeight(background->Height() + growth);
    for (int i = 0; i < part.ChildCount(); ++i) {
        Object& child = *part.Child(i);
        if (&child == &text) continue;
        const Rect area = part.WorldTransform() * Extent(child);
        const float height = text.WorldPosition().y;
        if (area.bottom < height && height < area.top)
            Stretch(child, text, growth);
        else
            child.SetPosition(child.Position() + Vec2{0, area.bottom > height ? growth / 2 : -growth / 2});
    }
}

/// Makes its object as high as a text in it needs, as in the style <Dialog>.
class GrowWithText : public Component {
public:
    void OnCreate() override { minimum_ = room_; }
    void OnShow() override { OnFrame(); } // the first picture may come before the first frame
    void OnFrame() override {
        const float needed = std::max(text_->Height(), minimum_);
        if (needed != room_) Stretch(object(), text_->object(), needed - std::exchange(room_, needed));
    }
    void Fields(FieldList& field) override {
        field("text", text_);
        field("room", room_);
    }

private:
    WeakRef<Label> text_;
    float room_ = 0; // the height kept for the text now; it never falls below the scene file's
    float minimum_ = 0;
};
COMPONENT(GrowWithText);
