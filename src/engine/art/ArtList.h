#pragma once

#include "engine/Geometry.h"

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

/// Says how the picture of each name is painted. content/art/README.md explains how the list is written.
class ArtList {
public:
    /// Reads all XML files of a folder. A broken one is logged and left out.
    void Load(const std::string& folder);

    /// The index of the atlas with this name, -1 for none. The common one is 0.
    int FindAtlas(std::string_view name) const;
    /// The entry of a sprite: the one with exactly this name, or else the first whose pattern fits.
    pugi::xml_node Find(int atlas, std::string_view sprite) const;

    /// The value of an attribute for one sprite. A list of values has one for each of the entry's names; for
    /// a pattern, the digits in the place of "?" choose. "$NAME" stands for a list of that name, or else for
    /// an attribute of the figure that the sprite shows.
    std::string Value(const pugi::xml_node& entry, const char* attribute, std::string_view sprite) const;
    /// The box that an entry is painted on, if any.
    pugi::xml_node Box(const pugi::xml_node& entry) const;
    /// The landscape that a sprite shows.
    pugi::xml_node Scenery(std::string_view sprite) const;

private:
    /// Entries by name, and those that stand for a family of names.
    struct Atlas {
        std::vector<std::string> patterns; // the atlas's own names; "?" stands for any letter
        std::map<std::string, pugi::xml_node, std::less<>> entries;
        std::vector<std::pair<std::string, pugi::xml_node>> families;

        pugi::xml_node Find(std::string_view name) const;
    };

    void Read(const pugi::xml_node& art);
    static void ReadChildren(const pugi::xml_node& parent, const char* kind, Atlas& atlas);

    std::vector<std::unique_ptr<pugi::xml_document>> documents_;
    std::vector<Atlas> atlases_{1};
    std::map<std::string, pugi::xml_node, std::less<>> boxes_;
    std::map<std::string, std::string, std::less<>> lists_;
    Atlas figures_;
    Atlas sceneries_;
};
