#pragma once

#include "engine/Geometry.h"

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

/// Which picture stands for which name: content/art/README.md tells how the list is written.
class ArtList {
public:
    /// Reads all XML files of a folder. A broken one is logged and left out.
    void Load(const std::string& folder);

    /// The atlas of this name, -1 for none. The common one is 0.
    int FindAtlas(std::string_view name) const;
    /// The entry of a sprite: the one with exactly this name, or else the first whose pattern fits.
    pugi::xml_node Find(int atlas, std::string_view sprite) const;

    /// An attribute for one sprite: of a list of values the one with the number in the sprite's name. "$NAME"
    /// stands for a list of that name, or else for an attribute of the figure that the sprite shows.
    std::string Value(const pugi::xml_node& entry, const char* attribute, std::string_view sprite) const;
    /// The box that an entry has as its ground.
    pugi::xml_node Box(const pugi::xml_node& entry) const;
    /// The landscape that a sprite shows.
    pugi::xml_node Scenery(std::string_view sprite) const;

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

    std::vector<std::unique_ptr<pugi::xml_document>> documents_;
    std::vector<Atlas> atlases_{1};
    std::map<std::string, pugi::xml_node, std::less<>> boxes_;
    std::map<std::string, std::string, std::less<>> lists_;
    Atlas figures_;
    Atlas sceneries_;
};
