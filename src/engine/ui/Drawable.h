#pragma once

#include "engine/Object.h"

#include <limits>
#include <optional>

class Canvas;

/// Whatever can be seen: widgets, skeletons, particles. They are drawn in the order of the tree, later ones
/// over earlier ones. A depth other than 0 moves one forward or back within its panel, with all its
/// descendants; a sorting order lifts it out of its panel, above all lower orders.
class Drawable : public Component {
public:
    /// The area that it covers, in canvas units. What lies outside of the screen isn't drawn.
    virtual Rect Bounds() const = 0;
    /// Draws it. `alpha` is its own, multiplied by those of all drawables among its ancestors.
    virtual void Draw(Canvas& canvas, float alpha) = 0;

    /// The tint, its alpha included.
    void SetColor(Color color);
    Color GetColor() const { return color_; }
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }
    float Alpha() const { return color_.a; }
    int Depth() const { return depth_; }
    void SetDepth(int depth);
    /// The sorting order; none: it is drawn with its panel. Panels, skeletons and particles share one scale.
    std::optional<int> SortingOrder() const;
    void SetSortingOrder(std::optional<int> order);

    /// An override calls this first, then adds its own fields.
    void Fields(FieldList& field) override;

protected:
    /// To be called whenever it looks different: a screen on which nothing changes isn't drawn again.
    void RequestRedraw() const;

private:
    Color color_;
    int depth_ = 0;
    static constexpr int none = std::numeric_limits<int>::min();
    int order_ = none;
};
