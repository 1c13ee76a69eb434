#include "engine/draw/DirtyRects.h"

void DirtyRects::Begin(int width, int height, uint64_t background) {
    if (width != whole_.w || height != whole_.h) MarkAllChanged();
    whole_ = {0, 0, width, height};
    columns_ = (width + Tile - 1) / Tile;
    tiles_.assign(size_t(columns_) * size_t((height + Tile - 1) / Tile), background);
}

void DirtyRects::Add(const SDL_Rect& area, uint64_t hash) {
    SDL_Rect seen;
    if (!SDL_IntersectRect(&area, &whole_, &seen)) return;
    constexpr uint64_t odd = 0x9e3779b97f4a7c15; // multiplying by it makes the order count
    for (int row = seen.y / Tile; row * Tile < seen.y + seen.h; ++row)
        for (int column = seen.x / Tile; column * Tile < seen.x + seen.w; ++column) {
            uint64_t& tile = tiles_[size_t(row * columns_ + column)];
            tile = (tile ^ hash) * odd;
        }
}

std::vector<SDL_Rect> DirtyRects::End() {
    std::vector<SDL_Rect> parts;
    for (size_t i = 0; i < tiles_.size(); ++i) {
        if (!before_.empty() && tiles_[i] == before_[i]) continue;
        SDL_Rect tile{int(i) % columns_ * Tile, int(i) / columns_ * Tile, Tile, Tile};
        SDL_IntersectRect(&tile, &whole_, &tile);
        // Every part costs a pass over the frame's quads, so rows that touch become one band.
        if (!parts.empty() && tile.y <= parts.back().y + parts.back().h)
            SDL_UnionRect(&parts.back(), &tile, &parts.back());
        else
            parts.push_back(tile);
    }
    before_ = tiles_;
    return parts;
}
