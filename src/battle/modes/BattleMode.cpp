/*
 * Hands the battle from the stage to a side mode and back.
 */
#include "battle/modes/BattleMode.h"

#include "battle/BattleSceneManager.h"
#include "shell/SceneManager.h"

BattleSceneManager& BattleMode::Battle() const { return BattleSceneManager::Ins(); }

void BattleMode::OnKilled(const Model::battle_unit& unit) { Battle().GetReward(unit); }

void BattleMode::Join() {
    mainScene.SetMode(mode_);
    SceneManager::Ins().BackKeyStateChange(false);
    Battle().mode = this;
    Battle().StopFight();
}

void BattleMode::End() {
    // Ending doesn't leave the mode: it stays set, marked as over, until Leave switches to the
    // stage.
    mainScene.isModeOver = true;
    Battle().StopFight();
}

void BattleMode::Leave() {
    mainScene.SetMode(Mode::Stage);
    Battle().mode = {};
}
