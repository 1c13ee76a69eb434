#pragma once

#include "engine/Object.h"

/// The strip of icons that tells which buffs run, and for how long. The battle makes it count; the bars that
/// carry one ask it to look again.
class BuffStrip : public Component {
public:
    virtual void Init() {}
    /// The three bought boosts.
    virtual void BuffInfoUpdate() {}
    /// The hero's own skill: how long it takes and lasts. Also begins to count once it's learnt.
    virtual void AddAttackSkillTimeUpdate() {}
    /// Goes on counting here, after a bar with another strip has shown.
    virtual void AddAttackSkillTimeUIUpdate() {}
    virtual void ResetAttack() {}
};
