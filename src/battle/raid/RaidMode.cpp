#include "battle/raid/RaidMode.h"

#include "battle/BattleSceneManager.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"

COMPONENT(RaidMode);

RaidMode& RaidMode::Ins() { return *BattleSceneManager::Ins().object().Get<RaidMode>(); }

RaidMode::RaidMode()
    : BattleMode(mainScene.isGuildRaid) {}

void RaidMode::SetUnits(const Model::p_unit& attacker, const Model::p_unit& deffender) {
    Attack_unit_id = attacker.unit_id;
    attacker_unit_link = attacker.link == 1;
    Deffender_unit_id = deffender.unit_id;
    deffender_unit_link = deffender.link == 1;
}

void RaidMode::OnStart() {
    EventManager::Ins().AddListener({GUILDRAID_JOIN, GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE},
                                    {this, &RaidMode::OnEvent});
}

void RaidMode::OnEvent(EVENT_TYPE type, Component*, const Parameters&) {
    switch (type) {
    case GUILDRAID_JOIN:
        return Join();
    case GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE:
        SceneManager::Ins().BackKeyStateChange(true);
        Battle().SetJoinUnits();
        return Leave();
    default:
        return;
    }
}
