#pragma once

#include "engine/draw/Quad.h"

#include <vector>

/// A picture of an atlas. It is painted when first drawn, in the size in which it is drawn.
struct Picture {
    int sprite = -1;
    Vec2 size;               // natural size in canvas units
    bool isNameTile = false; // the art list has none of this name

    explicit operator bool() const { return sprite >= 0; }
};

struct PictureStyle {
    enum class Fill { Whole, Right, Left, Up, Down }; // the side to which a bar grows

    bool flipX = false;
    Fill fill = Fill::Whole;
    float amount = 1; // the filled part, 0 to 1; not a number counts as 0
};

/// Adds the quads that draw the picture over an area. Shadows and lower edges reach beyond it.
void AddPicture(std::vector<Quad>& quads, const Picture& picture, const Rect& area,
                const PictureStyle& style = {});
