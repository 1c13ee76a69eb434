/*
 * Runs the golem dungeon by three events. The join stores the level and the boss chance and starts
 * the fight, the battle's end stops it but keeps the mode, and the final event returns to the
 * stage. In between, Spawn picks each opponent and OnKilled counts it.
 */
#include "battle/modes/DungeonFight.h"

#include "battle/BattleSceneManager.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/Random.h"
#include "shell/SceneManager.h"
#include "shell/services/SoundManager.h"

using enum State::PlAYER_TYPE;

COMPONENT(DungeonFight);

DungeonFight::DungeonFight()
    : BattleMode(Mode::Dungeon) {}

void DungeonFight::OnCreate() {
    EventManager::Ins().AddListener({GOLEMDUNGEON_JOIN, GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END},
                                    {this, &DungeonFight::OnEvent});
}

void DungeonFight::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case GOLEMDUNGEON_JOIN:
        // Has to be stored before the fight resumes, since Spawn dereferences it.
        r_dungeon = parameters[0].Record<Model::r_dungeon>();
        bossAppear = parameters[2].Float();
        Join();
        return Battle().ResumeFight(1);
    case GOLEMDUNGEON_BATTLE_END:
        SceneManager::Ins().BackKeyStateChange(true);
        return End();
    case GOLEMDUNGEON_END:
        SoundManager::Click();
        Leave();
        return Battle().ResumeFight(1);
    default:
        return;
    }
}

void DungeonFight::Spawn(UnitCtr& monster) {
    const Model::r_dungeon& level = *r_dungeon;
    // With bossAppear at 30, the rolls 1 to 30 bring the boss; at 0 none does.
    if (bossAppear >= float(Random(1, 100)))
        monster.SetUnit(Num::FromDigits(level.foeboss_hp, level.foeboss_hp_mark), BOSS, level.foeboss1, true);
    else
        monster.SetUnit(Num::FromDigits(level.foe_hp, level.foe_hp_mark), MONSTER, level.foe1, true);
}

// Replaces the base version, so a kill here doesn't call GetReward. Boss and ordinary golem post
// different events but each adds one to the mission count.
void DungeonFight::OnKilled(const Model::battle_unit& unit) {
    Post(unit.playerType == MONSTER ? GOLEM_KILL : CRISTALGOLEM_KILL, this);
    Data().mission_count.CountGolemKill(1);
}
