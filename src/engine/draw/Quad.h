#pragma once

#include "engine/Geometry.h"

#include <SDL_pixels.h>
#include <array>
#include <vector>

struct Vertex {
    Vec2 at;
    Vec2 uv;
    SDL_Color color{255, 255, 255, 255};
};

/// A piece of a page between four corners: all that is drawn is made of quads. The corners go round: left
/// bottom, left top, right top, right bottom. They make a parallelogram, with one colour at its upper and one
/// at its lower edge.
struct Quad {
    int page = 0; // of `TexturePages`
    std::array<Vertex, 4> corners;
};

/// Where a picture lies: its page, and its edges as fractions of the page's size. Texture rows go downwards,
/// so `top` is less than `bottom`.
struct TextureRegion {
    int page = -1;
    Rect uv;
};

inline SDL_Color ToBytes(Color c) {
    const auto byte = [](float part) { return Uint8(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    return {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}

/// Adds an upright rectangle with one colour at its upper and one at its lower edge.
void AddQuad(std::vector<Quad>& quads, const TextureRegion& region, const Rect& area, SDL_Color upper,
             SDL_Color lower);
/// Cuts an upright quad to an area. False when nothing is left of it.
bool CutQuad(Quad& quad, const Rect& area);
/// Cuts upright quads to an area, and removes those of which nothing is left.
void CutQuads(std::vector<Quad>& quads, const Rect& area);
