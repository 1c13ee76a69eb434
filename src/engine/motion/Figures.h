#pragma once

#include "engine/motion/SkeletonData.h"

#include <filesystem>

/// The figures of the content folder (art/figures.xml and the skeletons): what the bundles of units and
/// costumes are built from, and where the figures that belong to a scene come from.
class Figures {
public:
    struct Asset {
        std::string bundle;
        std::string name; // "111001.atlas.txt" or "111001.skel.bytes"
        std::string text;
    };
    static std::vector<Asset> Assets(const std::filesystem::path& content);

    /// Where Get looks.
    static void Load(const std::filesystem::path& content);
    /// A figure by its name; one that isn't listed has no skeleton.
    static SkeletonData Get(std::string_view name);
};
