#pragma once

#include "engine/draw/Surface.h"

#include <SDL_render.h>
#include <array>

/// Lays a part of a page over the target without a graphics card, and looks as with one. Only the clip is
/// painted, which must lie inside the target. The corners are those of a `Quad`, in pixels. Page and colours
/// are premultiplied with their alpha.
void PaintQuad(const Surface& target, const SDL_Rect& clip, const Surface& page,
               const std::array<SDL_Vertex, 4>& corners);
