#pragma once

#include "modes/shared/FightRewards.h"

/// The stage with this id; none for an id before the first stage or after the last.
std::shared_ptr<Model::r_expedition> ExpeditionStage(int expedition_id);

/// The amount that a cleared stage pays, in one of its three items.
BigInteger ClearReward(const Model::r_expedition& stage);
/// The part of `ClearReward` that this many beaten bosses earn.
BigInteger EarnedReward(const Model::r_expedition& stage, int beaten);
/// The stage's three items with an amount of 0 each.
Rewards ExpeditionItems(const Model::r_expedition& stage);
/// What this many sweeps give of the stage's three items. Each sweep pays one of them, drawn at random.
Rewards PickSweepRewards(const Model::r_expedition& stage, int runs);

/// The text of a key, with the stage's name in it.
std::string WithStageName(std::string_view key, const Model::r_expedition& stage);
std::string ClearRewardText(const Model::r_expedition& stage);
