#pragma once

#include "battle/UnitCtr.h"

/// A skill of the raid boss. Skill 281001 is the class Skill_281001 on a copy of
/// scenes/Skill/Skill_281001.xml, which hangs below the boss for the length of one raid.
class SkillInfoCtr : public Component {
public:
    std::shared_ptr<Model::r_guild_raid_skill> r_guild_raid_skill;
    float curCoolTime = 0; // seconds until it is ready; goes on falling below 0

    void SetSkill(std::shared_ptr<Model::r_guild_raid_skill> row, UnitCtr& boss, UnitCtr& hero);
    /// Called once a second: reports how far the skill has cooled down, and begins it if it is ready.
    virtual void OnSecondPassed();
    /// Ends the skill for good, however far it is, and with all its effects.
    void Cancel() { object().SetActive(false); }

protected:
    virtual Routine OnSkill() = 0;
    /// A skill that doesn't call this is begun again every second.
    void RestartCoolTime() { curCoolTime = maxCoolTime; }
    /// The part of its cool time that will be left in a second.
    float CoolShare() const { return (curCoolTime - 1) / maxCoolTime; }

    WeakRef<UnitCtr> unitCtr;       // the boss
    WeakRef<UnitCtr> targetUnitCtr; // the hero
    float maxCoolTime = 0;
};
