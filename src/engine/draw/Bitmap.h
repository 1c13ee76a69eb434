#pragma once

#include "engine/Geometry.h"
#include <SDL.h>
#include <vector>

/// A picture being painted. Colours are kept as premultiplied parts, so that many soft layers add up without
/// rounding or dark rims. Rows go downwards.
class Bitmap {
public:
    Bitmap(int width, int height);
    explicit Bitmap(SDL_Surface* argb);

    int Width() const { return width_; }
    int Height() const { return height_; }
    Color& At(int x, int y) { return pixels_[size_t(y) * width_ + x]; }
    const Color& At(int x, int y) const { return pixels_[size_t(y) * width_ + x]; }

    /// Lays a colour (not premultiplied) over a pixel, covering a part of it.
    void Paint(int x, int y, Color color, float cover) {
        const float a = color.a * cover;
        Color& under = At(x, y);
        under = {color.r * a + under.r * (1 - a), color.g * a + under.g * (1 - a),
                 color.b * a + under.b * (1 - a), a + under.a * (1 - a)};
    }
    /// Lays another picture over this one, scaled to a size, multiplied by a tint.
    void Add(const Bitmap& picture, float left, float top, float width, float height, Color tint = {});

    Bitmap Scaled(int width, int height) const;

    /// ARGB, not premultiplied. The caller frees it.
    SDL_Surface* ToSurface() const;

private:
    int width_;
    int height_;
    std::vector<Color> pixels_;
};
