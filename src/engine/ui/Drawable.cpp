/*
 * The setters skip equal values and report the rest: a new color asks for a redraw, a new depth or
 * sorting order marks the tree as changed.
 */
#include "engine/ui/Drawable.h"

#include "engine/Fields.h"
#include "engine/World.h"

void Drawable::SetColor(Color color) {
    if (color_ == color) return;
    color_ = color;
    RequestRedraw();
}

void Drawable::SetDepth(int depth) {
    if (depth_ == depth) return;
    depth_ = depth;
    World::TreeChanged();
}

std::optional<int> Drawable::SortingOrder() const {
    if (order_ == none) return std::nullopt;
    return order_;
}

void Drawable::SetSortingOrder(std::optional<int> order) {
    if (SortingOrder() == order) return;
    order_ = order.value_or(none);
    World::TreeChanged();
}

void Drawable::RequestRedraw() const {
    // A hidden drawable can change without the screen being drawn again.
    if (Showing()) World::LooksChanged();
}

void Drawable::Fields(FieldList& field) {
    field("color", color_);
    field("alpha", color_.a);
    field("depth", depth_);
    field("order", order_);
}
