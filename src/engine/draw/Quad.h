#pragma once

#include "engine/Geometry.h"

#include <SDL_pixels.h>
#include <array>

struct Vertex {
    Vec2 at;
    Vec2 uv;
    SDL_Color color{255, 255, 255, 255};
};

/// A piece of a page between four corners: all that is drawn is made of quads. The corners go round: left
/// bottom, left top, right top, right bottom. A triangle is a quad whose last two corners are the same.
struct Quad {
    int page = 0; // of `TexturePages`
    std::array<Vertex, 4> corners;
};

inline SDL_Color ToBytes(Color c) {
    const auto byte = [](float part) { return Uint8(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    return {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}
