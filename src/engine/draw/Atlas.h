#pragma once

#include "engine/draw/Picture.h"
#include "engine/draw/Surface.h"

#include <string>
#include <string_view>

/// Pictures by name, as the art list (content/art) tells. The common atlas holds what scenes name; the others
/// bring the pictures of one unit, map or story and are set at run time.
class Atlas {
public:
    /// Reads the art list. Without one, every name shows as a plain tile.
    static void Load(const std::string& folder);
    static const Atlas& Common();
    /// A square sprite of the common atlas as a picture of its own, in pixels.
    static Surface Paint(std::string_view name, int size);
    /// None when there is no such atlas.
    static const Atlas* Find(std::string_view name);

    /// The picture of this name, here or else in the common atlas. An empty name gives none; an unknown one a
    /// plain tile that bears its name, so that nothing is invisible.
    Picture Get(std::string_view name) const;
    bool Has(std::string_view name) const;

    explicit Atlas(int index)
        : index_(index) {}

private:
    int index_;
};
