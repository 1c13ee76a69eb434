#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// A player in the frog's weekly ranking.
class WeeklyRankingItemCtr : public Component {
public:
    void Init(const Model::p_account_frogshop& player);
    /// The player's own row.
    void Init(const Model::p_mission_my_rank& own);
};

/// The prize of one of the first three ranks, or of a range of percentages.
class WeeklyRankingRewardCtr : public Component {
public:
    void Init(const Model::r_frog_shop_rank& tier, const Model::p_mission_my_rank& own);
};
