#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/Gradient.h"

#include <string>

/// A landscape in front of which battles take place. Its pictures repeat sideways without a seam.
struct Scenery {
    /// A row of "mountains", "pines", "dunes", "towers" or "hills"; a ground of "grass", "sand" or "stone".
    struct Row {
        std::string kind;
        Gradient colors; // from its upper edge downwards
    };

    Gradient sky;
    Color light; // of the sun or moon
    Row far;
    Row near;
    Row ground;
    float groundHeight = 190; // where figures stand, above the lower edge
};

/// Paints the sky with the two rows that scroll slowly.
void PaintBack(Bitmap& picture, const Scenery& scenery, float pixelsPerUnit, bool withSun);
/// Paints the ground that figures stand on, transparent above.
void PaintFront(Bitmap& picture, const Scenery& scenery, float pixelsPerUnit);
