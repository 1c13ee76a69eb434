#include "engine/art/Atlas.h"

#include "engine/art/PaintedSprite.h"
#include "engine/draw/TexturePages.h"

#include <cmath>
#include <deque>
#include <unordered_map>

namespace {

// The most sizes that a sprite is painted in. If its size is animated, the nearest of them is stretched
// instead of painting one in each frame.
constexpr size_t MaxPaintedSizes = 12;
// In pixels. A box is painted narrow and stretched sideways, but as high as it is shown, since its filling
// changes from top to bottom. Only a box that is higher than this is stretched in height too.
constexpr int TallestBox = 900;
constexpr SDL_Color White{255, 255, 255, 255};

/// A sprite as it lies on its page, lengths in canvas units.
struct Painted {
    TextureRegion region;
    SDL_Point pixels; // the size that it was painted for
    Vec2 whole;       // with its margin
    Insets margin, border;
};

struct Sprite {
    std::string name;
    pugi::xml_node entry;
    Vec2 size;
    std::vector<Painted> painted;
};

/// Lets names be looked up without making a string of them: widgets ask in every frame.
struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};
using Names = std::unordered_map<std::string, int, NameHash, std::equal_to<>>;

struct AtlasState {
    ArtList art;
    std::deque<Sprite> sprites;
    std::vector<Names> names{1}; // by atlas
    int revision = 0;
} atlases;

Insets operator*(const Insets& i, float s) { return {i.left * s, i.bottom * s, i.right * s, i.top * s}; }

/// Whether a sprite is a landscape or a light. These are slow to paint, and soft enough for any screen with
/// one pixel per unit.
bool IsSoft(const Sprite& sprite) {
    return sprite.entry.attribute("scenery") || sprite.entry.attribute("soft");
}

float PixelsPerUnit(const Sprite& sprite) {
    return IsSoft(sprite) ? std::min(TexturePages::PixelsPerUnit(), 1.f) : TexturePages::PixelsPerUnit();
}

/// The size in pixels in which a sprite is painted to fill an area of this size. A box gets the width 0: its
/// borders decide how wide it is painted.
SDL_Point PaintedSizeFor(const Sprite& sprite, Vec2 size) {
    // Soft sprites are always painted in their own size: nobody sees that they are stretched.
    const Vec2 pixels = (IsSoft(sprite) ? sprite.size : size) * PixelsPerUnit(sprite);
    const int width = std::max(int(std::lround(pixels.x)), 1),
              height = std::max(int(std::lround(pixels.y)), 1);
    return IsBox(atlases.art, sprite.entry) ? SDL_Point{0, std::min(height, TallestBox)}
                                            : SDL_Point{width, height};
}

/// The sprite painted for an area of this size, in canvas units.
const Painted& PaintedFor(Sprite& sprite, Vec2 size) {
    if (atlases.revision != TexturePages::Revision()) {
        for (Sprite& each : atlases.sprites) each.painted.clear();
        atlases.revision = TexturePages::Revision();
    }
    const SDL_Point pixels = PaintedSizeFor(sprite, size);
    const auto distance = [&](const Painted& p) {
        return std::abs(p.pixels.x - pixels.x) + std::abs(p.pixels.y - pixels.y);
    };
    const auto nearest =
        std::min_element(sprite.painted.begin(), sprite.painted.end(),
                         [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
    const bool enough = sprite.painted.size() >= MaxPaintedSizes;
    if (nearest != sprite.painted.end() && (enough || distance(*nearest) == 0)) return *nearest;

    const float pixelsPerUnit = PixelsPerUnit(sprite);
    const PaintedSprite paint = PaintSprite(atlases.art, sprite.entry, sprite.name, pixels, pixelsPerUnit);
    const Vec2 whole{float(paint.bitmap.Width()) / pixelsPerUnit,
                     float(paint.bitmap.Height()) / pixelsPerUnit};
    return sprite.painted.emplace_back(Painted{TexturePages::Add(paint.bitmap.ToSurface()), pixels, whole,
                                               paint.margin * (1 / pixelsPerUnit),
                                               paint.border * (1 / pixelsPerUnit)});
}

/// One axis of a nine-slice, cut into up to three parts: their edges on the canvas and in the texture.
struct Slices {
    int count;
    float at[4];
    float uv[4];
};

Slices Cut(float from, float to, float lower, float upper, float painted, float uvFrom, float uvTo) {
    const float room = to - from;
    if (lower + upper == 0 || std::abs(room - painted) < 0.5f) return {1, {from, to}, {uvFrom, uvTo}};
    // Too small for both borders: they share what there is.
    const float fit = std::min(room / (lower + upper), 1.f);
    const float uvUnit = (uvTo - uvFrom) / painted;
    return {3,
            {from, from + lower * fit, to - upper * fit, to},
            {uvFrom, uvFrom + lower * uvUnit, uvTo - upper * uvUnit, uvTo}};
}

Rect FilledPart(const Rect& area, const PictureStyle& style) {
    using Fill = PictureStyle::Fill;
    const float amount = style.amount > 0 ? std::min(style.amount, 1.f) : 0;
    Rect part = area;
    if (style.fill == Fill::Right) part.right = area.left + area.Width() * amount;
    if (style.fill == Fill::Left) part.left = area.right - area.Width() * amount;
    if (style.fill == Fill::Up) part.top = area.bottom + area.Height() * amount;
    if (style.fill == Fill::Down) part.bottom = area.top - area.Height() * amount;
    return part;
}

} // namespace

void Atlas::Load(const std::string& folder) {
    atlases.sprites.clear();
    atlases.names.assign(1, {});
    atlases.art.Load(folder);
}

Surface Atlas::Paint(std::string_view name, int size) {
    const auto entry = atlases.art.Find(0, name);
    return PaintSprite(atlases.art, entry, name, {size, size}, float(size) / NaturalSize(entry).x)
        .bitmap.ToSurface();
}

std::optional<Atlas> Atlas::Find(std::string_view name) {
    const int index = atlases.art.FindAtlas(name);
    if (index < 0) return {};
    return Atlas(index);
}

Picture Atlas::Get(std::string_view name) const {
    if (name.empty()) return {};
    if (int(atlases.names.size()) <= index_) atlases.names.resize(index_ + 1);
    Names& names = atlases.names[index_];
    auto known = names.find(name);
    if (known == names.end()) {
        const auto entry = atlases.art.Find(index_, name);
        if (!entry && index_ != 0) return Common().Get(name);
        known = names.emplace(name, int(atlases.sprites.size())).first;
        atlases.sprites.push_back({std::string(name), entry, NaturalSize(entry), {}});
    }
    const Sprite& sprite = atlases.sprites[known->second];
    return {known->second, sprite.size, !sprite.entry};
}

void AddPicture(std::vector<Quad>& quads, const Picture& picture, const Rect& area,
                const PictureStyle& style) {
    if (picture.sprite < 0 || picture.sprite >= int(atlases.sprites.size())) return;
    Sprite& sprite = atlases.sprites[picture.sprite];
    const Rect filled = FilledPart(area, style);
    if (filled.Width() <= 0 || filled.Height() <= 0) return;
    // A box that fills up sideways grows, so that its end stays round; all else is cut off.
    const bool grows = filled.Height() == area.Height() && IsBox(atlases.art, sprite.entry);
    Rect whole = grows ? filled : area;
    const bool isCut = filled != whole;

    const Painted& painted = PaintedFor(sprite, whole.Size());
    // A bar that is nearly empty shows a dot, which fits into its round end. It's the same picture, shrunk:
    // painting one for each length would take long.
    if (whole != area)
        whole = Rect::Around(whole.Centre(), {whole.Width(), std::min(whole.Width(), whole.Height())});
    const Insets &margin = painted.margin, &border = painted.border;
    const Rect& uv = painted.region.uv;
    const Slices x = Cut(whole.left - margin.left, whole.right + margin.right, margin.left + border.left,
                         margin.right + border.right, painted.whole.x, uv.left, uv.right);
    const Slices y = Cut(whole.bottom - margin.bottom, whole.top + margin.top, margin.bottom + border.bottom,
                         margin.top + border.top, painted.whole.y, uv.bottom, uv.top);
    for (int row = 0; row < y.count; ++row)
        for (int column = 0; column < x.count; ++column) {
            const Rect part{x.at[column], y.at[row], x.at[column + 1], y.at[row + 1]};
            const Rect source{x.uv[column], y.uv[row], x.uv[column + 1], y.uv[row + 1]};
            if (part.Width() <= 0 || part.Height() <= 0) continue;
            AddQuad(quads, {painted.region.page, source}, part, White, White);
            if (isCut && !CutQuad(quads.back(), filled)) {
                quads.pop_back();
                continue;
            }
            if (style.flipX)
                for (Vertex& corner : quads.back().corners)
                    corner.at.x = area.left + area.right - corner.at.x;
        }
}
