#include "engine/art/Scenery.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int Samples = 3; // columns per pixel, for smooth steep edges

/// A number between 0 and 1 that looks random and is the same every time.
float Noise(int x, int y) {
    uint32_t h = uint32_t(x) * 0x9e3779b1u ^ uint32_t(y + 7) * 0x85ebca77u;
    h = (h ^ h >> 15) * 0x2c1b3c6du;
    h = (h ^ h >> 12) * 0x297a2d39u;
    return float((h ^ h >> 15) & 0xffff) / 65535;
}

/// The height of soft hills in canvas units, at `part` (0 to 1) of the picture's width. They repeat without a
/// seam at its edges.
float Rolling(float part, int seed) {
    const float angle = part * 2 * std::numbers::pi_v<float>;
    const float shift = float(seed);
    return 14 * std::sin(2 * angle + shift) + 9 * std::sin(5 * angle + 2 * shift) +
           4 * std::sin(11 * angle + shift);
}

/// What stands in a row: how many, how large, and the height of its outline at a distance from its middle.
struct Shape {
    float count; // over a thousand units
    float smallest, largest;
    float (*outline)(float away, float size);
};

float Mountain(float away, float size) { return size - std::abs(away) * 0.85f; }

float Pine(float away, float size) {
    float height = 0;
    for (int tier = 0; tier < 4; ++tier) {
        const float width = size * (0.12f + 0.065f * float(tier));
        const float part = std::abs(away) / width;
        if (part < 1) height = std::max(height, size * (1 - 0.22f * float(tier) - 0.36f * part));
    }
    return height;
}

float Tower(float away, float size) {
    const float width = 16 + size * 0.06f, part = std::abs(away) / (width * 1.3f);
    const float roof = part < 1 ? size * 0.72f + (1 - part) * width * 2.4f : 0;
    return std::abs(away) < width ? std::max(roof, size * 0.72f) : roof;
}

float Dune(float away, float size) {
    const float part = away < 0 ? 1 + away / (size * 3.2f) : 1 - away / (size * 1.5f);
    return part <= 0 ? 0 : size * part * part * (3 - 2 * part);
}

Shape ShapeOf(const std::string& kind) {
    if (kind == "mountains") return {4.4f, 130, 330, Mountain};
    if (kind == "pines") return {25, 60, 150, Pine};
    if (kind == "towers") return {12, 80, 300, Tower};
    if (kind == "dunes") return {3.4f, 90, 190, Dune};
    return {0, 0, 0, nullptr};
}

/// The heights of a row at every column, in canvas units.
std::vector<float> Outline(const Shape& shape, int columns, float width, float base, int seed) {
    std::vector<float> heights(columns);
    const float step = width / float(columns);
    for (int i = 0; i < columns; ++i) heights[i] = base + Rolling(float(i) / float(columns), seed);
    const std::vector<float> feet = heights;
    const int count = int(std::lround(shape.count * width / 1000));
    for (int k = 0; k < count; ++k) {
        const float size = shape.smallest + (shape.largest - shape.smallest) * Noise(k, seed);
        const float middle = (float(k) + Noise(k, seed + 1) * 0.8f) * width / float(count);
        const int reach = std::min(int(size * 3.3f / step), columns / 2);
        const int centre = int(middle / step);
        for (int i = centre - reach; i <= centre + reach; ++i) {
            const int column = (i % columns + columns) % columns;
            const float height = shape.outline(float(i) * step - middle, size);
            if (height > 0) heights[column] = std::max(heights[column], feet[centre % columns] - 8 + height);
        }
    }
    return heights;
}

void PaintRow(Bitmap& picture, const Scenery::Row& row, const Scenery& scenery, float base, float size,
              int seed, float pixelsPerUnit) {
    const int width = picture.Width(), height = picture.Height(), columns = width * Samples;
    Shape shape = ShapeOf(row.kind);
    shape.smallest *= size;
    shape.largest *= size;
    const auto heights = Outline(shape, columns, float(width) / pixelsPerUnit, base, seed);
    const bool folded = row.kind == "mountains" || row.kind == "dunes";
    const bool windows = row.kind == "towers";
    const auto at = [&](int column) {
        while (column < 0) column += columns;
        while (column >= columns) column -= columns;
        return heights[column];
    };

    for (int x = 0; x < width; ++x) {
        const int column = x * Samples;
        const float samples[Samples] = {at(column), at(column + 1), at(column + 2)};
        const float top = std::ranges::max(samples);
        const int side = int(9 * pixelsPerUnit) * Samples;
        const float wall = std::min({top, at(column - side), at(column + side)});
        const float inX = std::fmod(float(x) / pixelsPerUnit, 11.f);
        const bool hasPanes = windows && top - base > 60 && inX > 3 && inX < 8;
        for (int y = std::max(height - int(top * pixelsPerUnit) - 2, 0); y < height; ++y) {
            const float level = (float(height - y) - 0.5f) / pixelsPerUnit;
            float cover = 0;
            for (const float sample : samples)
                cover += std::clamp((sample - level) * pixelsPerUnit + 0.5f, 0.f, 1.f);
            const float depth = std::max(top - level, 0.f);
            Color color = row.colors.At(depth / 240);
            if (folded) {
                // One side faces the light. The fold runs a bit aslant and fades into the haze below.
                const int fold = column + int(depth * 0.28f * pixelsPerUnit) * Samples;
                const float clear = std::clamp(1 - depth / 210, 0.f, 1.f);
                const bool lit = at(fold + 8) > at(fold - 8);
                color =
                    lit ? Mix(color, scenery.light, 0.16f * clear) : Mix(color, {0, 0, 0, 1}, 0.1f * clear);
            }
            if (hasPanes && wall - level > 16) {
                const float inY = std::fmod(level, 17.f);
                if (inY > 4 && inY < 12 && Noise(int(float(x) / pixelsPerUnit / 11), int(level / 17)) > 0.86f)
                    color = Mix(color, scenery.light, 0.8f);
            }
            picture.Paint(x, y, color, cover / Samples);
        }
    }
}

/// A soft or hard disc, continued at the other side where it crosses an edge.
void PaintDisc(Bitmap& picture, Vec2 centre, Vec2 radius, Color color, float softness) {
    const int width = picture.Width();
    const int top = std::max(int(centre.y - radius.y), 0);
    const int bottom = std::min(int(centre.y + radius.y) + 1, picture.Height() - 1);
    for (int y = top; y <= bottom; ++y) {
        const float down = (float(y) + 0.5f - centre.y) / radius.y;
        for (int x = int(std::floor(centre.x - radius.x)); x <= int(centre.x + radius.x) + 1; ++x) {
            const float across = (float(x) + 0.5f - centre.x) / radius.x;
            const float away = across * across + down * down;
            if (away >= 1) continue;
            const float cover = std::min((1 - std::sqrt(away)) / softness, 1.f);
            picture.Paint((x % width + width) % width, y, color, cover * cover * (3 - 2 * cover));
        }
    }
}

void PaintSky(Bitmap& picture, const Scenery& scenery, float pixelsPerUnit, bool withSun) {
    const float width = float(picture.Width()), height = float(picture.Height());
    const float horizon = height - (scenery.groundHeight + 60) * pixelsPerUnit;
    for (int y = 0; y < picture.Height(); ++y) {
        const Color tone = scenery.sky.At(float(y) / horizon);
        for (int x = 0; x < picture.Width(); ++x) {
            // Without a touch of noise the slow change of colour would show as stripes.
            const float grain = (Noise(x, y) - 0.5f) / 255;
            picture.At(x, y) = {tone.r + grain, tone.g + grain, tone.b + grain, 1};
        }
    }
    const Color top = scenery.sky.At(0);
    if (top.r + top.g + top.b < 1)
        for (int i = 0; i < 130; ++i) {
            const float size = (1 + Noise(i, 3) * 1.6f) * pixelsPerUnit;
            const Vec2 place{Noise(i, 1) * width, Noise(i, 2) * horizon * 0.6f};
            PaintDisc(picture, place, {size, size}, scenery.light.WithAlpha(0.25f + 0.6f * Noise(i, 4)), 1);
        }
    if (withSun) {
        const Vec2 light{width * 0.29f, horizon * 0.52f};
        PaintDisc(picture, light, Vec2{330, 330} * pixelsPerUnit, scenery.light.WithAlpha(0.3f), 1);
        PaintDisc(picture, light, Vec2{52, 52} * pixelsPerUnit, scenery.light, 0.04f);
    }
    for (int i = 0; i < 11; ++i)
        for (int puff = 0; puff < 6; ++puff) {
            const Vec2 cloud{(float(i) + Noise(i, 11)) * width / 11, horizon * (0.25f + 0.6f * Noise(i, 12))};
            const Vec2 offset{(float(puff) - 2.5f) * 46, (Noise(i, puff) - 0.5f) * 22};
            const Vec2 radius{60 + 60 * Noise(puff, i), 13 + 15 * Noise(puff, i + 9)};
            PaintDisc(picture, cloud + offset * pixelsPerUnit, radius * pixelsPerUnit,
                      Mix(scenery.light, {1, 1, 1, 1}, 0.4f).WithAlpha(0.1f), 0.9f);
        }
}

} // namespace

void PaintBack(Bitmap& picture, const Scenery& scenery, float pixelsPerUnit, bool withSun) {
    PaintSky(picture, scenery, pixelsPerUnit, withSun);
    PaintRow(picture, scenery.far, scenery, scenery.groundHeight + 50, 1, 21, pixelsPerUnit);
    PaintRow(picture, scenery.near, scenery, scenery.groundHeight + 14, 0.72f, 5, pixelsPerUnit);
}

void PaintFront(Bitmap& picture, const Scenery& scenery, float pixelsPerUnit) {
    const int width = picture.Width(), height = picture.Height();
    const bool grass = scenery.ground.kind == "grass";
    const Color rim = Mix(scenery.ground.colors.At(0), scenery.light, 0.35f);
    for (int x = 0; x < width; ++x) {
        const float place = float(x) / pixelsPerUnit;
        const float soil = scenery.groundHeight + Rolling(float(x) / float(width), 3) * 0.25f;
        // Blades of grass: every few units a thin peak of its own height.
        const float blade = std::max(1 - std::abs(std::fmod(place, 5.f) - 2.5f) / 2.5f, 0.f);
        const float top = soil + (grass ? blade * (3 + 11 * Noise(int(place / 5), 1)) : 0);
        for (int y = std::max(height - int(top * pixelsPerUnit) - 2, 0); y < height; ++y) {
            const float level = (float(height - y) - 0.5f) / pixelsPerUnit;
            const float depth = std::max(soil - level, 0.f);
            const Color color = Mix(scenery.ground.colors.At(depth / scenery.groundHeight), rim,
                                    std::max(1 - depth / 18, 0.f));
            picture.Paint(x, y, color, std::clamp((top - level) * pixelsPerUnit + 0.5f, 0.f, 1.f));
        }
    }
    for (int i = 0; i < 110; ++i) {
        // Tufts or pebbles, larger the nearer they are.
        const float near = Noise(i, 31);
        const Vec2 place{Noise(i, 32) * float(width),
                         float(height) - (scenery.groundHeight - 26 - near * (scenery.groundHeight - 40)) *
                                             pixelsPerUnit};
        const float size = (5 + 9 * near) * (0.6f + 0.8f * Noise(i, 33)) * pixelsPerUnit;
        PaintDisc(picture, place, {size * 2.2f, size * 0.5f}, {0, 0, 0, 0.15f}, 0.8f);
        for (int blade = -2; grass && blade <= 2; ++blade) {
            const Vec2 tip{place.x + float(blade) * size * 0.5f,
                           place.y - size * (0.9f - 0.12f * std::abs(float(blade)))};
            PaintDisc(picture, tip, {size * 0.16f, size * 0.9f}, rim.WithAlpha(0.5f), 0.6f);
        }
        if (!grass)
            PaintDisc(picture, place - Vec2{0, size * 0.4f}, {size, size * 0.5f}, rim.WithAlpha(0.7f), 0.4f);
    }
}
