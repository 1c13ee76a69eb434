#include "engine/art/PictureParameters.h"

#include "engine/draw/Box.h"
#include "engine/draw/Fonts.h"

#include <cmath>
#include <map>
#include <numbers>

static constexpr Color ink = Color::Hex(0x20180f);

static Bitmap PaintBox(const PictureParameters& parameters) {
    const Color tone = Color::Read(parameters.what);
    Box box;
    box.corners.fill(std::min({parameters.corner, parameters.width / 2, parameters.height / 2}) *
                     parameters.pixels);
    box.border = parameters.outline * parameters.pixels;
    box.borderColor = ink;
    box.fill.colors = {Mix(tone, {1, 0.85f, 0.6f}, 0.24f), Mix(tone, {0.25f, 0, 0.25f}, 0.2f)};
    const float width = parameters.width * parameters.pixels, height = parameters.height * parameters.pixels;
    Bitmap bitmap(int(std::ceil(width)) + 2, int(std::ceil(height)) + 2);
    PaintBox(bitmap, box, (float(bitmap.Width()) - width) / 2, (float(bitmap.Height()) - height) / 2, width,
             height);
    return bitmap;
}

/// Rotates all hues: a green snake becomes a blue one, and white stays white.
static void RotateHue(Bitmap& picture, float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    const float c = std::cos(angle), s = std::sin(angle) * std::sqrt(1 / 3.f), rest = (1 - c) / 3;
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            Color& p = picture.At(x, y);
            const auto mix = [&](float own, float next, float last) {
                return std::clamp(own * (c + rest) + next * (rest - s) + last * (rest + s), 0.f, p.a);
            };
            p = {mix(p.r, p.g, p.b), mix(p.g, p.b, p.r), mix(p.b, p.r, p.g), p.a};
        }
}

static void Fill(Bitmap& picture, Color color) {
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            Color& pixel = picture.At(x, y);
            pixel = Premultiplied(color, pixel.a);
        }
}

static Bitmap PaintEmoji(const PictureParameters& parameters) {
    const Surface drawn = Fonts::RenderEmoji(parameters.what.c_str());
    if (!drawn) return Bitmap(1, 1);
    const float height = parameters.height * parameters.pixels;
    const float width = parameters.width > 0 ? parameters.width * parameters.pixels
                                             : height * float(drawn->w) / float(drawn->h);
    Bitmap picture = Bitmap(drawn).Scaled(int(std::lround(width)), int(std::lround(height)));
    if (!parameters.dye.empty()) picture.Colorize(Color::Read(parameters.dye));
    if (parameters.hue != 0) RotateHue(picture, parameters.hue);
    if (!parameters.flat.empty()) Fill(picture, Color::Read(parameters.flat));
    return parameters.outline > 0 ? picture.Outlined(parameters.outline * parameters.pixels, ink) : picture;
}

Bitmap Paint(const PictureParameters& parameters) {
    return parameters.what.starts_with('#') ? PaintBox(parameters) : PaintEmoji(parameters);
}

const PaintedPicture& GetPainted(const PictureParameters& parameters) {
    static std::map<PictureParameters, PaintedPicture> painted;
    static int revision = 0;
    if (revision != TexturePages::Revision()) {
        painted.clear();
        revision = TexturePages::Revision();
    }
    const auto [place, isNew] = painted.try_emplace(parameters);
    if (isNew) {
        const Bitmap bitmap = Paint(parameters);
        place->second = {
            TexturePages::Add(bitmap.ToSurface()),
            {float(bitmap.Width()) / parameters.pixels, float(bitmap.Height()) / parameters.pixels}};
    }
    return place->second;
}
