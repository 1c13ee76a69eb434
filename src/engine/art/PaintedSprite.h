#pragma once

#include "engine/art/ArtList.h"
#include "engine/draw/Bitmap.h"

struct Insets {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;
};

/// A sprite as painted, in pixels.
struct PaintedSprite {
    Bitmap bitmap;
    Insets margin{}; // shadow and lower edge, outside of the area that the sprite fills
    Insets border{}; // of the nine-slice: they keep their size when the sprite is stretched
};

/// The size that a sprite has by itself, in canvas units.
Vec2 NaturalSize(const pugi::xml_node& entry);
/// Whether the sprite is nothing but a box, which is painted narrow, whatever its width, and then stretched.
bool IsBox(const ArtList& art, const pugi::xml_node& entry);
/// Paints a sprite that fills an area of `size` pixels. Without an entry it is a tile with the name.
PaintedSprite PaintSprite(const ArtList& art, const pugi::xml_node& entry, std::string_view name,
                          SDL_Point size, float pixelsPerUnit);
