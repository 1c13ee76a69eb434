#pragma once

#include <SDL_rect.h>
#include <cstdint>
#include <vector>

/// Finds where a frame differs from the one before it without looking at pixels: each tile of the window
/// keeps a hash of all that is drawn over it, in its order.
class DirtyRects {
public:
    /// Begins a frame. `background` is a hash of all that concerns the whole of it.
    void Begin(int width, int height, uint64_t background);
    void Add(const SDL_Rect& area, uint64_t hash);
    /// Ends the frame. Gives where it differs from the one before, as a few rectangles that don't overlap.
    std::vector<SDL_Rect> End();
    /// Makes the next frame differ everywhere.
    void MarkAllChanged() { before_.clear(); }

private:
    static constexpr int Tile = 16; // pixels

    SDL_Rect whole_{};
    int columns_ = 0;
    std::vector<uint64_t> tiles_;
    std::vector<uint64_t> before_;
};
