#pragma once

#include "engine/motion/Particles.h"

/// The sparks of an enhancement, which fly from the button to what grows. A screen has one as a member; the
/// effect is made at its first flight.
class AimedSparks {
public:
    /// The two looks: PF_EnhanceEffect and PF_EnhanceEffect2.
    enum Look { First, Second };
    explicit AimedSparks(Look look = First)
        : look_(look) {}

    /// Lets `count` sparks, children of `parent`, fly from the button to `target`, a point in canvas units.
    void Fly(Object& parent, const Object& button, Vec2 target, int count);
    /// The number of sparks for a raise by this many levels.
    static int ForLevels(int levels) { return levels == 1 ? 2 : std::min(levels, 20); }

private:
    Look look_;
    WeakRef<Particles> effect_;
};
