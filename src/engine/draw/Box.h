#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/Gradient.h"

#include <array>

/// A rounded box with shadow, lower edge, border and a filling that changes from top to bottom. All lengths
/// are in pixels.
struct Box {
    std::array<float, 4> corners{}; // radii: upper left, upper right, lower right, lower left
    Gradient fill;
    Color glow{0, 0, 0, 0}; // light in the middle
    float border = 0;
    Color borderColor;
    float edge = 0; // how far the lower edge stands out below
    Color edgeColor;
    float cap = 0; // height of a line along the upper edge
    Color capColor;
    float shine = 0;  // strength of the light along the upper rim
    float shadow = 0; // how far the shadow reaches
    float shadowStrength = 0.45f;
};

/// Paints a box over a rectangle of the picture. Shadow and lower edge lie outside of it.
void PaintBox(Bitmap& picture, const Box& box, float left, float top, float width, float height);
