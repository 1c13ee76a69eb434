#include "engine/draw/PaintQuad.h"

#include "engine/Geometry.h"

#include <algorithm>
#include <cmath>
#include <pixman.h>
#include <vector>

namespace {

/// The four channels of a colour, 16 bits each: one multiplication is enough for all.
using Channels = uint64_t;
constexpr Channels Mask = 0x00ff00ff00ff00ff;

Channels Spread(Uint32 color) { return (color | Channels(color) << 24) & Mask; }
Uint32 Pack(Channels channels) { return Uint32(channels | channels >> 24); }
/// Mixes two colours; `part` goes from 0 to 256.
Channels Mix(Channels a, Channels b, Uint32 part) { return (a * (256 - part) + b * part) >> 8 & Mask; }

/// One axis of the part of a page that a quad shows.
struct Span {
    int first, count; // of the texels that it touches
    float from, to;   // where it begins and ends, counted from the first one

    Span(float uvFrom, float uvTo, int size) {
        // Rounded, so that a picture in its own size is simply copied. The rim of the page stays outside.
        const auto texel = [&](float uv) {
            return std::clamp(std::round(uv * float(size) * 256) / 256, 1.f, float(size - 1));
        };
        const float begin = texel(uvFrom), end = texel(uvTo);
        first = std::min(int(begin), size - 2);
        count = std::max(int(std::ceil(end)) - first, 1);
        from = begin - float(first);
        to = end - float(first);
    }
};

/// A part of a page, or a tinted copy, and where it goes. The texels around the part can be read, too.
struct Source {
    const Uint32* texels;
    int pitch; // in texels
    Span x, y;
    SDL_Point origin; // the pixel from which `toTexels` counts
    Transform toTexels;
};

/// Leaves one column of the middle of a box, where all are equal, and one texel of a plain layer: these are
/// stretched faster.
void RemoveRepeats(const Surface& page, Span& x, Span& y) {
    if (x.count > 2) return;
    bool isPlain = true;
    for (int i = y.first; i < y.first + y.count; ++i) {
        const Uint32* row = RowOf(page, i) + x.first;
        if (row[0] != row[x.count - 1]) return;
        isPlain = isPlain && row[0] == RowOf(page, y.first)[x.first];
    }
    x.count = 1;
    if (isPlain) y.count = 1;
}

/// Copies a part of a page and the texels around it, multiplied with a colour that may change from the upper
/// to the lower edge.
std::vector<Uint32> Tinted(const Surface& page, const Span& x, const Span& y, Uint32 upper, Uint32 lower) {
    std::vector<Uint32> tinted((x.count + 2) * (y.count + 2));
    Uint32* to = tinted.data();
    for (int i = -1; i <= y.count; ++i) {
        const int part = std::clamp((2 * i + 1) * 128 / y.count, 0, 256);
        const Channels tone = Mix(Spread(upper), Spread(lower), part) + 0x0001000100010001;
        const Uint32 a = tone >> 48, r = tone >> 16 & 0xffff, g = tone >> 32 & 0xffff, b = tone & 0xffff;
        const Uint32* from = RowOf(page, y.first + i) + x.first - 1;
        for (const Uint32* end = from + x.count + 2; from < end; ++from)
            *to++ = ((*from >> 24) * a >> 8) << 24 | ((*from & 0xff0000) * r >> 8 & 0xff0000) |
                    ((*from & 0xff00) * g >> 8 & 0xff00) | (*from & 0xff) * b >> 8;
    }
    return tinted;
}

// ---- upright pictures

struct FreeImage {
    void operator()(pixman_image_t* image) const { pixman_image_unref(image); }
};
using Image = std::unique_ptr<pixman_image_t, FreeImage>;

Image ImageOf(const Uint32* pixels, int width, int height, int pitch) {
    return Image(pixman_image_create_bits_no_clear(PIXMAN_a8r8g8b8, width, height,
                                                   const_cast<Uint32*>(pixels), pitch * int(sizeof *pixels)));
}

/// Paints the pixels whose middle lies between two opposite corners.
void PaintUpright(const Surface& target, const SDL_Rect& clip, const Source& source, SDL_FPoint from,
                  SDL_FPoint to) {
    const auto pixel = [](float place, int first, int count) {
        return int(std::clamp(std::ceil(place - 0.5f), float(first), float(first + count)));
    };
    const auto [left, right] = std::minmax({pixel(from.x, clip.x, clip.w), pixel(to.x, clip.x, clip.w)});
    const auto [top, bottom] = std::minmax({pixel(from.y, clip.y, clip.h), pixel(to.y, clip.y, clip.h)});
    if (left == right || top == bottom) return;

    const auto fixed = [](float value) { return pixman_fixed_t(std::lround(value * pixman_fixed_1)); };
    const Transform& t = source.toTexels;
    const pixman_transform_t transform{
        {{fixed(t.a), 0, fixed(t.x)}, {0, fixed(t.d), fixed(t.y)}, {0, 0, pixman_fixed_1}}};
    const Image picture = ImageOf(source.texels, source.x.count, source.y.count, source.pitch);
    pixman_image_set_transform(picture.get(), &transform);
    pixman_image_set_repeat(picture.get(), PIXMAN_REPEAT_PAD);
    pixman_image_set_filter(picture.get(), PIXMAN_FILTER_BILINEAR, nullptr, 0);
    const Image screen = ImageOf(RowOf(target, 0), target->w, target->h, target->pitch / 4);
    pixman_image_composite32(PIXMAN_OP_OVER, picture.get(), nullptr, screen.get(), left - source.origin.x,
                             top - source.origin.y, 0, 0, left, top, right - left, bottom - top);
}

// ---- turned pictures

/// Mixes each pixel from four texels. pixman would take three times as long: it has no vector code for this,
/// and would need a mask for the edges.
void PaintTurned(const Surface& target, const SDL_Rect& clip, const Source& source) {
    // With fewer bits behind the point, the error would reach some pixels at the end of a stretched box.
    const auto fixed = [](float value) {
        return std::llround(std::clamp(value, -1e5f, 1e5f) * float(1ll << 32));
    };
    const int64_t left = fixed(source.x.from), right = fixed(source.x.to);
    const int64_t top = fixed(source.y.from), bottom = fixed(source.y.to);
    const int64_t stepX = fixed(source.toTexels.a), stepY = fixed(source.toTexels.b);
    for (int row = clip.y; row < clip.y + clip.h; ++row) {
        const Vec2 middle{float(clip.x - source.origin.x) + 0.5f, float(row - source.origin.y) + 0.5f};
        const Vec2 start = source.toTexels * middle;
        int64_t x = fixed(start.x), y = fixed(start.y);
        Uint32* pixel = RowOf(target, row) + clip.x;
        for (const Uint32* end = pixel + clip.w; pixel < end; ++pixel, x += stepX, y += stepY) {
            if (x < left || x >= right || y < top || y >= bottom) continue;
            const int u = int(x >> 24) - 128, v = int(y >> 24) - 128; // in 256ths of a texel
            const Uint32* upper = source.texels + (v >> 8) * source.pitch + (u >> 8);
            const Uint32* lower = upper + source.pitch;
            if (!(upper[0] | upper[1] | lower[0] | lower[1])) continue;
            const Uint32 color = Pack(Mix(Mix(Spread(upper[0]), Spread(upper[1]), u & 255),
                                          Mix(Spread(lower[0]), Spread(lower[1]), u & 255), v & 255));
            *pixel = color + Pack(Mix(Spread(*pixel), 0, color >> 24));
        }
    }
}

} // namespace

void PaintQuad(const Surface& target, const SDL_Rect& clip, const Surface& page,
               const std::array<SDL_Vertex, 4>& c) {
    const SDL_FPoint &corner = c[1].position, &along = c[2].position, &down = c[0].position;
    const auto whole = [](float place) { return int(std::clamp(std::floor(place), -1e6f, 1e6f)); };
    const SDL_Point origin{whole(corner.x), whole(corner.y)};
    const Transform toPixels{along.x - corner.x, along.y - corner.y,         down.x - corner.x,
                             down.y - corner.y,  corner.x - float(origin.x), corner.y - float(origin.y)};
    const bool isTurned = toPixels.b != 0 || toPixels.c != 0;
    if (!(std::abs(toPixels.a * toPixels.d - toPixels.b * toPixels.c) > 1e-3f)) return; // nothing to see

    Span x(c[1].tex_coord.x, c[3].tex_coord.x, page->w), y(c[1].tex_coord.y, c[3].tex_coord.y, page->h);
    const Transform toPart{x.to - x.from, 0, 0, y.to - y.from, x.from, y.from};
    const auto packed = [](SDL_Color c) { return Uint32(c.a) << 24 | c.r << 16 | c.g << 8 | c.b; };
    const Uint32 upper = packed(c[1].color), lower = packed(c[0].color);
    if (!isTurned && upper == lower) RemoveRepeats(page, x, y);
    Source source{RowOf(page, y.first) + x.first, page->pitch / 4, x, y, origin, toPart * toPixels.Inverse()};

    std::vector<Uint32> tinted;
    if ((upper & lower) != 0xffffffff) {
        tinted = Tinted(page, x, y, upper, lower);
        source.pitch = x.count + 2;
        source.texels = tinted.data() + source.pitch + 1;
    }
    if (isTurned)
        PaintTurned(target, clip, source);
    else
        PaintUpright(target, clip, source, c[1].position, c[3].position);
}
