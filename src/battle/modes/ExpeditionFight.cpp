/*
 * Drives an expedition by events: a join stores the stage record and resumes the fight, and Spawn
 * dresses the monster as the next boss of that record. expeditionKillCount links the steps, being
 * both the index of the next boss and the test for the end. Finish merely posts the end of the
 * battle; OnEvent answers that event with End, and a later EXPEDITION_END leaves the mode.
 */
#include "battle/modes/ExpeditionFight.h"

#include "battle/BattleSceneManager.h"
#include "battle/modes/ModeRules.h"
#include "shell/SceneManager.h"
#include "shell/services/SoundManager.h"

using enum State::PlAYER_TYPE;

COMPONENT(ExpeditionFight);

ExpeditionFight::ExpeditionFight()
    : BattleMode(Mode::Expedition) {}

void ExpeditionFight::OnCreate() {
    EventManager::Ins().AddListener(
        {EXPEDITION_JOIN, UNIT_DEAD, EXPEDITION_TIMEOVER, EXPEDITION_BATTLE_END, EXPEDITION_END},
        {this, &ExpeditionFight::OnEvent});
}

void ExpeditionFight::OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    switch (type) {
    case EXPEDITION_JOIN:
        r_expedition = parameters[0].Record<Model::r_expedition>();
        expeditionKillCount = 0;
        Join();
        return Battle().ResumeFight(1);
    case UNIT_DEAD:
        if (sender == Battle().unitCtr_Player.Get()) Finish();
        return;
    case EXPEDITION_TIMEOVER:
        return Finish();
    case EXPEDITION_BATTLE_END:
        SceneManager::Ins().BackKeyStateChange(true);
        return End();
    case EXPEDITION_END:
        SoundManager::Click();
        Leave();
        return Battle().ResumeFight(1);
    default:
        return;
    }
}

void ExpeditionFight::Spawn(UnitCtr& monster) {
    // With no kills this picks foe1, after one kill foe2. After the third kill the index 3 is out
    // of range and at() throws, so no boss may be spawned then.
    const int foe = ExpeditionFoes(*r_expedition).at(expeditionKillCount);
    monster.SetUnit(ExpeditionHp(*r_expedition), EXPEDITION_BOSS, foe, false);
}

void ExpeditionFight::OnKilled(const Model::battle_unit& unit) {
    // Counts before posting, so the first boss's fall is reported as 1.
    if (unit.playerType == EXPEDITION_BOSS) Post(EXPEDITION_KILL, this, {++expeditionKillCount});
}

bool ExpeditionFight::EndAfterLastOpponent() {
    if (expeditionKillCount < expeditionBosses) return false;
    Finish();
    return true;
}

void ExpeditionFight::Finish() {
    // The hero's death, the clock and the last kill all lead here; outside a running fight nothing
    // is posted.
    if (IsFighting()) Post(EXPEDITION_BATTLE_END, this, {expeditionKillCount});
}
