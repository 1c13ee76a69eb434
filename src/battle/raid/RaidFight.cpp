#include "battle/raid/RaidFight.h"

#include "battle/BattleSceneManager.h"
#include "battle/raid/RaidBossStartCtr.h"
#include "core/state/DataManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"

COMPONENT(RaidFight);

// How far all fighters are moved aside: otherwise the edge of the screen would cut the boss off.
static constexpr float roomForTheBoss = -160;

RaidFight& RaidFight::Ins() { return *BattleSceneManager::Ins().object().Get<RaidFight>(); }

RaidFight::RaidFight()
    : BattleMode(Mode::GuildRaid) {}

void RaidFight::SetUnits(const Model::p_unit& attacker, const Model::p_unit& deffender) {
    Attack_unit_id = attacker.unit_id;
    attacker_unit_link = attacker.link == 1;
    Deffender_unit_id = deffender.unit_id;
    deffender_unit_link = deffender.link == 1;
}

/// Listens from here on, not from OnStart as the arena does. Otherwise the fighters would get the events of
/// the raid's begin and end before the mode has changed, and never fight again.
void RaidFight::OnCreate() {
    Bind(goUnit, "Unit");
    EventManager::Ins().AddListener(
        {GUILDRAID_JOIN, GUILDRAID_BATTLE_MAP_CHANGE, GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE,
         GUILDRAID_BATTLE_END, GUILDRAID_BATTLE_END_MAP_CHANGE, GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE},
        {this, &RaidFight::OnEvent});
}

void RaidFight::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case GUILDRAID_JOIN:
        Join();
        return Battle().ShowStageEffects(false);
    case GUILDRAID_BATTLE_MAP_CHANGE:
        return RaidStageSetting(*parameters[0].Record<Model::r_guild_raid_boss>());
    case GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE:
        return RaidAppearEffect();
    case GUILDRAID_BATTLE_END:
        return Battle().StopFight(); // not End: it goes on being a raid until the map changes back
    case GUILDRAID_BATTLE_END_MAP_CHANGE:
        ShiftFighters(0);
        return Leave();
    case GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE:
        SceneManager::Ins().BackKeyStateChange(true);
        Battle().SetJoinUnits();
        Battle().ShowStageEffects(true);
        return Battle().ResumeFight(1);
    default:
        return;
    }
}

void RaidFight::ShiftFighters(float x) { goUnit->SetPosition({x, goUnit->Position().y}); }

void RaidFight::RaidStageSetting(const Model::r_guild_raid_boss& boss) {
    ShiftFighters(roomForTheBoss);
    Battle().unitCtr_Monster->SetGuildRaidBoss(boss);
    Battle().SetPartner(0, *Data().p_unit_list.Find(Deffender_unit_id));
    Battle().SetPartner(1, *Data().p_unit_list.Find(Attack_unit_id));
}

void RaidFight::RaidAppearEffect() {
    Battle().unitCtr_Player->GuildRaidAppearEffect();
    Start(RaidStartPlay());
}

Routine RaidFight::RaidStartPlay() {
    co_await Ui().raidStartCtr->object().Get<RaidBossStartCtr>()->DungeonBossAppear();
    RaidStart();
    Post(GUILDRAID_APPEAR_EFFECT_END, this);
}

void RaidFight::RaidStart() {
    HeroCtr& hero = *Battle().unitCtr_Player;
    UnitCtr& boss = *Battle().unitCtr_Monster;
    const float seconds = Battle().WalkTime();
    Battle().OpenFight();
    hero.GuildRaidStart(seconds, RunSpeed(seconds));
    boss.GuildRaidBossCoolTimeCheck();
    hero.BuffCheck();
    boss.BuffCheck();
}
