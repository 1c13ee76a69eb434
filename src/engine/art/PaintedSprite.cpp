#include "engine/art/PaintedSprite.h"

#include "engine/Words.h"
#include "engine/art/Scenery.h"
#include "engine/art/SpriteContents.h"
#include "engine/draw/Box.h"
#include "engine/draw/Fonts.h"

#include <cmath>

namespace {

constexpr Color Ink = Color::Hex(0x20180f);

/// Reads "#rrggbb", "#rrggbbaa", "tint" for the tint of the sprite, or "shade" for a dark shade of that.
Color ReadColor(const std::string& text, Color tint) {
    if (text == "tint") return tint;
    if (text == "shade") return Mix(tint, Color::Hex(0x1a2350), 0.65f);
    return Color::Read(text);
}

Gradient ReadGradient(const std::string& text, Color tint) {
    Gradient gradient;
    for (const std::string& word : Words(text)) gradient.colors.push_back(ReadColor(word, tint));
    return gradient;
}

/// Reads "x y", or one number for both.
Vec2 ReadPair(const std::string& text) {
    const auto words = Words(text);
    if (words.empty()) return {};
    return {float(std::atof(words.front().c_str())), float(std::atof(words.back().c_str()))};
}

/// Reads "width colour"; any other text changes nothing.
void ReadLine(const std::string& text, float pixelsPerUnit, Color tint, float& width, Color& color) {
    const auto words = Words(text);
    if (words.size() != 2) return;
    width = float(std::atof(words[0].c_str())) * pixelsPerUnit;
    color = ReadColor(words[1], tint);
}

Box ReadBox(const pugi::xml_node& node, Color tint, float pixelsPerUnit) {
    Box box;
    const auto corners = Words(node.attribute("corner").value());
    for (size_t i = 0; i < 4 && !corners.empty(); ++i)
        box.corners[i] = float(std::atof(corners[i % corners.size()].c_str())) * pixelsPerUnit;
    box.fill = ReadGradient(node.attribute("fill").value(), tint);
    if (const auto glow = node.attribute("glow")) box.glow = ReadColor(glow.value(), tint);
    ReadLine(node.attribute("border").value(), pixelsPerUnit, tint, box.border, box.borderColor);
    ReadLine(node.attribute("edge").value(), pixelsPerUnit, tint, box.edge, box.edgeColor);
    ReadLine(node.attribute("cap").value(), pixelsPerUnit, tint, box.cap, box.capColor);
    box.shine = node.attribute("shine").as_float();
    box.shadow = node.attribute("shadow").as_float() * pixelsPerUnit;
    return box;
}

/// Reads "kind colours".
Scenery::Row ReadRow(const pugi::xml_attribute& attribute) {
    const std::string text = attribute.value();
    const size_t end = text.find(' ');
    return {text.substr(0, end), ReadGradient(end == text.npos ? "#000000" : text.substr(end), {})};
}

Scenery ReadScenery(const pugi::xml_node& node) {
    return {ReadGradient(node.attribute("sky").as_string("#000000"), {}),
            ReadColor(node.attribute("light").as_string("#ffffff"), {}), ReadRow(node.attribute("far")),
            ReadRow(node.attribute("near")), ReadRow(node.attribute("ground"))};
}

/// Paints a picture around a point, scaled to a height.
void AddCentred(Bitmap& target, const Bitmap& picture, Vec2 centre, float height, float rim) {
    const float width = height * float(picture.Width()) / float(picture.Height());
    Bitmap scaled = picture.Scaled(int(std::lround(width)), int(std::lround(height)));
    if (rim > 0) scaled = scaled.Outlined(rim, Ink);
    target.Blend(scaled, int(std::lround(centre.x - float(scaled.Width()) / 2)),
                 int(std::lround(centre.y - float(scaled.Height()) / 2)));
}

/// Paints a line of text in a colour and with a rim, smaller where it would be too wide.
void AddText(Bitmap& target, const std::string& text, Vec2 centre, float height, float room, float rim,
             Color color) {
    const Surface drawn = Fonts::RenderText(text.c_str(), std::max(int(height), 1));
    if (!drawn) return;
    Bitmap line(drawn);
    for (int y = 0; y < line.Height(); ++y)
        for (int x = 0; x < line.Width(); ++x) line.At(x, y) = Premultiplied(color, line.At(x, y).a);
    const float fit = std::min(room / float(line.Width()), 1.f);
    centre.y -= 0.07f * height * fit; // capitals stand a little below the middle of their line
    AddCentred(target, line, centre, float(line.Height()) * fit, rim);
}

/// Paints the box that a sprite stands on. If nothing stands on it (`alone`), it is only as wide as its
/// borders need, and is stretched later.
PaintedSprite PaintBoxed(const Box& box, SDL_Point size, bool alone) {
    // A ring that is shown large would be cut flat where it touches the picture's edge.
    const float around = std::max(std::ceil(box.shadow), alone ? 0.f : 1.f);
    const Insets margin{around, std::ceil(box.edge) + around, around, around};
    Insets border{};
    if (alone) {
        const float corner =
            std::min(*std::max_element(box.corners.begin(), box.corners.end()), float(size.y) / 2);
        // What is stretched must not begin beside the border: a graphics card mixes neighbouring columns.
        const float line = box.border > 0 ? std::ceil(box.border) + 1 : 0;
        const float rim = std::max(std::floor(corner), line);
        // At least one row stays between the upper and the lower border: without it, a stretched box would
        // have a white line.
        const float upright = std::min(rim, float((size.y - 1) / 2));
        border = {rim, upright, rim, upright};
        size.x = int(2 * rim) + 2;
    }
    PaintedSprite painting{
        Bitmap(size.x + int(margin.left + margin.right), size.y + int(margin.bottom + margin.top)), margin,
        border};
    PaintBox(painting.bitmap, box, margin.left, margin.top, float(size.x), float(size.y));
    return painting;
}

/// Paints a tile with the sprite's name: nothing may be invisible only because its picture is missing.
void PaintUnknown(Bitmap& bitmap, std::string_view name, float pixelsPerUnit) {
    const float width = float(bitmap.Width()), height = float(bitmap.Height());
    Box box;
    box.corners.fill(16 * pixelsPerUnit);
    box.fill.colors = {Color::Hex(0x4a5170), Color::Hex(0x343a55)};
    box.border = 3 * pixelsPerUnit;
    box.borderColor = Color::Hex(0x8b93b8);
    PaintBox(bitmap, box, 0, 0, width, height);
    constexpr size_t Letters = 9;
    const size_t lines = (name.size() + Letters - 1) / Letters;
    const float step = std::min(height * 0.85f / float(lines), 30 * pixelsPerUnit);
    for (size_t i = 0; i < lines; ++i) {
        const float y = height / 2 + (float(i) - float(lines - 1) / 2) * step;
        AddText(bitmap, std::string(name.substr(i * Letters, Letters)), {width / 2, y}, step * 0.8f,
                width * 0.9f, 0, {});
    }
}

PaintedSprite PaintBackground(const ArtList& art, const pugi::xml_node& entry, std::string_view name,
                              SDL_Point size, Color tint, float pixelsPerUnit) {
    const std::string view = entry.attribute("scenery").value();
    if (view.empty() && art.Box(entry))
        return PaintBoxed(ReadBox(art.Box(entry), tint, pixelsPerUnit), size, IsBox(art, entry));
    PaintedSprite painting{Bitmap(size.x, size.y)};
    if (view.empty()) return painting;
    Scenery scenery = ReadScenery(art.Scenery(name));
    scenery.groundHeight = entry.attribute("ground").as_float(scenery.groundHeight);
    const bool isStill = view == "both"; // a sun in a layer that scrolls would race across the sky
    if (view != "front")
        PaintBack(painting.bitmap, scenery, pixelsPerUnit, entry.attribute("sun").as_bool(isStill));
    if (view != "back") PaintFront(painting.bitmap, scenery, pixelsPerUnit);
    painting.bitmap.Scroll(int(entry.attribute("scroll").as_float() * pixelsPerUnit));
    return painting;
}

/// Cuts a landscape to the shape of a box, and draws the box's border around it.
void Frame(Bitmap& picture, const Box& box) {
    const float width = float(picture.Width()), height = float(picture.Height());
    Bitmap shape(picture.Width(), picture.Height());
    PaintBox(shape, {.corners = box.corners, .fill = {{Color()}}}, 0, 0, width, height);
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x) {
            Color& color = picture.At(x, y);
            color = color * shape.At(x, y).a;
        }
    PaintBox(picture, box, 0, 0, width, height);
}

} // namespace

Vec2 NaturalSize(const pugi::xml_node& entry) { return ReadPair(entry.attribute("size").as_string("128")); }

bool IsBox(const ArtList& art, const pugi::xml_node& entry) {
    const auto box = art.Box(entry);
    return box && !box.attribute("glow") && !entry.attribute("emoji") && !entry.attribute("text") &&
           !entry.attribute("scenery");
}

PaintedSprite PaintSprite(const ArtList& art, const pugi::xml_node& entry, std::string_view name,
                          SDL_Point size, float pixelsPerUnit) {
    if (!entry) {
        PaintedSprite tile{Bitmap(size.x, size.y)};
        PaintUnknown(tile.bitmap, name, pixelsPerUnit);
        return tile;
    }
    const std::string tone = art.Value(entry, "tint", name);
    const Color tint = tone.empty() ? Color{} : ReadColor(tone, {});
    PaintedSprite painting = PaintBackground(art, entry, name, size, tint, pixelsPerUnit);
    if (IsBox(art, entry)) return painting;

    PaintSpriteContents(painting.bitmap, art, entry, float(size.y) / NaturalSize(entry).y);
    if (entry.attribute("scenery") && art.Box(entry))
        Frame(painting.bitmap, ReadBox(art.Box(entry), tint, pixelsPerUnit));
    const Vec2 whole{float(size.x), float(size.y)};
    const Vec2 at =
        ReadPair(entry.attribute("at").value()) * Vec2{pixelsPerUnit, -pixelsPerUnit}; // rows go downwards
    const Vec2 middle = Vec2{painting.margin.left, painting.margin.top} + whole * 0.5f + at;
    const float room = std::min(whole.x, whole.y);
    const float rim = entry.attribute("outline").as_float() * pixelsPerUnit;
    const std::string dye = art.Value(entry, "dye", name);
    const auto addEmoji = [&](const std::string& emoji, Vec2 centre, float height) {
        const Surface drawn = emoji.empty() ? nullptr : Fonts::RenderEmoji(emoji.c_str());
        if (!drawn) return;
        Bitmap picture(drawn);
        if (!dye.empty()) picture.Colorize(ReadColor(dye, tint));
        AddCentred(painting.bitmap, picture, centre, height - 2 * rim, rim);
    };
    const float scale = entry.attribute("scale").as_float(entry.attribute("box") ? 0.72f : 0.94f);
    addEmoji(art.Value(entry, "emoji", name), middle, room * scale);
    addEmoji(art.Value(entry, "badge", name), middle + Vec2{room * 0.24f, room * 0.24f}, room * 0.46f);
    const std::string text = art.Value(entry, "text", name);
    if (!text.empty()) {
        const std::string color = art.Value(entry, "textColor", name);
        const float height = whole.y * entry.attribute("textSize").as_float(0.5f);
        const float around = art.Box(entry) ? 0 : std::max(height * 0.09f, 1.f); // letters alone get a rim
        AddText(painting.bitmap, text, middle, height, whole.x * 0.94f, around,
                color.empty() ? Color{} : ReadColor(color, tint));
    }
    return painting;
}
