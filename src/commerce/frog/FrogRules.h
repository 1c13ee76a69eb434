#pragma once

#include "core/model/Model.h"

#include <vector>

// The frog's prizes, for draws and for ranks in its weekly ranking.

/// The prize of a draw for a roll from 1 to 1000. None if the chances in the table add up to less.
std::shared_ptr<Model::r_frog_shop> FrogPrizeOf(int roll);
/// One reward for each draw that brings something.
Model::List<Model::reward_item> RollFrogDraws(int count);

bool IsOwnTier(const Model::r_frog_shop_rank& tier, const Model::p_mission_my_rank& own);
/// Whether a rank has its own prize. Lower ranks share prizes by percentage.
inline bool IsMedalRank(int rank) { return rank >= 1 && rank <= 3; }
