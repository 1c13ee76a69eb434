#pragma once

#include "battle/modes/BattleMode.h"
#include "core/model/Model.h"

/// The guild raid: the hero and two chosen units against the guild's boss. Whoever begins one hands the units
/// over with SetUnits and posts GUILDRAID_JOIN with the boss's row. GUILDRAID_BATTLE_END tells that the fight
/// is over, and GUILDRAID_END leads back to the stage.
class RaidFight : public BattleMode {
public:
    static RaidFight& Ins();

    // The units of the running raid, or of the last one.
    int Attack_unit_id = 0;
    int Deffender_unit_id = 0;
    bool attacker_unit_link = false;
    bool deffender_unit_link = false;
    void SetUnits(const Model::p_unit& attacker, const Model::p_unit& deffender);

    RaidFight();
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void RaidStageSetting(const Model::r_guild_raid_boss& boss);
    void RaidAppearEffect();
    Routine RaidStartPlay();
    void RaidStart();
    void ShiftFighters(float x);

    WeakRef<Object> goUnit;
};
