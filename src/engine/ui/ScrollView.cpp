#include "engine/ui/ScrollView.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/ui/Table.h"

COMPONENT(ScrollView);

constexpr float snap = 12; // speed back from beyond the end: the remaining distance times this, per second

float ScrollView::Range() const {
    const Rect view = Area();
    float range = 0;
    for (int i = 0; i < object().ChildCount(); ++i) {
        const Object& child = *object().Child(i);
        if (!child.Active()) continue;
        const Rect content = Extent(child);
        range = std::max(range, horizontal_ ? content.right - view.right : view.bottom - content.bottom);
    }
    return range;
}

bool ScrollView::IsFast() const {
    const float beyond = offset_ - std::clamp(offset_, 0.f, Range());
    return std::abs(speed_) + std::abs(beyond) * snap > 200; // units a second
}

void ScrollView::OnResize(Vec2 growth) {
    for (int i = 0; i < object().ChildCount(); ++i) {
        const WeakRef<Table> table = object().Child(i)->Get<Table>();
        if (!table) continue;
        table->SetSize(table->Size() + growth);
        table->RepositionSoon();
    }
}

void ScrollView::SetOffset(float offset) {
    if (offset_ == offset) return;
    offset_ = offset;
    object().SetShift(horizontal_ ? Vec2{-offset, 0} : Vec2{0, offset});
}

void ScrollView::ScrollTo(const Object& part) {
    const Vec2 place =
        object().WorldTransform().Inverse() * (part.Parent()->WorldTransform() * Extent(part).Centre());
    speed_ = 0;
    SetOffset(std::clamp(Along(Area().Centre() - place), 0.f, Range()));
}

void ScrollView::Reset() {
    speed_ = 0;
    SetOffset(0);
}

Rect ScrollView::ClipRect() const { return Area().Moved(object().Shift() * -1); }

void ScrollView::BeginDrag() {
    isDragged_ = true;
    speed_ = moved_ = 0;
}

void ScrollView::DragBy(Vec2 delta) {
    const float range = Range();
    if (range <= 0) return;
    const bool beyond = offset_ < 0 || offset_ > range;
    const float step = Along(delta) * (beyond ? 0.35f : 1);
    moved_ += step;
    SetOffset(offset_ + step);
}

void ScrollView::Wheel(float steps) {
    constexpr float step = 160;
    speed_ = 0;
    SetOffset(std::clamp(offset_ - steps * step, 0.f, Range()));
}

void ScrollView::EndDrag() { isDragged_ = false; }

void ScrollView::OnHide() {
    isDragged_ = false;
    speed_ = 0;
}

void ScrollView::OnFrame() {
    const float time = float(Clock::RealDelta());
    if (time <= 0) return;
    if (isDragged_) {
        // The last few frames count, so that a finger that stops before it lets go leaves the list there.
        speed_ += (moved_ / time - speed_) * std::min(time * 25, 1.f);
        moved_ = 0;
        return;
    }
    const float range = speed_ != 0 || offset_ != 0 ? Range() : 0;
    const float nearest = std::clamp(offset_, 0.f, range);
    if (offset_ != nearest) { // beyond its end: dragged or glided there, or the content has shrunk
        speed_ = 0;
        const float rest = (nearest - offset_) * std::min(time * snap, 1.f);
        SetOffset(std::abs(nearest - offset_) < 0.5f ? nearest : offset_ + rest);
    } else if (speed_ != 0) {
        SetOffset(offset_ + speed_ * time);
        speed_ *= std::exp(-time * 3);
        if (std::abs(speed_) < 20) speed_ = 0;
    }
}

void ScrollView::Fields(FieldList& field) {
    Panel::Fields(field);
    field("horizontal", horizontal_);
}
