#pragma once

#include "engine/BundleText.h"
#include "engine/sound/SoundClip.h"

#include <filesystem>

/// The sounds of the content folder. The bundles of sounds are built from them, and without bundles the
/// program plays them itself.
class Sounds {
public:
    static std::vector<BundleText> Texts(const std::filesystem::path& content);

    /// Loads all sounds of the content folder, for Get.
    static void Load(const std::filesystem::path& content);
    /// The sound of this name, or none.
    static std::shared_ptr<const SoundClip> Get(std::string_view name);
};
