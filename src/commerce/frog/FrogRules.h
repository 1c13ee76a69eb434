#pragma once

#include "core/model/Model.h"

#include <vector>

// What the frog gives, and to whom.

/// The row of the draw's table for a roll from 1 to 1000. None where its chances don't reach that far.
std::shared_ptr<Model::r_frog_shop> FrogPrizeOf(int roll);
/// One reward for each draw that brings something.
Model::List<Model::reward_item> RollFrogDraws(int count);

bool IsOwnTier(const Model::r_frog_shop_rank& tier, const Model::p_mission_my_rank& own);
/// The places that have a prize of their own; the others share bands of percent.
inline bool IsMedalPlace(int place) { return place >= 1 && place <= 3; }
