#pragma once

#include "engine/BundleText.h"
#include "engine/motion/SkeletonData.h"

#include <filesystem>

/// The figures of the content folder (art/figures.xml and the skeletons): what the bundles of units and
/// costumes are built from, and where the figures that belong to a scene come from.
class Figures {
public:
    /// "111001.atlas.txt" and "111001.skel.bytes" for each figure.
    static std::vector<BundleText> Texts(const std::filesystem::path& content);

    /// Where Get looks.
    static void Load(const std::filesystem::path& content);
    /// A figure by its name; one that isn't listed has no skeleton. `look` goes before what the figure says
    /// of itself.
    static SkeletonData Get(std::string_view name, const std::string& look = "");
};
