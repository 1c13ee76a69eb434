#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string_view>

/// A point or an extent in canvas units: the canvas is 1080 x 1920, its origin in the middle, y upwards.
struct Vec2 {
    float x = 0;
    float y = 0;

    friend bool operator==(const Vec2&, const Vec2&) = default;
    Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
    Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
    Vec2 operator*(float s) const { return {x * s, y * s}; }
    Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
    Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    Vec2& operator-=(Vec2 b) { return *this = *this - b; }
};

struct Rect {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    friend bool operator==(const Rect&, const Rect&) = default;
    static Rect Around(Vec2 centre, Vec2 size) {
        return {centre.x - size.x / 2, centre.y - size.y / 2, centre.x + size.x / 2, centre.y + size.y / 2};
    }
    float Width() const { return right - left; }
    float Height() const { return top - bottom; }
    Vec2 Size() const { return {Width(), Height()}; }
    Vec2 Centre() const { return {(left + right) / 2, (bottom + top) / 2}; }
    bool Contains(Vec2 p) const { return p.x >= left && p.x < right && p.y >= bottom && p.y < top; }
    bool Overlaps(const Rect& b) const {
        return left < b.right && b.left < right && bottom < b.top && b.bottom < top;
    }
    Rect Intersection(const Rect& b) const {
        return {std::max(left, b.left), std::max(bottom, b.bottom), std::min(right, b.right),
                std::min(top, b.top)};
    }
    Rect Moved(Vec2 by) const { return {left + by.x, bottom + by.y, right + by.x, top + by.y}; }
    Rect Grown(float by) const { return {left - by, bottom - by, right + by, top + by}; }
    Rect Including(const Rect& b) const {
        return {std::min(left, b.left), std::min(bottom, b.bottom), std::max(right, b.right),
                std::max(top, b.top)};
    }
};

/// A colour. Its parts go from 0 to 1 and aren't premultiplied with alpha.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    friend bool operator==(const Color&, const Color&) = default;
    Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    Color operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    /// The colour of a number 0xRRGGBB, as colours are written everywhere in this program.
    static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    /// Reads "#rrggbb" or "#rrggbbaa", as files write colours.
    static Color Read(std::string_view text);
};

/// A position, a rotation and a scale, of which the scale is applied first. An object's transform applies to
/// all its descendants.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1; // x' = a x + c y + x0, y' = b x + d y + y0
    float x = 0, y = 0;

    /// Makes a transform. The rotation is in degrees, anticlockwise.
    static Transform Of(Vec2 position, float degrees, Vec2 scale);
    friend bool operator==(const Transform&, const Transform&) = default;
    Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
    Transform operator*(const Transform& t) const {
        return {a * t.a + c * t.b, b * t.a + d * t.b,     a * t.c + c * t.d,
                b * t.c + d * t.d, a * t.x + c * t.y + x, b * t.x + d * t.y + y};
    }
    /// The upright rectangle around a moved, rotated and scaled one.
    Rect operator*(const Rect& r) const {
        const Vec2 middle = *this * r.Centre(), half = r.Size() * 0.5f;
        const Vec2 reach{std::abs(a) * half.x + std::abs(c) * half.y,
                         std::abs(b) * half.x + std::abs(d) * half.y};
        return {middle.x - reach.x, middle.y - reach.y, middle.x + reach.x, middle.y + reach.y};
    }
    Transform Inverse() const {
        const float det = a * d - b * c;
        if (det == 0) return {};
        const float ia = d / det, ib = -b / det, ic = -c / det, id = a / det;
        return {ia, ib, ic, id, -(ia * x + ic * y), -(ib * x + id * y)};
    }
};
