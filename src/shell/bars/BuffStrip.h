#pragma once

#include "engine/Object.h"

/// The strip of icons that tells which buffs run, and for how long. The battle makes it count; the bars that
/// carry one ask it to look again.
class BuffStrip : public Component {
public:
    virtual void Init() {}
    /// The three bought boosts.
    virtual void BuffInfoUpdate() {}
    /// The hero's own skill: how long it takes and lasts, then the countdowns until it's ready and while it
    /// runs.
    virtual void AddAttackSkillTimeUpdate() {}
    virtual void AddAttackSkillTimeUIUpdate() {}
    virtual void AnimaRiseDuration() {}
    virtual void ResetAttack() {}
};
