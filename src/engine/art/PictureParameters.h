#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/TexturePages.h"

#include <string>

/// One picture of a figure, to be painted in the size in which it will be seen. Lengths are in units.
struct PictureParameters {
    std::string what; // a colour for a box in two tones of it, an emoji, or a sprite's name
    float width = 0;  // 0: follows from the height
    float height = 0;
    float corner = 0;
    float outline = 0;
    std::string dye;  // a colour, in whose shades the whole picture is painted
    float hue = 0;    // degrees by which all hues are rotated
    std::string flat; // a colour that fills the shape
    float pixels = 1; // for each unit

    /// Whether `what` is the name of a sprite, which the art list paints, and not a colour or an emoji.
    bool IsSprite() const { return what[0] != '#' && static_cast<unsigned char>(what[0]) < 0x80; }
    friend auto operator<=>(const PictureParameters&, const PictureParameters&) = default;
};

Bitmap Paint(const PictureParameters& parameters);

struct PaintedPicture {
    TextureRegion region;
    Vec2 size; // in units, outline included
};

/// Paints a picture the first time it's asked for. The result is valid until `TexturePages` drops its pages.
const PaintedPicture& GetPainted(const PictureParameters& parameters);
