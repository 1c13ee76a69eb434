#pragma once

#include "engine/Geometry.h"

#include <vector>

inline Color Mix(Color a, Color b, float part) { return a + (b - a) * part; }

/// Colours at even distances from 0 to 1.
struct Gradient {
    std::vector<Color> colors;

    Color At(float part) const {
        if (colors.empty()) return {0, 0, 0, 0};
        const float place = (part > 0 ? std::min(part, 1.f) : 0) * float(colors.size() - 1);
        const size_t low = std::min(size_t(place), colors.size() - 1);
        return Mix(colors[low], colors[std::min(low + 1, colors.size() - 1)], place - float(low));
    }
};
