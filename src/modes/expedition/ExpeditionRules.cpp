/*
 * Finds expedition stages and works out what they pay, for a whole clear, a part of it or a number
 * of sweeps.
 */
#include "modes/expedition/ExpeditionRules.h"

#include "battle/OptionRules.h"
#include "battle/modes/ModeRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Random.h"

std::shared_ptr<Model::r_expedition> ExpeditionStage(int expedition_id) {
    return FindFirst(Data().r_expedition_list, &Model::r_expedition::expedition_id, expedition_id);
}

BigInteger ClearReward(const Model::r_expedition& stage) {
    return Raised(stage.get_reward_1_count, State::OPTION::EXPEDITION_MATERIAL_GET_UP);
}

BigInteger EarnedReward(const Model::r_expedition& stage, int beaten) {
    const BigInteger all = ClearReward(stage);
    // The division drops its remainder before the multiplication: of 100, one boss earns 33 and
    // two earn 66. All three get the full 100 through the separate case, where the formula would
    // give 99.
    return beaten == expeditionBosses ? all : all / expeditionBosses * beaten;
}

Rewards ExpeditionItems(const Model::r_expedition& stage) {
    return {{stage.get_reward_1}, {stage.get_reward_2}, {stage.get_reward_3}};
}

Rewards PickSweepRewards(const Model::r_expedition& stage, int runs) {
    Rewards rewards = ExpeditionItems(stage);
    const BigInteger each = ClearReward(stage);
    // Each run adds the whole amount to a single item. Four runs at 50 may give 100, 0 and 100,
    // but the sum is 200 however they fall.
    for (int run = 0; run < runs; ++run) rewards[Random(0, 2)].item_count += each;
    return rewards;
}

std::string WithStageName(std::string_view key, const Model::r_expedition& stage) {
    return Message::GetMessage(key, {Message::GetMessage(stage.expedition_name_tk)});
}

std::string ClearRewardText(const Model::r_expedition& stage) {
    return Message::GetMessage("EXPEDITION_REWARD_EXPLAIN", {ClearReward(stage).Text()});
}
