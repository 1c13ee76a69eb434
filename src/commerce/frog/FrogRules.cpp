#include "commerce/frog/FrogRules.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"

std::shared_ptr<Model::r_frog_shop> FrogPrizeOf(int roll) {
    float sum = 0;
    for (const auto& row : Data().r_frog_shop_list) {
        sum += row->probability;
        if (sum >= float(roll) / 10) return row;
    }
    return nullptr;
}

Model::List<Model::reward_item> RollFrogDraws(int count) {
    Model::List<Model::reward_item> rewards;
    for (int draw = 0; draw < count; ++draw) {
        const auto prize = FrogPrizeOf(Random(1, 1000));
        if (!prize) continue;
        const int amount = Random(prize->item_amount_min, prize->item_amount_max);
        const BigInteger value = prize->item_id == Item::Gold ? CalcGoldShopItem(amount) : amount;
        rewards.push_back(std::make_shared<Model::reward_item>(prize->item_id, value));
    }
    return rewards;
}

bool IsOwnTier(const Model::r_frog_shop_rank& tier, const Model::p_mission_my_rank& own) {
    const int rank = own.my_ranking_count, players = own.total_ranking_count;
    if (IsMedalRank(tier.rank)) return tier.rank == rank;
    // In whole numbers: a float puts rank 30 of 100 beyond 30 percent.
    return rank > 3 && tier.min_value * players < rank * 100 && rank * 100 <= tier.max_value * players;
}
