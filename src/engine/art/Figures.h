#pragma once

#include "engine/BundleText.h"
#include "engine/art/SkeletonData.h"

#include <filesystem>

/// The figures of the content folder (art/figures.xml and the skeletons): what the bundles of units and
/// costumes are built from, and where the figures that belong to a scene come from.
class Figures {
public:
    /// Two texts for each figure, such as "111001.atlas.txt" and "111001.skel.bytes".
    static std::vector<BundleText> Texts(const std::filesystem::path& content);

    /// Loads all figures of the content folder, for Get.
    static void Load(const std::filesystem::path& content);
    /// A figure by its name; one that isn't listed has no skeleton. `look` is an atlas text that overrides
    /// the figure's own.
    static SkeletonData Get(std::string_view name, const std::string& look = "");
};
