#include "engine/draw/TexturePages.h"

#include "engine/Log.h"

#include <cstdlib>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace {

// In pixels. A new page is made in the middle of a frame, and fresh memory is slow: larger ones would make
// the game stutter.
constexpr int PageSize = 512;
// A picture larger than this gets a page of its own: a few of them would fill a shared one.
constexpr int SharedLimit = 300;
// The edge pixels are repeated around each picture, so that a stretched or rotated one has clean edges.
constexpr int Rim = 1;

/// A texture with its pictures, which stand in shelves: rows as high as their first picture.
struct Page {
    struct Shelf {
        int y, height, used;
    };
    std::unique_ptr<void, decltype(&std::free)> memory{nullptr, std::free};
    Surface pixels; // in that memory
    std::vector<Shelf> shelves;
    int nextShelf = 0;
    SDL_Rect changed{};
    Rect opaque;
    SDL_Texture* texture = nullptr;
    SDL_Renderer* renderer = nullptr; // that the texture belongs to

    std::optional<SDL_Rect> Reserve(int width, int height) {
        for (Shelf& shelf : shelves) {
            const bool fits = height <= shelf.height && height * 4 >= shelf.height * 3;
            if (!fits || shelf.used + width > pixels->w) continue;
            shelf.used += width;
            return SDL_Rect{shelf.used - width, shelf.y, width, height};
        }
        // Shelves of a few heights only, so that later pictures find one that fits.
        const int rounded = std::min((height + 7) / 8 * 8, pixels->h);
        if (width > pixels->w || nextShelf + rounded > pixels->h) return {};
        shelves.push_back({nextShelf, rounded, width});
        nextShelf += rounded;
        return SDL_Rect{0, shelves.back().y, width, height};
    }
};

struct State {
    std::vector<Page> pages;
    size_t pixelCount = 0;
    size_t maxPixels = 24u << 20; // about 100 MB
    int framesSinceDrop = 0;
    float pixelsPerUnit = 1;
    int revision = 0;
    bool failed = false; // whether a texture that couldn't be made was logged
} state;

Page& NewPage(int width, int height) {
    Page& page = state.pages.emplace_back();
    page.memory.reset(
        std::calloc(size_t(width) * height, sizeof(Uint32))); // costs nothing until it's written
    page.pixels.reset(SDL_CreateRGBSurfaceWithFormatFrom(
        page.memory.get(), width, height, 32, width * int(sizeof(Uint32)), SDL_PIXELFORMAT_ARGB8888));
    state.pixelCount += size_t(width) * height;
    return page;
}

TextureRegion Write(int index, const Surface& picture, const SDL_Rect& place) {
    Page& page = state.pages[index];
    for (int y = 0; y < place.h; ++y) {
        const int from = std::clamp(y - Rim, 0, picture->h - 1);
        const Uint32* source = RowOf(picture, from);
        Uint32* target = RowOf(page.pixels, place.y + y) + place.x;
        constexpr auto format = SDL_PIXELFORMAT_ARGB8888;
        SDL_PremultiplyAlpha(picture->w, 1, format, source, picture->pitch, format, target + Rim,
                             page.pixels->pitch);
        target[0] = target[Rim];
        target[place.w - 1] = target[place.w - 1 - Rim];
    }
    if (SDL_RectEmpty(&page.changed))
        page.changed = place;
    else
        SDL_UnionRect(&page.changed, &place, &page.changed);

    const float w = float(page.pixels->w), h = float(page.pixels->h);
    const float left = float(place.x + Rim), top = float(place.y + Rim);
    return {index, {left / w, (top + float(picture->h)) / h, (left + float(picture->w)) / w, top / h}};
}

/// The rows around the middle one that are opaque in the middle columns, from which a box is stretched.
Rect FindOpaquePart(const Surface& pixels) {
    const int left = std::max(pixels->w / 2 - 2, 0), right = pixels->w - left;
    const auto isOpaque = [&](int y) {
        const Uint32* row = RowOf(pixels, y);
        return std::all_of(row + left, row + right, [](Uint32 pixel) { return pixel >> 24 == 255; });
    };
    int top = pixels->h / 2, bottom = top;
    while (top > 0 && isOpaque(top - 1)) --top;
    while (bottom < pixels->h && isOpaque(bottom)) ++bottom;
    const float w = float(pixels->w), h = float(pixels->h);
    constexpr float texel = 0.99f; // the outermost ones are mixed with their neighbours when stretched
    return {(float(left) + texel) / w, (float(bottom) - texel) / h, (float(right) - texel) / w,
            (float(top) + texel) / h};
}

} // namespace

TextureRegion TexturePages::Add(const Surface& picture) {
    if (!picture || picture->w <= 0 || picture->h <= 0) return {};
    const int width = picture->w + 2 * Rim, height = picture->h + 2 * Rim;
    if (width <= SharedLimit && height <= SharedLimit) {
        for (size_t i = 0; i < state.pages.size(); ++i)
            if (const auto place = state.pages[i].Reserve(width, height))
                return Write(int(i), picture, *place);
        NewPage(PageSize, PageSize);
    } else {
        NewPage(width, height);
    }
    const auto place = state.pages.back().Reserve(width, height);
    const TextureRegion region = Write(int(state.pages.size()) - 1, picture, *place);
    state.pages.back().opaque = FindOpaquePart(state.pages.back().pixels);
    return region;
}

Rect TexturePages::OpaquePart(int page) {
    return page >= 0 && page < int(state.pages.size()) ? state.pages[page].opaque : Rect{};
}

float TexturePages::PixelsPerUnit() { return state.pixelsPerUnit; }

void TexturePages::SetPixelsPerUnit(float pixels) {
    if (pixels == state.pixelsPerUnit) return;
    state.pixelsPerUnit = pixels;
    Drop();
}

int TexturePages::Revision() { return state.revision; }

void TexturePages::Drop() {
    DestroyTextures();
    state.pages.clear();
    state.pixelCount = 0;
    state.framesSinceDrop = 0;
    ++state.revision;
}

void TexturePages::DropIfTooLarge() {
    ++state.framesSinceDrop;
    if (state.pixelCount <= state.maxPixels) return;
    // Full again so soon: this window needs as much, and painting all anew each time would only be slow.
    if (state.framesSinceDrop < 1000)
        state.maxPixels *= 2;
    else
        Drop();
}

const Surface* TexturePages::Pixels(int page) {
    return page >= 0 && page < int(state.pages.size()) ? &state.pages[page].pixels : nullptr;
}

SDL_Texture* TexturePages::Texture(int index, SDL_Renderer* renderer) {
    if (index < 0 || index >= int(state.pages.size())) return nullptr;
    Page& page = state.pages[index];
    if (!page.texture || page.renderer != renderer) {
        if (page.texture) SDL_DestroyTexture(page.texture);
        page.renderer = renderer;
        page.texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                         page.pixels->w, page.pixels->h);
        if (!page.texture) {
            if (!std::exchange(state.failed, true))
                LogError(std::string("No texture for pictures: ") + SDL_GetError());
            return nullptr;
        }
        constexpr auto one = SDL_BLENDFACTOR_ONE, rest = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
        constexpr auto add = SDL_BLENDOPERATION_ADD;
        SDL_SetTextureBlendMode(page.texture, SDL_ComposeCustomBlendMode(one, rest, add, one, rest, add));
        SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);
        page.changed = {0, 0, page.pixels->w, page.nextShelf};
    }
    if (!SDL_RectEmpty(&page.changed)) {
        SDL_UpdateTexture(page.texture, &page.changed, RowOf(page.pixels, page.changed.y) + page.changed.x,
                          page.pixels->pitch);
        page.changed = {};
    }
    return page.texture;
}

void TexturePages::DestroyTextures() {
    for (Page& page : state.pages) {
        if (page.texture) SDL_DestroyTexture(page.texture);
        page.texture = nullptr;
    }
}
