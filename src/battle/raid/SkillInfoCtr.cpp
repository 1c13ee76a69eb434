#include "battle/raid/SkillInfoCtr.h"

void SkillInfoCtr::SetSkill(std::shared_ptr<Model::r_guild_raid_skill> row, UnitCtr& boss, UnitCtr& hero) {
    r_guild_raid_skill = row;
    unitCtr = &boss;
    targetUnitCtr = &hero;
    curCoolTime = maxCoolTime = float(row->cool_time);
}

void SkillInfoCtr::OnSecondPassed() {
    constexpr int shownCoolingDown = 2; // a skill_type
    if (r_guild_raid_skill->skill_type == shownCoolingDown)
        Post(GUILDRAIDBOSS_SKILL_COOL, unitCtr.Get(), {CoolShare()});
    if (curCoolTime <= 0) Start(OnSkill());
    curCoolTime -= 1;
}
