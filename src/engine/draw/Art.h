#pragma once

#include "engine/draw/Bitmap.h"
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

struct Insets {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;
};

/// A sprite as painted, in pixels.
struct Painting {
    Bitmap bitmap;
    Insets margin{}; // shadow and lower edge, outside of the area that the sprite fills
    Insets border{}; // what keeps its size when the sprite is stretched
};

/// Which picture stands for which name, and how it is composed: content/art/README.md tells how it is
/// written.
class ArtList {
public:
    /// Reads all XML files of a folder. A broken one is logged and left out.
    void Load(const std::string& folder);

    /// The atlas of this name, -1 for none. The common one is 0.
    int FindAtlas(std::string_view name) const;
    /// The entry of a sprite: the one with exactly this name, or else the first whose pattern fits.
    pugi::xml_node Find(int atlas, std::string_view sprite) const;

    /// In canvas units.
    static Vec2 NaturalSize(const pugi::xml_node& entry);
    /// Whether the sprite is nothing but a box, which is painted narrow, whatever its width, and then
    /// stretched.
    bool IsBox(const pugi::xml_node& entry) const;
    /// Paints a sprite that fills an area of `size` pixels. Without an entry it is a tile that bears the
    /// name.
    Painting Paint(const pugi::xml_node& entry, std::string_view name, SDL_Point size,
                   float pixelsPerUnit) const;

private:
    /// Entries by name, and those that stand for a family of names.
    struct Atlas {
        std::vector<std::string> patterns; // of the atlas's own name
        std::map<std::string, pugi::xml_node, std::less<>> entries;
        std::vector<std::pair<std::string, pugi::xml_node>> families;

        pugi::xml_node Find(std::string_view name) const;
    };

    void Read(const pugi::xml_node& art);
    static void ReadChildren(const pugi::xml_node& parent, const char* kind, Atlas& atlas);
    /// An attribute for one sprite: of a list of values the one with the number in the sprite's name. "$NAME"
    /// stands for a list of that name, or else for an attribute of the figure that the sprite shows.
    std::string Value(const pugi::xml_node& entry, const char* attribute, std::string_view name) const;

    Painting PaintGround(const pugi::xml_node& entry, std::string_view name, SDL_Point size, Color tint,
                         float pixelsPerUnit) const;

    std::vector<std::unique_ptr<pugi::xml_document>> documents_;
    std::vector<Atlas> atlases_{1};
    std::map<std::string, pugi::xml_node, std::less<>> boxes_;
    std::map<std::string, std::string, std::less<>> lists_;
    Atlas figures_;
    Atlas sceneries_;
};
