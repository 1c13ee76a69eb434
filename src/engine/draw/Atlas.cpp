/*
 * Keeps the sprites that were asked for by name, paints them in the sizes in which they are drawn,
 * and turns pictures into textured quads. Atlas::Get only notes a sprite and hands out its index
 * with its natural size; painting waits until AddPicture calls PaintedFor. AddPicture then lays
 * out up to nine parts, cuts them to the filled share and mirrors them, in this order. All atlases
 * share one state, and Load empties its sprites, so pictures have to be fetched again after it.
 */
#include "engine/draw/Atlas.h"
#include "engine/draw/Art.h"
#include "engine/draw/Pages.h"
#include <cmath>
#include <deque>
#include <unordered_map>

namespace {

// A sprite whose size is animated takes the nearest of so many measures instead of being painted each frame.
constexpr size_t MostMeasures = 12;

/// A sprite as it lies on its page, lengths in canvas units.
struct Painted {
    Patch patch;
    // What PaintedFor compares, not the size of the bitmap: the margin isn't included, and the
    // width of a box is 0.
    int width, height; // the pixels that it was painted for
    Vec2 whole;        // with its margin
    Insets margin, border;
};

struct Sprite {
    std::string name;
    pugi::xml_node entry;
    Vec2 size;
    // Grows as sizes are asked for, so a reference from PaintedFor holds only until the next call.
    std::vector<Painted> painted;
};

struct State {
    ArtList art;
    // A deque, because Find and Common hand out addresses, which must stay valid when atlases are
    // added at the end.
    std::deque<Atlas> atlases{Atlas(0)};
    std::deque<Sprite> sprites;
    // The values are indices into sprites, so both have to be emptied together.
    std::vector<std::unordered_map<std::string, int>> names{1}; // by atlas
    int revision = 0;
} state;

Insets operator*(const Insets& i, float s) { return {i.left * s, i.bottom * s, i.right * s, i.top * s}; }

/// The sprite painted for an area of this size, in canvas units.
const Painted& PaintedFor(Sprite& sprite, Vec2 size) {
    // The revision is noted once for all sprites, so all of them drop their patches here, not just
    // the one asked for.
    if (state.revision != Pages::Revision()) {
        for (Sprite& each : state.sprites) each.painted.clear();
        state.revision = Pages::Revision();
    }
    const float unit = Pages::PixelsPerUnit();
    const bool box = state.art.IsBox(sprite.entry);
    // Landscapes are large and slow to paint, and nobody sees when one is stretched a little.
    const Vec2 wanted = sprite.entry.attribute("scenery") ? sprite.size : size;
    const int height = std::max(int(std::lround(wanted.y * unit)), 1);
    // With 0 for every box, only the height decides whether a painted one fits, and a single
    // painting serves all widths.
    const int width = box ? 0 : std::max(int(std::lround(wanted.x * unit)), 1);

    const Painted* nearest = nullptr;
    const auto distance = [&](const Painted& p) {
        return std::abs(p.width - width) + std::abs(p.height - height);
    };
    for (const Painted& painted : sprite.painted)
        if (!nearest || distance(painted) < distance(*nearest)) nearest = &painted;
    // Sizes that round to the same pixels share a painting. Others get a new one until there are
    // 12; from then on the nearest is stretched.
    if (nearest && (distance(*nearest) == 0 || sprite.painted.size() >= MostMeasures)) return *nearest;

    const Vec2 pixels{std::round(wanted.x * unit), float(height)};
    const Painting painting = state.art.Paint(sprite.entry, sprite.name, pixels, unit);
    SDL_Surface* surface = painting.bitmap.ToSurface();
    const Patch patch = Pages::Add(surface);
    SDL_FreeSurface(surface);
    // Back from pixels to canvas units: at 2 pixels per unit, a bitmap 120 wide is 60 here.
    const Vec2 whole{float(painting.bitmap.Width()) / unit, float(painting.bitmap.Height()) / unit};
    return sprite.painted.emplace_back(
        Painted{patch, width, height, whole, painting.margin * (1 / unit), painting.border * (1 / unit)});
}

/// One axis in up to three parts: places on the canvas and in the texture.
struct Slices {
    int count;
    float at[4];
    float uv[4];
};

// Keeps both ends at their painted length and stretches the middle. From 0 to 200, with ends of 20
// and a painted length of 100, it cuts at 0, 20, 180 and 200, and the texture at 0, .2, .8 and 1
// of its range. One part is enough without ends, or when the length is within half a unit of the
// painted one.
Slices Cut(float from, float to, float lower, float upper, float painted, float uvFrom, float uvTo) {
    const float room = to - from;
    if (lower + upper == 0 || std::abs(room - painted) < 0.5f) return {1, {from, to}, {uvFrom, uvTo}};
    // With room for 30 and ends of 20 each this is .75: both shrink to 15, and the middle is left
    // with no length.
    const float fit =
        std::min(room / (lower + upper), 1.f); // too small for both borders: they share what there is
    const float uvUnit = (uvTo - uvFrom) / painted;
    return {3,
            {from, from + lower * fit, to - upper * fit, to},
            {uvFrom, uvFrom + lower * uvUnit, uvTo - upper * uvUnit, uvTo}};
}

/// Cuts an upright quad to a range of one axis. Says whether something is left.
bool Keep(Quad& quad, float Vec2::* axis, float from, float to) {
    // Opposite corners, copied because the loop changes the originals. This needs an upright quad
    // that isn't mirrored yet.
    const Corner low = quad.corners[0], high = quad.corners[2];
    const float length = high.at.*axis - low.at.*axis;
    if (high.at.*axis <= from || low.at.*axis >= to) return false;
    for (Corner& corner : quad.corners) {
        corner.at.*axis = std::clamp(corner.at.*axis, from, to);
        // The texture is cut in the same proportion: a quad from 0 to 100 that is kept up to 25
        // shows the first quarter of its texture.
        const float part = (corner.at.*axis - low.at.*axis) / length;
        corner.uv.*axis = low.uv.*axis + (high.uv.*axis - low.uv.*axis) * part;
    }
    return true;
}

} // namespace

void Atlas::Load(const std::string& folder) {
    // Sprites hold nodes of the art list's documents, so they go before the list is loaded anew.
    // The atlases stay, and with them the pointers that Find has handed out.
    state.sprites.clear();
    state.names.assign(1, {});
    state.art.Load(folder);
}

const Atlas& Atlas::Common() { return state.atlases.front(); }

const Atlas* Atlas::Find(std::string_view name) {
    // Atlas objects are made on demand, up to this index, so that each one's place equals its
    // index. For -1 none is added.
    const int index = state.art.FindAtlas(name);
    while (int(state.atlases.size()) <= index) state.atlases.emplace_back(int(state.atlases.size()));
    return index < 0 ? nullptr : &state.atlases[index];
}

bool Atlas::Has(std::string_view name) const { return !!state.art.Find(index_, name); }

Picture Atlas::Get(std::string_view name) const {
    if (name.empty()) return {};
    // The common atlas is the last resort and isn't checked: a name unknown there too becomes a
    // sprite with an empty entry. What is borrowed from it is noted under the common atlas, so all
    // atlases share that sprite.
    if (index_ != 0 && !Has(name)) return Common().Get(name);
    if (int(state.names.size()) <= index_) state.names.resize(index_ + 1);
    // The index for a new name is the place where push_back below puts its sprite.
    const auto [place, isNew] = state.names[index_].try_emplace(std::string(name), int(state.sprites.size()));
    if (isNew) {
        const auto entry = state.art.Find(index_, name);
        state.sprites.push_back({std::string(name), entry, ArtList::NaturalSize(entry), {}});
    }
    return {place->second, state.sprites[place->second].size};
}

void AddPicture(std::vector<Quad>& quads, const Picture& picture, const Rect& area,
                const PictureStyle& style) {
    using Fill = PictureStyle::Fill;
    // Limits the amount to 0 to 1; written this way, NaN becomes 0 as well.
    const float amount = style.amount > 0 ? std::min(style.amount, 1.f) : 0;
    if (picture.sprite < 0 || picture.sprite >= int(state.sprites.size())) return;
    if (area.Width() <= 0 || area.Height() <= 0 || (style.fill != Fill::Whole && amount == 0)) return;

    const Painted& painted = PaintedFor(state.sprites[picture.sprite], area.Size());
    const Insets &margin = painted.margin, &border = painted.border;
    const Rect& uv = painted.patch.uv;
    const SDL_Color color = ToBytes(style.color);
    // The list may already hold other pictures; cutting and mirroring touch only the quads from
    // here on.
    const size_t first = quads.size();
    // The area is what the sprite itself fills, so the margin is added outside. Margin and border
    // together keep their size.
    const Slices x = Cut(area.left - margin.left, area.right + margin.right, margin.left + border.left,
                         margin.right + border.right, painted.whole.x, uv.left, uv.right);
    const Slices y = Cut(area.bottom - margin.bottom, area.top + margin.top, margin.bottom + border.bottom,
                         margin.top + border.top, painted.whole.y, uv.bottom, uv.top);
    for (int row = 0; row < y.count; ++row)
        for (int column = 0; column < x.count; ++column) {
            const Rect part{x.at[column], y.at[row], x.at[column + 1], y.at[row + 1]};
            const Rect source{x.uv[column], y.uv[row], x.uv[column + 1], y.uv[row + 1]};
            // Drops the empty middle that Cut leaves when the borders take all the room.
            if (part.Width() > 0 && part.Height() > 0)
                AddQuad(quads, {painted.patch.page, source}, part, color, color);
        }

    if (style.fill != Fill::Whole && amount < 1) {
        // Starts from the area without the margin, so a partly filled picture loses its shadow on
        // all sides, while a full one keeps it. Fill::Right with .25 of an area from 0 to 200
        // keeps 0 to 50.
        Rect kept = area;
        if (style.fill == Fill::Right) kept.right = area.left + area.Width() * amount;
        if (style.fill == Fill::Left) kept.left = area.right - area.Width() * amount;
        if (style.fill == Fill::Up) kept.top = area.bottom + area.Height() * amount;
        if (style.fill == Fill::Down) kept.bottom = area.top - area.Height() * amount;
        const auto gone = [&](Quad& quad) {
            return !Keep(quad, &Vec2::x, kept.left, kept.right) ||
                   !Keep(quad, &Vec2::y, kept.bottom, kept.top);
        };
        quads.erase(std::remove_if(quads.begin() + first, quads.end(), gone), quads.end());
    }

    // Mirrors around the centre of the area: between 100 and 200, 120 becomes 180. Coming after
    // the cut, this turns the direction of the fill, too.
    const Vec2 twice = area.Centre() * 2;
    for (size_t i = first; i < quads.size() && (style.flipX || style.flipY); ++i)
        for (Corner& corner : quads[i].corners) {
            if (style.flipX) corner.at.x = twice.x - corner.at.x;
            if (style.flipY) corner.at.y = twice.y - corner.at.y;
        }
}

void AddArea(std::vector<Quad>& quads, const Rect& area, Color color) {
    AddQuad(quads, Pages::White(), area, ToBytes(color), ToBytes(color));
}
