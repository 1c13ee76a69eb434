#pragma once

#include "core/model/Model.h"

/// What the battle would have given while the player was away.
struct OfflineReward {
    static constexpr int LongestSeconds = 8 * 60 * 60;

    int kills = 0;
    BigInteger gold;
    BigInteger elixir;
    Model::List<Model::reward_item> items;

    /// `questGold` is what the gold quests give in a second.
    static OfflineReward Calculate(int seconds, const BigInteger& questGold);
};
