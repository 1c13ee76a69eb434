#pragma once

#include "engine/draw/Pages.h"
#include <vector>

struct Insets {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    friend bool operator==(const Insets&, const Insets&) = default;
};

/// A picture ready to be drawn. Keep it no longer than `Pages::Revision` stays the same.
struct Picture {
    Patch patch;
    Vec2 size;     // natural size in canvas units
    Vec2 painted;  // what the patch holds, margin included: boxes are painted narrow and stretched
    Insets border; // what keeps its size when the picture is stretched; nothing: it is stretched as a whole
    Insets margin; // shadow and lower edge, which lie outside of the area that the picture fills

    explicit operator bool() const { return patch.page >= 0; }
};

struct PictureStyle {
    enum class Fill { Whole, Right, Left, Up, Down }; // where a bar grows to

    Color color;
    bool flipX = false;
    bool flipY = false;
    Fill fill = Fill::Whole;
    float amount = 1; // the filled part, 0 to 1; not a number counts as 0
};

/// Adds the quads that draw the picture over an area.
void AddPicture(std::vector<Quad>& quads, const Picture& picture, const Rect& area,
                const PictureStyle& style = {});
/// Adds a plain rectangle.
void AddArea(std::vector<Quad>& quads, const Rect& area, Color color);
