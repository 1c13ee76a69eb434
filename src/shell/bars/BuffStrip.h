#pragma once

#include "engine/Object.h"

/// A strip of icons that shows which buffs run, and for how long. The battle implements it (`BuffInfoCtr`);
/// the bars that have one update it when something has changed.
class BuffStrip : public Component {
public:
    virtual void Init() {}
    /// Shows the three bought buffs.
    virtual void BuffInfoUpdate() {}
    /// Works out how long the anima rise, the hero's own skill, takes to get ready and how long it lasts. The
    /// first call once the player has learnt the skill starts its countdown.
    virtual void AddAttackSkillTimeUpdate() {}
    /// Shows the anima rise's countdown in this strip, which now counts the seconds for all strips.
    virtual void AddAttackSkillTimeUIUpdate() {}
    virtual void ResetAttack() {}
};
