#include "engine/draw/Box.h"

#include <cmath>

namespace {

struct Shape {
    float left, top, right, bottom;
    std::array<float, 4> corners;

    /// How far a point lies outside of the shape; negative inside.
    float Distance(float x, float y) const {
        const bool isLeft = x < (left + right) / 2, isTop = y < (top + bottom) / 2;
        const float r = corners[isTop ? (isLeft ? 0 : 1) : (isLeft ? 3 : 2)];
        const float dx = isLeft ? left + r - x : x - (right - r);
        const float dy = isTop ? top + r - y : y - (bottom - r);
        if (dx <= 0 || dy <= 0) return std::max(dx, dy) - r;
        return std::sqrt(dx * dx + dy * dy) - r;
    }
    float Cover(float x, float y) const { return std::clamp(0.5f - Distance(x, y), 0.f, 1.f); }
    Shape Inset(float by) const {
        Shape shape{left + by, top + by, right - by, bottom - by, corners};
        for (float& corner : shape.corners)
            if (corner > 0) corner = std::max(corner - by, 0.f);
        return shape;
    }
};

} // namespace

void PaintBox(Bitmap& picture, const Box& box, float left, float top, float width, float height) {
    Shape outer{left, top, left + width, top + height, box.corners};
    for (float& corner : outer.corners) corner = std::min({corner, width / 2, height / 2});
    Shape foot = outer;
    foot.bottom += box.edge;
    Shape dark = foot.Inset(-box.shadow / 2);
    dark.top += box.shadow / 2;
    const Shape inner = outer.Inset(box.border);
    const Shape lit = inner.Inset(std::max(box.border / 2, 1.f));
    const float shineDepth = std::max(inner.corners[0], inner.corners[1]) + 1;

    // Inside of all corners and rims there is nothing but the filling and the glow.
    const float rim =
        std::max(*std::max_element(outer.corners.begin(), outer.corners.end()), 2 * box.border) + 2;
    const Shape plain = outer.Inset(std::max(rim, box.cap));

    for (int row = 0; row < picture.Height(); ++row) {
        const float y = float(row) + 0.5f;
        const Color fill = box.fill.At((y - inner.top) / (inner.bottom - inner.top));
        for (int column = 0; column < picture.Width(); ++column) {
            const float x = float(column) + 0.5f;
            const bool isPlain = x > plain.left && x < plain.right && y > plain.top && y < plain.bottom;
            const float body = isPlain ? 1 : outer.Cover(x, y);
            const float filled = isPlain ? 1 : inner.Cover(x, y);
            if (body < 1 && box.shadow > 0) {
                const float depth = std::clamp(0.5f - dark.Distance(x, y) / box.shadow, 0.f, 1.f);
                const float strength = depth * depth * (3 - 2 * depth) * box.shadowStrength;
                picture.Paint(column, row, {0, 0, 0, 1}, strength * (1 - foot.Cover(x, y)));
            }
            if (body < 1 && box.edge > 0) picture.Paint(column, row, box.edgeColor, foot.Cover(x, y));
            if (body == 0) continue;

            // Border and filling share the pixels between them; laid one over the other they would let the
            // ground shine through.
            const Color line = Premultiplied(box.borderColor, box.border > 0 ? body - filled : 0);
            const Color inside = Premultiplied(fill, filled);
            picture.BlendPixel(column, row, line + inside);
            if (box.glow.a > 0) {
                const Vec2 off{(x - left) / width - 0.5f, (y - top) / height - 0.5f};
                const float away = std::sqrt(off.x * off.x + off.y * off.y) * 2;
                picture.Paint(column, row, box.glow, filled * std::max(1 - away, 0.f));
            }
            if (isPlain) continue;
            if (y < top + box.cap) picture.Paint(column, row, box.capColor, filled);
            if (box.shine > 0) {
                const float fade = std::max(1 - (y - inner.top) / shineDepth, 0.f);
                picture.Paint(column, row, {1, 1, 1, 1}, (filled - lit.Cover(x, y)) * box.shine * fade);
            }
        }
    }
}
