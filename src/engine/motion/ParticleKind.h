#pragma once

#include "engine/Geometry.h"

#include <filesystem>
#include <string>

/// How the particles of an effect look and fly. content/particles.xml lists them and explains the values.
struct ParticleKind {
    struct Range {
        float from = 0;
        float to = 0;
    };

    std::string sprite;
    int burst = 0;
    float rate = 0;
    float duration = 1;
    bool loop = false;
    Vec2 at;
    Vec2 spread;
    Range life{1, 1};
    Range size{32, 32};
    Range speed;
    Range angle{0, 360};
    Range rotation;
    Range spin;
    float radial = 0;
    float gravity = 0;
    float drag = 0;
    float floor = -1e9f;
    float grow = 1;
    float fade = 0.3f;
    bool ahead = false;
    float step = 0;

    static void Load(const std::filesystem::path& content);
    /// The kind of this name. One that isn't listed is logged and shows nothing.
    static const ParticleKind& Get(const std::string& name);
};
