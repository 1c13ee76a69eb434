#pragma once

#include "modes/fights/Rewards.h"

/// None for an id before the first stage or behind the last.
std::shared_ptr<Model::r_expedition> ExpeditionStage(int expedition_id);

/// What a clear pays, in one of the stage's three items.
BigInteger ClearReward(const Model::r_expedition& stage);
/// What so many beaten bosses earn of it.
BigInteger EarnedReward(const Model::r_expedition& stage, int beaten);
/// The three items, with nothing of any.
Rewards ExpeditionItems(const Model::r_expedition& stage);
/// The same after so many sweeps, each of which draws one of them.
Rewards DrawSweepRewards(const Model::r_expedition& stage, int runs);

/// The text of a key, with the stage's name in it.
std::string WithStageName(std::string_view key, const Model::r_expedition& stage);
std::string ClearRewardText(const Model::r_expedition& stage);
