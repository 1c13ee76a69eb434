#pragma once

#include "battle/modes/BattleMode.h"
#include "core/model/Model.h"

/// The guild raid: the hero and two chosen units against the guild's boss. Whoever begins one hands the units
/// over with SetUnits and posts GUILDRAID_JOIN with the boss's row. The stage's bar (StageInfoCtr) closes its
/// curtain, and these events follow. A boss that falls before the last blow skips GUILDRAID_BOSS_LASTATTACK.
///
///     GUILDRAID_BATTLE_MAP_CHANGE               The curtain has closed: the boss takes the monster's place.
///     GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE      The curtain has opened: both sides enter.
///     GUILDRAID_APPEAR_EFFECT_END               The fight has begun.
///     GUILDRAID_BOSS_LASTATTACK                 The hero has fallen or the time is over: a last blow.
///     GUILDRAID_BATTLE_END                      The fight is over: its result is sent, and then shown.
///     GUILDRAID_END                             The player has closed the result: the curtain closes.
///     GUILDRAID_BATTLE_END_MAP_CHANGE           It has closed: the stage and the raid's lobby come back.
///     GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE  It has opened: the stage's fight goes on.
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
