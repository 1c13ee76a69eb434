#include "engine/ui/ProgressBar.h"

#include "engine/Fields.h"

COMPONENT(ProgressBar);
COMPONENT(Slider);

void ProgressBar::OnCreate() { SetValue(value_); }

void ProgressBar::SetValue(float value) {
    value_ = value > 0 ? std::min(value, 1.f) : 0; // not a number counts as 0
    if (bar_) bar_->SetFill(value_);
    if (!thumb_ || !bar_) return;
    const Rect area = bar_->Area();
    thumb_->SetPosition(
        {bar_->object().Position().x + area.left + area.Width() * value_, thumb_->Position().y});
}

void ProgressBar::Fields(FieldList& field) {
    field("value", value_);
    field("bar", bar_);
    field("thumb", thumb_);
}

void Slider::OnCreate() { Bind(bar_, ""); }

void Slider::Press(Vec2 point) {
    TouchArea::Press(point);
    Drag(point);
}

bool Slider::Drag(Vec2 point) {
    const Rect area = object().Get<Widget>()->Area(); // the touch area may be wider
    const float before = Value();
    SetValue(((object().WorldTransform().Inverse() * point).x - area.left) / area.Width());
    if (Value() != before) onChange_(Value());
    return true;
}
