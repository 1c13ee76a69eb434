#include "engine/ui/Drawable.h"

#include "engine/Fields.h"
#include "engine/World.h"

void Drawable::SetAlpha(float alpha) {
    if (alpha_ == alpha) return;
    alpha_ = alpha;
    Redraw();
}

void Drawable::SetDepth(int depth) {
    if (depth_ == depth) return;
    depth_ = depth;
    World::TreeChanged();
}

std::optional<int> Drawable::SortingOrder() const {
    if (!hasOrder_) return std::nullopt;
    return order_;
}

void Drawable::SetSortingOrder(std::optional<int> order) {
    if (SortingOrder() == order) return;
    hasOrder_ = order.has_value();
    order_ = order.value_or(0);
    World::TreeChanged();
}

void Drawable::Redraw() const {
    if (Showing()) World::LooksChanged();
}

void Drawable::Fields(FieldList& field) {
    field("alpha", alpha_);
    field("depth", depth_);
    field("order", order_);
    field("hasOrder", hasOrder_);
}
