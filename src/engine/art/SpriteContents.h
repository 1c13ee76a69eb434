#pragma once

#include "engine/art/ArtList.h"
#include "engine/draw/Bitmap.h"

/// Paints the figures and pictures that the art list has inside a sprite.
void PaintSpriteContents(Bitmap& target, const ArtList& art, const pugi::xml_node& sprite,
                         float pixelsPerUnit);
