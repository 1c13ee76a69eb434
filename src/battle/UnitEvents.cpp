// What fighters hear of. One that isn't set up yet lets it all pass.

#include "battle/UnitCtr.h"
#include "core/state/DataManager.h"
#include "shell/MainSceneState.h"

void UnitCtr::EventRegister() {
    EventManager& events = EventManager::Ins();
    events.AddListener(
        {UNIT_ATTACK, UNIT_ATTACK_SKILL, ORVAN_DPS_ABLE, ORVAN_DPS_ATTACK, ANIMARISE_READY, ANIMARISE_END},
        {this, &UnitCtr::OnFightEvent});
    events.AddListener({BOSS_KILL_CHANGE, NEXT_CONTINENT, NEXT_STAGE, MAP_CHANGE, ARENA_BATTLE_END},
                       {this, &UnitCtr::OnStageEvent});
    events.AddListener({ORVAN_LEVEL_UP, ORVAN_ENHANCE_UP, ORVAN_EVOLUTION, EQUIP_SKILL_CAL_COMPLETE_BUY,
                        UNIT_OPTION_CAL_COMPLETE, COSTUME_CAL_COMPLETE, ANCIENT_EQUIP_SET_CAL_COMPLETE,
                        EQUIP_REMODELING_CAL_COMPLETE, UNIT_OPTION_CAL_COMPLETE_LIST, TREASURE_CAL_COMPLETE,
                        GUILD_TREASURE_UPDATE, ORVAN_SKILL_CAL_COMPLETE, EQUIP_SKILL_CAL_COMPLETE,
                        ARTIFACT_CAL_COMPLETE, BUILD_NOW_COMPLETE_RESULT},
                       {this, &UnitCtr::OnGrowthEvent});
    events.AddListener({GOLEMDUNGEON_JOIN, GOLEMDUNGEON_END, GOLEMDUNGEON_BATTLE_END, ARENA_BATTLE_JOIN,
                        EXPEDITION_JOIN, EXPEDITION_END, EXPEDITION_BATTLE_END},
                       {this, &UnitCtr::OnModeEvent});
    events.AddListener({GUILDRAID_JOIN, GUILDRAID_BOSS_LASTATTACK, UNIT_ATTACK_LAST, GUILDRAID_BATTLE_END,
                        GUILDRAID_BATTLE_END_MAP_CHANGE},
                       {this, &UnitCtr::OnRaidEvent});
}

void UnitCtr::OnFightEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    if (!battle_unit) return;
    switch (type) {
    case UNIT_ATTACK:
        if (IsOpponent(sender)) Damage(static_cast<UnitCtr&>(*sender), false);
        break;
    case UNIT_ATTACK_SKILL:
        if (IsOpponent(sender))
            SkillDamage(static_cast<UnitCtr&>(*sender), parameters[0].Big(), parameters[1].Int());
        break;
    case ORVAN_DPS_ABLE:
        isORVAN_DPS = true;
        break;
    case ORVAN_DPS_ATTACK:
        if (IsMonster()) {
            Damage(dynamic_cast<UnitCtr&>(*sender), true);
            break;
        }
        isORVAN_DPS = false;
        OrvanDps();
        break;
    case ANIMARISE_READY:
        isAnimaRiseReady = !isAnimaRise;
        break;
    case ANIMARISE_END:
        EndAnimaRise();
        break;
    default:
        break;
    }
}

void UnitCtr::OnStageEvent(EVENT_TYPE type, Component*, const Parameters&) {
    if (!battle_unit) return;
    switch (type) {
    case BOSS_KILL_CHANGE:
        if (!mainScene.IsBattleMode()) Start(VectorInit(0.5f));
        break;
    case NEXT_CONTINENT:
    case NEXT_STAGE:
        if (IsHero()) NextStageEffect();
        break;
    case MAP_CHANGE:
    case ARENA_BATTLE_END:
        VectorInit();
        break;
    default:
        break;
    }
}

void UnitCtr::OnGrowthEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    if (!battle_unit) return;
    switch (type) {
    case ORVAN_LEVEL_UP: // the reply has brought the new strength
        if (!IsHero()) break;
        DataManager::Ins().AllOption();
        BasicStatCal();
        FillHp();
        Post(ORVAN_INFO_UPDATE_LEVELUP, {battle_unit});
        break;
    case ORVAN_ENHANCE_UP:
    case ORVAN_EVOLUTION:
    case EQUIP_SKILL_CAL_COMPLETE_BUY:
        if (IsHero()) StatCal(false, true);
        break;
    case UNIT_OPTION_CAL_COMPLETE:
    case COSTUME_CAL_COMPLETE:
    case ANCIENT_EQUIP_SET_CAL_COMPLETE:
    case EQUIP_REMODELING_CAL_COMPLETE:
        if (IsHero()) StatCal(true, true);
        Post(ORVAN_INFO_UPDATE2, {battle_unit});
        break;
    case UNIT_OPTION_CAL_COMPLETE_LIST:
        if (IsHero()) UnitStatCal(parameters[0].List<State::OPTION>());
        break;
    case TREASURE_CAL_COMPLETE:
    case GUILD_TREASURE_UPDATE:
    case ORVAN_SKILL_CAL_COMPLETE:
    case EQUIP_SKILL_CAL_COMPLETE:
    case ARTIFACT_CAL_COMPLETE:
    case BUILD_NOW_COMPLETE_RESULT:
        if (IsHero()) StatCal(State::OPTION(parameters[0].Int()), true);
        break;
    default:
        break;
    }
}

void UnitCtr::OnModeEvent(EVENT_TYPE type, Component*, const Parameters&) {
    if (!battle_unit) return;
    switch (type) {
    case GOLEMDUNGEON_JOIN:
    case GOLEMDUNGEON_END:
    case EXPEDITION_JOIN:
    case EXPEDITION_END:
        VectorInit();
        if (IsHero()) StatCal(false, true);
        break;
    case GOLEMDUNGEON_BATTLE_END:
        DungeonEnd();
        break;
    case ARENA_BATTLE_JOIN:
        BreakOffAnimaRise();
        VectorInit();
        break;
    case EXPEDITION_BATTLE_END:
        skelAni->Play("Idle", true);
        break;
    default:
        break;
    }
}
