// The raid bosses' skills that deal no damage. They run beside the attacking ones.

#include "battle/raid/SkillInfoCtr.h"

namespace {

/// Gives a buff that has the skill's id and lasts until the battle ends.
class PermanentBuff : public SkillInfoCtr {
protected:
    Routine OnSkill() override {
        co_await NextFrame();
        const Model::r_guild_raid_skill& row = *r_guild_raid_skill;
        Give({.buff_id = State::BUFF(row.raid_boss_skill_id),
              .unlimit = 1,
              .value1 = row.skill_value1,
              .value2 = row.skill_value2});
    }
    virtual UnitCtr& Holder() const { return *unitCtr; }

private:
    void Give(const Model::battle_buff& buff) {
        if (Holder().BuffExistCheck(buff.buff_id)) return;
        Holder().AddBuff(buff);
        Find<Particles>("Flare")->Play();
    }
};

} // namespace

/// Dragon skin
class Skill_281003 : public PermanentBuff {};
COMPONENT(Skill_281003);

/// Slick skin
class Skill_281006 : public PermanentBuff {};
COMPONENT(Skill_281006);

/// Steel skin. The hero carries it, since it lowers the hero's chances.
class Skill_281009 : public PermanentBuff {
    UnitCtr& Holder() const override { return *targetUnitCtr; }
};
COMPONENT(Skill_281009);

/// Rough skin
class Skill_281013 : public PermanentBuff {};
COMPONENT(Skill_281013);

/// Berserk: up to four stacks, each of which multiplies the boss's damage.
class Skill_281010 : public SkillInfoCtr {
    void OnSecondPassed() override {
        Post(GUILDRAIDBOSS_BERSERKER_SKILL_COOL, unitCtr.Get(), {CoolShare(), step});
        SkillInfoCtr::OnSecondPassed();
    }

    Routine OnSkill() override {
        co_await NextFrame();
        const Model::r_guild_raid_skill& row = *r_guild_raid_skill;
        const int factors[] = {row.skill_value1, row.skill_value2, row.skill_value3, row.skill_value4};
        if (step == std::ssize(factors)) co_return;
        unitCtr->AddBuff(
            {.buff_id = State::BUFF::BERSERK, .overlap = 1, .unlimit = 1, .value1 = factors[step]});
        ++step;
        RestartCoolTime();
        Find<Particles>("Flare")->Play();
    }

    int step = 0; // stacks so far
};
COMPONENT(Skill_281010);
