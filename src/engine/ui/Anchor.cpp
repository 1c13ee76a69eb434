/*
 * Computes where tied edges belong and moves or resizes the object to fit. Apply takes the
 * target's area in world coordinates, converts it to those of the parent and then handles each
 * axis by itself. OnShow only queues an anchor; ApplyShown later empties the queue.
 */
#include "engine/ui/Anchor.h"

#include "engine/Fields.h"
#include "engine/World.h"
#include "engine/ui/Screen.h"

COMPONENT(Anchor);

// A part of 0.5 and an offset of 10 on a target from 100 to 300 give 210.
float Anchor::EdgePosition(Edge edge, const Rect& target) const {
    const bool across = edge == Left || edge == Right;
    const float from = across ? target.left : target.bottom, to = across ? target.right : target.top;
    return from + (to - from) * edges_[edge].x + edges_[edge].y;
}

void Anchor::Apply() {
    Rect target = Screen::VisibleArea();
    if (target_) {
        const WeakRef<Widget> other = target_->Get<Widget>();
        target = target_->WorldTransform() * (other ? other->Area() : Rect());
    }
    if (const WeakRef<Object> parent = object().Parent())
        target = parent->WorldTransform().Inverse() * target;

    const WeakRef<Widget> widget = object().Get<Widget>();
    Vec2 at = object().Position(), size = widget ? widget->Size() : Vec2();
    const Vec2 pivot = widget ? widget->Pivot() : Vec2();
    const auto tie = [&](Edge lower, Edge upper, float Vec2::* axis) {
        const bool low = edges_[lower] != loose, high = edges_[upper] != loose;
        // The size comes first, since the position depends on it: edges at 0 and 200 with a pivot
        // of 0.5 give size 200 and position 100.
        if (low && high) size.*axis = EdgePosition(upper, target) - EdgePosition(lower, target);
        if (low)
            at.*axis = EdgePosition(lower, target) + size.*axis * pivot.*axis;
        else if (high)
            at.*axis = EdgePosition(upper, target) - size.*axis * (1 - pivot.*axis);
    };
    tie(Left, Right, &Vec2::x);
    tie(Bottom, Top, &Vec2::y);
    object().SetPosition(at);
    if (widget && widget->Size() != size) widget->SetSize(size);
}

static std::vector<WeakRef<Anchor>> shown;

void Anchor::OnShow() { shown.push_back(this); }

void Anchor::ApplyShown() {
    // The exchange empties the list first, so an anchor shown during the loop waits for the next
    // call.
    for (const WeakRef<Anchor>& anchor : std::exchange(shown, {}))
        if (anchor) anchor->Apply();
}

void Anchor::ApplyAll() {
    for (Object* root : {&World::Scene(), &World::Persistent()})
        for (Anchor* anchor : root->GetInChildren<Anchor>()) anchor->Apply();
}

void Anchor::Fields(FieldList& field) {
    field("tieTo", target_);
    field("tieLeft", edges_[Left]);
    field("tieRight", edges_[Right]);
    field("tieBottom", edges_[Bottom]);
    field("tieTop", edges_[Top]);
}
