#include "engine/draw/Picture.h"

namespace {

/// The three parts of one axis: places on the canvas and in the texture.
struct Slices {
    float at[4];
    float uv[4];
};

Slices Cut(float from, float to, float lower, float upper, float painted, float uvFrom, float uvTo) {
    const float room = to - from;
    // Too small for both borders: they share what there is.
    const float fit = lower + upper > room ? room / (lower + upper) : 1;
    const float uvUnit = (uvTo - uvFrom) / painted;
    return {{from, from + lower * fit, to - upper * fit, to},
            {uvFrom, uvFrom + lower * uvUnit, uvTo - upper * uvUnit, uvTo}};
}

/// Cuts an upright quad to a range of one axis. Says whether something is left.
bool Keep(Quad& quad, float Vec2::* axis, float from, float to) {
    auto& c = quad.corners;
    const int low = 0, high = 2;
    const float a = c[low].at.*axis, b = c[high].at.*axis;
    if (b <= from || a >= to) return false;
    const float uvA = c[low].uv.*axis, uvB = c[high].uv.*axis;
    for (Corner& corner : c) {
        const float at = std::clamp(corner.at.*axis, from, to);
        corner.uv.*axis = uvA + (uvB - uvA) * (at - a) / (b - a);
        corner.at.*axis = at;
    }
    return true;
}

} // namespace

void AddPicture(std::vector<Quad>& quads, const Picture& picture, const Rect& area,
                const PictureStyle& style) {
    using Fill = PictureStyle::Fill;
    const float amount = style.amount > 0 ? std::min(style.amount, 1.f) : 0;
    if (!picture || area.Width() <= 0 || area.Height() <= 0 || (style.fill != Fill::Whole && amount == 0))
        return;

    const size_t first = quads.size();
    const SDL_Color color = ToBytes(style.color);
    const Rect& uv = picture.patch.uv;
    const Insets &border = picture.border, &margin = picture.margin;
    if (border == Insets{} && margin == Insets{}) {
        AddQuad(quads, picture.patch, area, color, color);
    } else {
        const Slices x = Cut(area.left - margin.left, area.right + margin.right, margin.left + border.left,
                             margin.right + border.right, picture.painted.x, uv.left, uv.right);
        const Slices y =
            Cut(area.bottom - margin.bottom, area.top + margin.top, margin.bottom + border.bottom,
                margin.top + border.top, picture.painted.y, uv.bottom, uv.top);
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 3; ++column) {
                const Rect part{x.at[column], y.at[row], x.at[column + 1], y.at[row + 1]};
                const Rect source{x.uv[column], y.uv[row], x.uv[column + 1], y.uv[row + 1]};
                if (part.Width() > 0 && part.Height() > 0)
                    AddQuad(quads, {picture.patch.page, source}, part, color, color);
            }
    }

    if (style.fill != Fill::Whole && amount < 1) {
        Rect kept = area;
        if (style.fill == Fill::Right) kept.right = area.left + area.Width() * amount;
        if (style.fill == Fill::Left) kept.left = area.right - area.Width() * amount;
        if (style.fill == Fill::Up) kept.top = area.bottom + area.Height() * amount;
        if (style.fill == Fill::Down) kept.bottom = area.top - area.Height() * amount;
        const auto gone = [&](Quad& quad) {
            return !Keep(quad, &Vec2::x, kept.left, kept.right) ||
                   !Keep(quad, &Vec2::y, kept.bottom, kept.top);
        };
        quads.erase(std::remove_if(quads.begin() + first, quads.end(), gone), quads.end());
    }

    if (!style.flipX && !style.flipY) return;
    const Vec2 twice = area.Centre() * 2;
    for (size_t i = first; i < quads.size(); ++i) {
        auto& c = quads[i].corners;
        for (Corner& corner : c) {
            if (style.flipX) corner.at.x = twice.x - corner.at.x;
            if (style.flipY) corner.at.y = twice.y - corner.at.y;
        }
    }
}

void AddArea(std::vector<Quad>& quads, const Rect& area, Color color) {
    AddQuad(quads, Pages::White(), area, ToBytes(color), ToBytes(color));
}
