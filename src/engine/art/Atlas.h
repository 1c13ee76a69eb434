#pragma once

#include "engine/art/Picture.h"
#include "engine/draw/Surface.h"

#include <optional>
#include <string>
#include <string_view>

/// Pictures by name, as the art list (content/art) describes them. The common atlas holds most of them. The
/// others hold what belongs to one unit or map, or give a name of the common atlas another look.
class Atlas {
public:
    /// Reads the art list. Without one, every name shows as a plain tile.
    static void Load(const std::string& folder);
    static Atlas Common() { return Atlas(0); }
    /// Paints a square sprite of the common atlas as a picture of its own, with this many pixels per side.
    static Surface Paint(std::string_view name, int size);
    /// The atlas of this name, or none.
    static std::optional<Atlas> Find(std::string_view name);

    /// The picture of this name, here or else in the common atlas. An empty name gives none; an unknown one a
    /// plain tile with that name, so that nothing is invisible.
    Picture Get(std::string_view name) const;

private:
    explicit Atlas(int index)
        : index_(index) {}

    int index_; // in the art list
};
