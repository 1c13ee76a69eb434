#pragma once

#include "engine/draw/Bitmap.h"

/// A rounded box: shadow, lower edge, border and a filling that runs from an upper to a lower colour. Lengths
/// are in the unit of the caller: canvas units in the art list, pixels when painted.
struct Box {
    float corner = 0;
    bool roundLeft = true;
    bool roundRight = true;
    float border = 0;
    Color borderColor{0, 0, 0, 0};
    Color upper{0, 0, 0, 0};
    Color lower{0, 0, 0, 0};
    float edge = 0; // how far the lower edge stands out below
    Color edgeColor;
    float shine = 0;  // strength of the light along the inner upper rim
    float shadow = 0; // how far the shadow reaches
    float shadowStrength = 0.4f;

    Box Times(float scale) const;
};

/// Paints a box over a rectangle of the picture. Shadow and lower edge lie outside of it.
void Paint(Bitmap& picture, const Box& box, float left, float top, float width, float height);
