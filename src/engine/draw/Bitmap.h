#pragma once

#include "engine/Geometry.h"
#include "engine/draw/Surface.h"

#include <vector>

inline Color Premultiplied(Color c, float cover) { return c.WithAlpha(1) * (c.a * cover); }

/// A picture being painted. Its colours are premultiplied with alpha, so that many soft layers add up without
/// dark rims. Rows go downwards.
class Bitmap {
public:
    Bitmap(int width, int height);
    explicit Bitmap(const Surface& surface);

    int Width() const { return width_; }
    int Height() const { return height_; }
    Color& At(int x, int y) { return pixels_[size_t(y) * width_ + x]; }
    const Color& At(int x, int y) const { return pixels_[size_t(y) * width_ + x]; }

    /// Lays a premultiplied colour over a pixel.
    void BlendPixel(int x, int y, Color color) {
        Color& under = At(x, y);
        under = color + under * (1 - color.a);
    }
    /// Lays a plain colour over a part of a pixel.
    void Paint(int x, int y, Color color, float cover) { BlendPixel(x, y, Premultiplied(color, cover)); }
    /// Lays another picture over this one.
    void Blend(const Bitmap& picture, int left, int top);
    /// Lays a rotated, stretched or mirrored picture over this one: `transform` leads from its pixels to
    /// those of this one.
    void Blend(const Bitmap& picture, const Transform& transform, float alpha);
    /// Moves all columns to the left. What leaves at one edge comes in at the other.
    void Scroll(int columns);
    /// Changes all colours to shades of this one.
    void Colorize(Color color);

    Bitmap Scaled(int width, int height) const;
    /// The picture with a rim around all that isn't transparent; larger by the rim on all sides.
    Bitmap Outlined(float rim, Color color) const;
    /// The picture with plain colours, no longer premultiplied.
    Surface ToSurface() const;

private:
    int width_;
    int height_;
    std::vector<Color> pixels_;
};
