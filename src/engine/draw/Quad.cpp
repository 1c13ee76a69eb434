#include "engine/draw/Quad.h"

void AddQuad(std::vector<Quad>& quads, const TextureRegion& region, const Rect& area, SDL_Color upper,
             SDL_Color lower) {
    quads.push_back({region.page,
                     {Vertex{{area.left, area.bottom}, {region.uv.left, region.uv.bottom}, lower},
                      Vertex{{area.left, area.top}, {region.uv.left, region.uv.top}, upper},
                      Vertex{{area.right, area.top}, {region.uv.right, region.uv.top}, upper},
                      Vertex{{area.right, area.bottom}, {region.uv.right, region.uv.bottom}, lower}}});
}

bool CutQuad(Quad& quad, const Rect& area) {
    const Vertex low = quad.corners[0], high = quad.corners[2];
    const Rect kept = area.Intersection({low.at.x, low.at.y, high.at.x, high.at.y});
    if (kept.Width() <= 0 || kept.Height() <= 0) return false;
    for (Vertex& corner : quad.corners) {
        corner.at = {std::clamp(corner.at.x, kept.left, kept.right),
                     std::clamp(corner.at.y, kept.bottom, kept.top)};
        const Vec2 part{(corner.at.x - low.at.x) / (high.at.x - low.at.x),
                        (corner.at.y - low.at.y) / (high.at.y - low.at.y)};
        corner.uv = low.uv + (high.uv - low.uv) * part;
    }
    return true;
}

void CutQuads(std::vector<Quad>& quads, const Rect& area) {
    std::erase_if(quads, [&](Quad& quad) { return !CutQuad(quad, area); });
}
