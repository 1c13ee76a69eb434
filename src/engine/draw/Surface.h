#pragma once

#include <SDL_surface.h>
#include <memory>

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};

/// A picture in memory, in ARGB.
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

inline Surface MakeSurface(int width, int height) {
    return Surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
}

inline Uint32* RowOf(const Surface& surface, int y) {
    return reinterpret_cast<Uint32*>(static_cast<char*>(surface->pixels) + y * surface->pitch);
}
