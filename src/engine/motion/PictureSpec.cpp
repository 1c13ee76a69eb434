/*
 * Paints the picture that a spec describes and keeps it on the shared texture pages. GetPainted
 * looks the spec up and on a miss has Paint draw it, as a box for a colour and as an emoji
 * otherwise. Lengths in a spec times its pixels are bitmap pixels; the size that is handed back is
 * divided by them again.
 */
#include "engine/motion/PictureSpec.h"

#include "engine/draw/Box.h"
#include "engine/draw/Fonts.h"

#include <cmath>
#include <map>

static constexpr Color ink = Color::Hex(0x20180f);

static Bitmap PaintBox(const PictureSpec& spec) {
    const Color tone = Color::Read(spec.what);
    Box box;
    // A corner is at most half the shorter side: 8 on a box of 40 by 10 becomes 5.
    box.corners.fill(std::min({spec.corner, spec.width / 2, spec.height / 2}) * spec.pixels);
    box.border = spec.outline * spec.pixels;
    box.borderColor = ink;
    box.fill.colors = {Mix(tone, {1, 0.85f, 0.6f}, 0.24f), Mix(tone, {0.25f, 0, 0.25f}, 0.2f)};
    const float width = spec.width * spec.pixels, height = spec.height * spec.pixels;
    // Leaves at least one free pixel on each side: a width of 10.5 gives a bitmap 13 wide, in
    // which the box starts at 1.25.
    Bitmap bitmap(int(std::ceil(width)) + 2, int(std::ceil(height)) + 2);
    PaintBox(bitmap, box, (float(bitmap.Width()) - width) / 2, (float(bitmap.Height()) - height) / 2, width,
             height);
    return bitmap;
}

/// Rotates all hues: a green snake becomes a blue one, and white stays white.
static void RotateHue(Bitmap& picture, float degrees) {
    const float angle = degrees * 3.14159265f / 180;
    // The three weights in mix add up to 1, so greys keep their value. At 120 degrees c is -0.5
    // and s and rest are 0.5, which leaves only `last`: red moves to green.
    const float c = std::cos(angle), s = std::sin(angle) * std::sqrt(1 / 3.f), rest = (1 - c) / 3;
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            Color& p = picture.At(x, y);
            const auto mix = [&](float own, float next, float last) {
                // Colours here are premultiplied, so no channel may exceed alpha.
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

static Bitmap PaintEmoji(const PictureSpec& spec) {
    const Surface drawn = Fonts::RenderEmoji(spec.what.c_str());
    if (!drawn) return Bitmap(1, 1);
    const float height = spec.height * spec.pixels;
    const float width =
        spec.width > 0 ? spec.width * spec.pixels : height * float(drawn->w) / float(drawn->h);
    Bitmap picture = Bitmap(drawn).Scaled(int(std::lround(width)), int(std::lround(height)));
    // The order matters: a flat colour replaces what dye and hue did, and the outline comes last
    // so that it stays ink.
    if (!spec.dye.empty()) picture.Colorize(Color::Read(spec.dye));
    if (spec.hue != 0) RotateHue(picture, spec.hue);
    if (!spec.flat.empty()) Fill(picture, Color::Read(spec.flat));
    return spec.outline > 0 ? picture.Outlined(spec.outline * spec.pixels, ink) : picture;
}

Bitmap Paint(const PictureSpec& spec) {
    return spec.what.starts_with('#') ? PaintBox(spec) : PaintEmoji(spec);
}

const PaintedPicture& GetPainted(const PictureSpec& spec) {
    static std::map<PictureSpec, PaintedPicture> painted;
    static int revision = 0;
    // The regions belong to the pages of one revision. Clearing also ends the references given out
    // before, while adding a picture leaves them valid.
    if (revision != TexturePages::Revision()) {
        painted.clear();
        revision = TexturePages::Revision();
    }
    const auto [place, isNew] = painted.try_emplace(spec);
    if (isNew) {
        const Bitmap bitmap = Paint(spec);
        place->second = {TexturePages::Add(bitmap.ToSurface()),
                         {float(bitmap.Width()) / spec.pixels, float(bitmap.Height()) / spec.pixels}};
    }
    return place->second;
}
