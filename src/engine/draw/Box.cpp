#include "engine/draw/Box.h"
#include <cmath>

namespace {

struct Shape {
    float left, top, right, bottom, corner;
    bool roundLeft, roundRight;

    /// How far a point lies outside of the shape; negative inside.
    float Distance(float x, float y) const {
        const bool leftHalf = x < (left + right) / 2;
        const float r = (leftHalf ? roundLeft : roundRight) ? corner : 0;
        const float dx = std::max(left + r - x, x - (right - r));
        const float dy = std::max(top + r - y, y - (bottom - r));
        return std::hypot(std::max(dx, 0.f), std::max(dy, 0.f)) + std::min(std::max(dx, dy), 0.f) - r;
    }
    float Cover(float x, float y) const { return std::clamp(0.5f - Distance(x, y), 0.f, 1.f); }
    Shape Inset(float by) const {
        return {left + by, top + by,  right - by, bottom - by, std::max(corner - by, 0.f),
                roundLeft, roundRight};
    }
};

Color Mix(Color a, Color b, float part) {
    return {a.r + (b.r - a.r) * part, a.g + (b.g - a.g) * part, a.b + (b.b - a.b) * part,
            a.a + (b.a - a.a) * part};
}

} // namespace

Box Box::Times(float scale) const {
    Box box = *this;
    for (float Box::* length : {&Box::corner, &Box::border, &Box::edge, &Box::shadow}) box.*length *= scale;
    return box;
}

void Paint(Bitmap& picture, const Box& box, float left, float top, float width, float height) {
    const float corner = std::min({box.corner, width / 2, height / 2});
    const Shape outer{left, top, left + width, top + height, corner, box.roundLeft, box.roundRight};
    Shape low = outer;
    low.bottom += box.edge;
    Shape under = low.Inset(-0.5f * box.shadow);
    under.top += box.shadow * 0.6f;
    under.bottom += box.shadow * 0.2f;
    const Shape inner = outer.Inset(box.border);
    const Shape shine = inner.Inset(std::max(box.border * 0.5f, 1.f));

    for (int row = 0; row < picture.Height(); ++row)
        for (int column = 0; column < picture.Width(); ++column) {
            const float x = float(column) + 0.5f, y = float(row) + 0.5f;
            const float body = outer.Cover(x, y);
            if (box.shadow > 0 && body < 1) {
                const float depth = std::clamp(0.5f - under.Distance(x, y) / box.shadow, 0.f, 1.f);
                const float cover = depth * depth * (3 - 2 * depth) * box.shadowStrength;
                picture.Paint(column, row, {0, 0, 0, 1}, cover * (1 - low.Cover(x, y)));
            }
            if (box.edge > 0 && body < 1) picture.Paint(column, row, box.edgeColor, low.Cover(x, y));
            const float part = std::clamp((y - inner.top) / (inner.bottom - inner.top), 0.f, 1.f);
            const float filled = inner.Cover(x, y);
            if (box.border > 0) picture.Paint(column, row, box.borderColor, std::max(body - filled, 0.f));
            picture.Paint(column, row, Mix(box.upper, box.lower, part), filled);
            if (box.shine > 0) {
                const float fade = std::max(1 - (y - inner.top) / (inner.corner + 1), 0.f);
                picture.Paint(column, row, {1, 1, 1, 1},
                              std::max(filled - shine.Cover(x, y), 0.f) * box.shine * fade);
            }
        }
}
