#include "engine/draw/Atlas.h"
#include "engine/Log.h"
#include "engine/draw/Box.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Text.h"
#include <cmath>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <unordered_map>

namespace {

/// What the art list says about the sprites of one name or name pattern.
struct Entry {
    std::string pattern; // "?" stands for any one letter
    Vec2 size{128, 128};
    std::string box;                // its ground
    std::vector<std::string> emoji; // one of them, chosen by the number in the sprite's name
    float scale = 1;                // of the emoji, to the sprite's height
    Color tint;
};

struct AtlasData {
    std::vector<std::string> patterns;
    std::vector<Entry> entries;
    std::unordered_map<std::string, Picture> painted;
};

struct State {
    std::vector<AtlasData> atlases;
    std::map<std::string, Box> boxes;
    int revision = 0;
} state;

bool Matches(std::string_view pattern, std::string_view name) {
    return std::equal(pattern.begin(), pattern.end(), name.begin(), name.end(),
                      [](char p, char c) { return p == '?' || p == c; });
}

std::vector<std::string> Words(const char* text) {
    std::istringstream stream(text);
    std::vector<std::string> words;
    for (std::string word; stream >> word;) words.push_back(word);
    return words;
}

/// "#rrggbb" or "#rrggbbaa"
Color ReadColor(const std::string& text) {
    const auto value = uint32_t(std::strtoul(text.c_str() + 1, nullptr, 16));
    return text.size() > 7 ? Color::Hex(value >> 8, float(value & 255) / 255) : Color::Hex(value);
}

Box ReadBox(const pugi::xml_node& node) {
    Box box;
    box.corner = node.attribute("corner").as_float();
    const auto fill = Words(node.attribute("fill").value());
    if (!fill.empty()) box.upper = ReadColor(fill.front()), box.lower = ReadColor(fill.back());
    const auto border = Words(node.attribute("border").value());
    if (border.size() == 2) box.border = std::stof(border[0]), box.borderColor = ReadColor(border[1]);
    const auto edge = Words(node.attribute("edge").value());
    if (edge.size() == 2) box.edge = std::stof(edge[0]), box.edgeColor = ReadColor(edge[1]);
    box.shine = node.attribute("shine").as_float();
    box.shadow = node.attribute("shadow").as_float();
    const std::string round = node.attribute("round").as_string("both");
    box.roundLeft = round == "both" || round == "left";
    box.roundRight = round == "both" || round == "right";
    return box;
}

Entry ReadEntry(const pugi::xml_node& node, const std::string& pattern) {
    Entry entry;
    entry.pattern = pattern;
    const auto size = Words(node.attribute("size").as_string("128"));
    entry.size = {std::stof(size.front()), std::stof(size.back())};
    entry.box = node.attribute("box").value();
    entry.emoji = Words(node.attribute("emoji").value());
    entry.scale = node.attribute("scale").as_float(1);
    if (const auto tint = node.attribute("tint")) entry.tint = ReadColor(tint.value());
    return entry;
}

void ReadAtlas(const pugi::xml_node& node, AtlasData& atlas) {
    for (const auto& sprite : node.children("sprite"))
        for (const std::string& name : Words(sprite.attribute("name").value()))
            atlas.entries.push_back(ReadEntry(sprite, name));
}

size_t NumberIn(std::string_view name) {
    size_t number = 0;
    for (char c : name)
        if (c >= '0' && c <= '9') number = number * 10 + size_t(c - '0');
    return number;
}

Picture PaintEntry(const Entry& entry, std::string_view name) {
    const float unit = Pages::PixelsPerUnit();
    const auto found = state.boxes.find(entry.box);
    const Box box = found == state.boxes.end() ? Box{} : found->second;
    const auto whole = [&](float length) { return std::ceil(length * unit) / unit; };

    Picture picture;
    picture.size = picture.painted = entry.size;
    if (box.corner || box.border) {
        const float around = whole(box.shadow);
        picture.margin = {around, whole(box.shadow + box.edge), around, around};
        if (entry.emoji.empty()) {
            const float rim = whole(std::max(box.corner, box.border) + 1);
            picture.border = {rim, rim, rim, rim};
            picture.painted.x = std::min(picture.size.x, 2 * rim + whole(4));
        }
    }
    const Insets& margin = picture.margin;
    const float width = picture.painted.x, height = picture.painted.y;
    picture.painted = picture.painted + Vec2{margin.left + margin.right, margin.bottom + margin.top};
    Bitmap bitmap(int(std::lround(picture.painted.x * unit)), int(std::lround(picture.painted.y * unit)));
    if (found != state.boxes.end())
        Paint(bitmap, box.Times(unit), margin.left * unit, margin.top * unit, width * unit, height * unit);

    if (!entry.emoji.empty())
        if (SDL_Surface* drawn = Fonts::Emoji(entry.emoji[NumberIn(name) % entry.emoji.size()].c_str())) {
            const float high = entry.size.y * entry.scale * unit;
            const float wide = high * float(drawn->w) / float(drawn->h);
            bitmap.Add(Bitmap(drawn), (margin.left + width / 2) * unit - wide / 2,
                       (margin.top + height / 2) * unit - high / 2, wide, high, entry.tint);
            SDL_FreeSurface(drawn);
        }

    SDL_Surface* surface = bitmap.ToSurface();
    picture.patch = Pages::Add(surface);
    SDL_FreeSurface(surface);
    return picture;
}

const Entry* FindEntry(const AtlasData& atlas, std::string_view name) {
    for (const Entry& entry : atlas.entries)
        if (Matches(entry.pattern, name)) return &entry;
    return nullptr;
}

} // namespace

void Atlas::Load(const std::string& path) {
    state.boxes.clear();
    state.atlases.assign(1, {});
    pugi::xml_document document;
    const auto result = document.load_file(path.c_str());
    if (!result) LogError("No pictures: " + path + ": " + result.description());
    const auto art = document.child("art");
    for (const auto& node : art.children("box")) state.boxes[node.attribute("name").value()] = ReadBox(node);
    ReadAtlas(art, state.atlases.front());
    for (const auto& node : art.children("atlas")) {
        AtlasData& atlas = state.atlases.emplace_back();
        atlas.patterns = Words(node.attribute("name").value());
        ReadAtlas(node, atlas);
    }
}

const Atlas& Atlas::Common() {
    static const Atlas common(0);
    return common;
}

const Atlas* Atlas::Find(std::string_view name) {
    static std::map<size_t, Atlas> found;
    for (size_t i = 1; i < state.atlases.size(); ++i)
        for (const std::string& pattern : state.atlases[i].patterns)
            if (Matches(pattern, name)) return &found.emplace(i, Atlas(int(i))).first->second;
    return nullptr;
}

bool Atlas::Has(std::string_view name) const {
    return index_ < int(state.atlases.size()) && FindEntry(state.atlases[index_], name);
}

Picture Atlas::Get(std::string_view name) const {
    if (name.empty()) return {};
    if (state.atlases.empty()) state.atlases.resize(1);
    if (state.revision != Pages::Revision()) {
        for (AtlasData& atlas : state.atlases) atlas.painted.clear();
        state.revision = Pages::Revision();
    }
    AtlasData& atlas = state.atlases[index_];
    const std::string key(name);
    const auto known = atlas.painted.find(key);
    if (known != atlas.painted.end()) return known->second;
    const Entry* entry = FindEntry(atlas, name);
    if (!entry && index_ != 0) return Common().Get(name);
    static const Entry unknown{};
    const Picture picture = PaintEntry(entry ? *entry : unknown, name);
    atlas.painted.emplace(key, picture);
    return picture;
}
