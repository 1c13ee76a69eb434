#include "battle/modes/BattleMode.h"

#include "battle/BattleSceneManager.h"
#include "shell/SceneManager.h"

BattleSceneManager& BattleMode::Battle() const { return BattleSceneManager::Ins(); }

void BattleMode::Killed(const Model::battle_unit& unit) { Battle().GetReward(unit); }

void BattleMode::Post(EVENT_TYPE type, const Parameters& parameters) {
    EventManager::Ins().PostNotification(type, this, parameters);
}

void BattleMode::Join() {
    phase_ = Fighting;
    flag_ = true;
    SceneManager::Ins().BackKeyStateChange(false);
    Battle().mode = this;
    Battle().StopFight();
}

void BattleMode::End() {
    phase_ = Ended;
    flag_ = false;
    Battle().StopFight();
}

void BattleMode::Leave() {
    phase_ = Left;
    flag_ = false;
    Battle().ResumeFight(1);
}
