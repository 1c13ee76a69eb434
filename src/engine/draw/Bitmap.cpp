#include "engine/draw/Bitmap.h"

#include "engine/draw/Gradient.h"

#include <cmath>
#include <numbers>

namespace {

/// How much each source pixel adds to one target pixel, by a Lanczos kernel: a wide one when shrinking, a
/// narrow one when growing.
struct Weights {
    int first = 0;
    std::vector<float> parts;
};

float Lanczos(float x) { // two lobes
    x = std::abs(x);
    if (x < 1e-4f) return 1;
    if (x >= 2) return 0;
    const float angle = std::numbers::pi_v<float> * x;
    return 2 * std::sin(angle) * std::sin(angle / 2) / (angle * angle);
}

std::vector<Weights> WeightsFor(int from, int to) {
    std::vector<Weights> all(to);
    const float step = float(from) / float(to);
    const float spread = std::max(step, 1.f);
    for (int i = 0; i < to; ++i) {
        const float centre = (float(i) + 0.5f) * step - 0.5f;
        const int first = std::max(int(std::ceil(centre - 2 * spread)), 0);
        const int last = std::min(int(std::floor(centre + 2 * spread)), from - 1);
        float sum = 0;
        all[i].first = first;
        for (int k = first; k <= last; ++k)
            sum += all[i].parts.emplace_back(Lanczos((float(k) - centre) / spread));
        for (float& part : all[i].parts) part /= sum;
    }
    return all;
}

} // namespace

Bitmap::Bitmap(int width, int height)
    : width_(std::max(width, 1))
    , height_(std::max(height, 1))
    , pixels_(size_t(width_) * height_, Color{0, 0, 0, 0}) {}

Bitmap::Bitmap(const Surface& surface)
    : Bitmap(surface->w, surface->h) {
    for (int y = 0; y < height_; ++y) {
        const Uint32* row = RowOf(surface, y);
        for (int x = 0; x < width_; ++x)
            if (row[x] >> 24) At(x, y) = Premultiplied(Color::Hex(row[x], float(row[x] >> 24) / 255), 1);
    }
}

Bitmap Bitmap::Scaled(int width, int height) const {
    Bitmap wide(width, height_);
    const auto columns = WeightsFor(width_, wide.width_);
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < wide.width_; ++x) {
            Color sum{0, 0, 0, 0};
            const Color* from = &At(columns[x].first, y);
            for (const float part : columns[x].parts) sum = sum + *from++ * part;
            wide.At(x, y) = sum;
        }
    Bitmap result(width, height);
    const auto rows = WeightsFor(height_, result.height_);
    for (int y = 0; y < result.height_; ++y)
        for (int x = 0; x < result.width_; ++x) {
            Color sum{0, 0, 0, 0};
            const Color* from = &wide.At(x, rows[y].first);
            for (const float part : rows[y].parts) {
                sum = sum + *from * part;
                from += wide.width_;
            }
            // The kernel's lobes overshoot at hard edges.
            const float a = std::clamp(sum.a, 0.f, 1.f);
            result.At(x, y) = {std::clamp(sum.r, 0.f, a), std::clamp(sum.g, 0.f, a),
                               std::clamp(sum.b, 0.f, a), a};
        }
    return result;
}

void Bitmap::Blend(const Bitmap& picture, int left, int top) {
    for (int y = std::max(-top, 0); y < picture.height_ && y + top < height_; ++y)
        for (int x = std::max(-left, 0); x < picture.width_ && x + left < width_; ++x)
            BlendPixel(x + left, y + top, picture.At(x, y));
}

void Bitmap::Blend(const Bitmap& picture, const Transform& transform, float alpha) {
    const auto at = [&](int x, int y) {
        const bool isInside = x >= 0 && y >= 0 && x < picture.width_ && y < picture.height_;
        return isInside ? picture.At(x, y) : Color{0, 0, 0, 0};
    };
    const Rect reach = transform * Rect{-1, -1, float(picture.width_) + 1, float(picture.height_) + 1};
    const Transform back = transform.Inverse();
    for (int y = std::max(int(reach.bottom), 0); y < std::min(int(reach.top) + 1, height_); ++y)
        for (int x = std::max(int(reach.left), 0); x < std::min(int(reach.right) + 1, width_); ++x) {
            const Vec2 from = back * Vec2{float(x) + 0.5f, float(y) + 0.5f} - Vec2{0.5f, 0.5f};
            const int column = int(std::floor(from.x)), row = int(std::floor(from.y));
            if (column < -1 || row < -1 || column >= picture.width_ || row >= picture.height_) continue;
            const float right = from.x - float(column), below = from.y - float(row);
            const Color mixed = Mix(Mix(at(column, row), at(column + 1, row), right),
                                    Mix(at(column, row + 1), at(column + 1, row + 1), right), below);
            if (mixed.a > 0) BlendPixel(x, y, mixed * alpha);
        }
}

void Bitmap::Scroll(int columns) {
    for (auto row = pixels_.begin(); row != pixels_.end(); row += width_)
        std::rotate(row, row + columns % width_, row + width_);
}

void Bitmap::Colorize(Color color) {
    // What has the picture's mean brightness gets the colour itself. Darker parts go to black, lighter ones
    // go to white.
    float sum = 0, full = 0;
    const auto brightness = [](const Color& c) { return 0.3f * c.r + 0.59f * c.g + 0.11f * c.b; };
    for (const Color& pixel : pixels_) sum += brightness(pixel), full += pixel.a;
    const float mean = full > 0 ? std::clamp(sum / full, 0.2f, 0.8f) : 0.5f;
    for (Color& pixel : pixels_) {
        if (pixel.a <= 0) continue;
        const float light = brightness(pixel) / pixel.a;
        const Color tone = light < mean ? Mix(Color::Hex(0x0c0a14), color, light / mean)
                                        : Mix(color, {1, 1, 1, 1}, (light - mean) / (1 - mean));
        pixel = Premultiplied(tone, pixel.a);
    }
}

Bitmap Bitmap::Outlined(float rim, Color color) const {
    struct Dot {
        int x, y;
        float cover;
    };
    const int reach = int(std::ceil(rim));
    std::vector<Dot> disc;
    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) {
            const float cover = std::clamp(rim + 0.5f - std::hypot(float(x), float(y)), 0.f, 1.f);
            if (cover > 0) disc.push_back({x, y, cover});
        }

    Bitmap result(width_ + 2 * reach, height_ + 2 * reach);
    const auto full = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < width_ && y < height_ && At(x, y).a > 0.95f;
    };
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            const float own = At(x, y).a;
            float& under = result.At(x + reach, y + reach).a;
            under = std::max(under, own);
            // Only the picture's edge makes a rim.
            if (own < 0.1f || (full(x - 1, y) && full(x + 1, y) && full(x, y - 1) && full(x, y + 1)))
                continue;
            for (const Dot& dot : disc) {
                float& near = result.At(x + reach + dot.x, y + reach + dot.y).a;
                near = std::max(near, own * dot.cover);
            }
        }
    for (Color& pixel : result.pixels_) pixel = Premultiplied(color, pixel.a);
    result.Blend(*this, reach, reach);
    return result;
}

Surface Bitmap::ToSurface() const {
    Surface surface = MakeSurface(width_, height_);
    for (int y = 0; y < height_; ++y) {
        Uint32* row = RowOf(surface, y);
        for (int x = 0; x < width_; ++x) {
            const Color c = At(x, y);
            const float full = c.a > 0 ? 1 / c.a : 0;
            const auto byte = [](float part) { return Uint32(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
            row[x] = byte(c.a) << 24 | byte(c.r * full) << 16 | byte(c.g * full) << 8 | byte(c.b * full);
        }
    }
    return surface;
}
