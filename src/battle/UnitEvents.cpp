// The events to which fighters react. A fighter that isn't set up yet ignores them all.

#include "battle/HeroCtr.h"
#include "core/state/DataManager.h"
#include "shell/MainSceneState.h"

// Hooks one listener, OnEvent, to the whole set of events. Those for which React has no case end
// in its default branch, so a new reaction needs both an entry in these lists and a case there.
void UnitCtr::EventRegister() {
    const EventManager::OnBattleEvent listener{this, &UnitCtr::OnEvent};
    EventManager& events = EventManager::Ins();
    events.AddListener({UNIT_ATTACK, UNIT_ATTACK_SKILL, ORVAN_DPS_ABLE, ORVAN_DPS_ATTACK, ANIMARISE_READY,
                        ANIMARISE_USE, ANIMARISE_END, BOSS_KILL_CHANGE, NEXT_CONTINENT, NEXT_STAGE,
                        MAP_CHANGE},
                       listener);
    events.AddListener({ORVAN_LEVEL_UP, ORVAN_ENHANCE_UP, ORVAN_EVOLUTION, EQUIP_SKILL_CAL_COMPLETE_BUY,
                        UNIT_OPTION_CAL_COMPLETE, COSTUME_CAL_COMPLETE, ANCIENT_EQUIP_SET_CAL_COMPLETE,
                        EQUIP_REMODELING_CAL_COMPLETE, UNIT_OPTION_CAL_COMPLETE_LIST, TREASURE_CAL_COMPLETE,
                        GUILD_TREASURE_UPDATE, ORVAN_SKILL_CAL_COMPLETE, EQUIP_SKILL_CAL_COMPLETE,
                        ARTIFACT_CAL_COMPLETE, BUILD_NOW_COMPLETE_RESULT},
                       listener);
    events.AddListener({GOLEMDUNGEON_JOIN, GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END, ARENA_BATTLE_JOIN,
                        ARENA_BATTLE_END, EXPEDITION_JOIN, EXPEDITION_BATTLE_END, EXPEDITION_END},
                       listener);
    events.AddListener({GUILDRAID_JOIN, GUILDRAID_BOSS_LASTATTACK, UNIT_ATTACK_LAST, GUILDRAID_BATTLE_END,
                        GUILDRAID_BATTLE_END_MAP_CHANGE},
                       listener);
}

void UnitCtr::OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    // React dereferences battle_unit, for instance for maxhp, so this check has to come first.
    // React is virtual: ArenaUnitCtr replaces it and still gets this guard.
    if (battle_unit) React(type, sender, parameters);
}

void UnitCtr::React(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    switch (type) {
    case UNIT_ATTACK:
    case ORVAN_DPS_ATTACK:
        // IsOpponent has to come before the cast, since static_cast doesn't check that the sender
        // is a UnitCtr. The flag tells Damage whether ORVAN_DPS_ATTACK caused the hit.
        if (IsOpponent(sender)) Damage(static_cast<UnitCtr&>(*sender), type == ORVAN_DPS_ATTACK);
        break;
    case UNIT_ATTACK_SKILL:
        if (IsOpponent(sender))
            SkillDamage(static_cast<UnitCtr&>(*sender), parameters[0].Big(), parameters[1].Int());
        break;

    case BOSS_KILL_CHANGE:
        if (mainScene.mode != Mode::Stage) break;
        // A reset that is still waiting is dropped first. Two of these events within half a second
        // thus lead to one reset, half a second after the second event.
        cVectorInit.Stop();
        cVectorInit = Start(VectorInit(0.5f));
        break;
    case MAP_CHANGE:
    case ARENA_BATTLE_JOIN:
    case ARENA_BATTLE_END:
    case GOLEMDUNGEON_JOIN:
    case GOLEMDUNGEON_END:
    case EXPEDITION_JOIN:
    case EXPEDITION_END:
        // This overload resets at once, without the wait used above. In the guild raid it returns
        // without moving anyone.
        VectorInit();
        break;
    case GOLEMDUNGEON_BATTLE_END:
        DungeonEnd();
        break;
    case EXPEDITION_BATTLE_END:
        skelAni->Play("Idle", true);
        break;

    case GUILDRAID_JOIN:
        JoinRaid();
        break;
    case GUILDRAID_BOSS_LASTATTACK:
        // This event may come twice: a skill under way can still fell the hero when the time is over.
        if (!isLastAttack) cLastAttack = Start(LastAttack());
        break;
    case UNIT_ATTACK_LAST:
        if (sender == this) break;
        // The cast rests on UNIT_ATTACK_LAST being posted by a HeroCtr. The amount is a share of
        // this fighter's own maxhp, one two-hundredth: a maxhp of 10000 gives 50.
        cLastAttack = Start(
            LastAttackEffect(static_cast<HeroCtr*>(sender), battle_unit->maxhp / 200, Model::FULL_BLOW));
        break;
    case GUILDRAID_BATTLE_END:
        EndRaidBattle();
        break;
    case GUILDRAID_BATTLE_END_MAP_CHANGE:
        LeaveRaid();
        break;

    case UNIT_OPTION_CAL_COMPLETE:
    case COSTUME_CAL_COMPLETE:
    case ANCIENT_EQUIP_SET_CAL_COMPLETE:
    case EQUIP_REMODELING_CAL_COMPLETE:
        Post(ORVAN_INFO_UPDATE2, this, {battle_unit});
        break;
    default:
        break;
    }
}
