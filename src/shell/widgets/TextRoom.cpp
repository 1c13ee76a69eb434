#include "engine/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"

/// What the text stands on grows; what stands above or below it makes way.
static void Stretch(Object& part, const Object& text, float growth) {
    const Ref<Widget> ground = part.Get<Widget>();
    ground->SetHeight(ground->Height() + growth);
    for (int i = 0; i < part.ChildCount(); ++i) {
        Object& child = *part.Child(i);
        if (&child == &text) continue;
        const Rect area = part.World() * Extent(child);
        const float height = text.WorldPosition().y;
        if (area.bottom < height && height < area.top)
            Stretch(child, text, growth);
        else
            child.SetPosition(child.Position() + Vec2{0, area.bottom > height ? growth / 2 : -growth / 2});
    }
}

/// Of the style <Question>: makes its object as high as a text in it takes.
class TextRoom : public Component {
public:
    void OnCreate() override { least_ = room_; }
    void OnFrame() override {
        const float needed = std::max(text_->Height(), least_);
        if (needed != room_) Stretch(object(), text_->object(), needed - std::exchange(room_, needed));
    }
    void Fields(FieldList& field) override {
        field("text", text_);
        field("room", room_);
    }

private:
    Ref<Label> text_;
    float room_ = 0; // for which the scene file has drawn it: it never gets lower than that
    float least_ = 0;
};
COMPONENT(TextRoom);
