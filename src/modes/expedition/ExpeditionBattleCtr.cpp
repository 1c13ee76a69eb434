/*
 * Follows an expedition's fight through events. Joining stores the stage and draws the reward's
 * item, a kill recomputes the amount, and the end of the battle reports both to the server, whose
 * reply opens the result popup. The stage and the reward stay in members between these events, so
 * EXPEDITION_JOIN has to come before the kills and the battle's end.
 */
#include "modes/expedition/ExpeditionBattleCtr.h"

#include "battle/modes/ModeRules.h"
#include "core/state/Message.h"
#include "engine/Random.h"
#include "modes/expedition/ExpeditionRules.h"
#include "modes/shared/RewardRow.h"
#include "net/DataUpdateManager.h"

COMPONENT(ExpeditionBattleResultCtr);
COMPONENT(ExpeditionBattleCtr);

void ExpeditionBattleResultCtr::init(const Model::r_expedition& stage, int beaten,
                                     const Model::reward& reward) {
    Find<Label>("LabelTitle")->SetText(WithStageName("GOLEM_DUNGEON_RESULT_TITLE", stage));
    const WeakRef<BossSlots> bosses = Find<BossSlots>("Boss");
    bosses->Show(stage);
    bosses->SetBeaten(beaten, BossSlots::Afterwards);
    Find<RewardRow>("Reward")->Show({reward}, RewardRow::InFull);
    Open();
}

void ExpeditionBattleCtr::Init() {
    Bind(bosses, "Boss");
    Bind(labelRewardInfoAmount, "LabelRewardInfo");
    Bind(labelRewardAmount, "LabelReward");
    Bind(spriteReward, "Reward/Icon");
    Bind(expeditionBattleResultCtr, "Popup/ExpeditionResult");
    EventManager::Ins().AddListener({EXPEDITION_JOIN, EXPEDITION_KILL, EXPEDITION_BATTLE_END, EXPEDITION_END},
                                    {this, &ExpeditionBattleCtr::OnEvent});
}

void ExpeditionBattleCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case EXPEDITION_JOIN:
        r_expedition = parameters[0].Record<Model::r_expedition>();
        return JoinInfoUpdate();
    case EXPEDITION_KILL:
        return InfoUpdate(parameters[0].Int());
    case EXPEDITION_BATTLE_END:
        if (Showing()) Report(parameters[0].Int());
        return;
    case EXPEDITION_END:
        return UncoverTabs();
    default:
        return;
    }
}

void ExpeditionBattleCtr::JoinInfoUpdate() {
    reward = ExpeditionItems(*r_expedition)[Random(0, 2)];
    spriteReward->SetSprite(std::to_string(reward.item_id));
    labelRewardInfoAmount->SetText(ClearRewardText(*r_expedition));
    bosses->Show(*r_expedition);
    InfoUpdate(0);
    CoverTabs();
}

void ExpeditionBattleCtr::InfoUpdate(int beaten) {
    bosses->SetBeaten(beaten, BossSlots::InFight);
    // The amount is worked out anew from the number of beaten bosses and not added up, so a
    // repeated count changes nothing.
    reward.item_count = EarnedReward(*r_expedition, beaten);
    labelRewardAmount->SetText(Message::GetMessage("REWARD_GET_AMOUNT", {reward.item_count.Text()}));
}

void ExpeditionBattleCtr::Report(int beaten) {
    const auto reported = [this, beaten](int code) {
        // Only code 1 leads to the result popup. With any other code the player leaves without
        // one.
        if (code != 1) return LeaveWithoutResult(EXPEDITION_END);
        expeditionBattleResultCtr->init(*r_expedition, beaten, reward);
    };
    // The third argument is true only when all bosses are beaten, although a lost fight still
    // reports the reward for those that were.
    DataUpdateManager::Ins().ExpeditionResult(r_expedition->expedition_id, reward, beaten == expeditionBosses,
                                              {this, reported});
}
