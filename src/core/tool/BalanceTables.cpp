#include "core/tool/BalanceTables.h"

#include "core/state/Num.h"

#include <cmath>

namespace BalanceTables {

std::vector<levelcost> OrvanCosts(int firstCost, float growth, int levels) {
    std::vector<levelcost> rows;
    BigInteger cost = firstCost;
    for (int level = 1; level <= levels; ++level) {
        rows.push_back({level, cost.Text()});
        cost = Num::MultiplyRound(cost, growth);
    }
    return rows;
}

std::vector<orvanstat> OrvanStats() {
    constexpr int levels = 20'000;
    BigInteger total = Num::OptionValueConversionBigInt_Multiply(4000);
    BigInteger step = Num::OptionValueConversionBigInt_Multiply(400);
    std::vector<orvanstat> rows;
    for (int level = 1; level <= levels; ++level) {
        const bool isTenth = level % 10 == 0;
        if (level > 10 && level % 10 == 1) step = Num::MultiplyRound(step, 1.125f);
        if (level > 1) total += isTenth ? Num::MultiplyRound(step, level / 10 + 1.0925f) : step;
        rows.push_back({level, "", Num::OptionValueConversionBigInt(total).Text()});
    }
    return rows;
}

std::vector<cost_data> QuestCosts(const Model::r_quest& quest) {
    // The third decimal of a cost is rounded, that of a reward cut.
    BigInteger cost = Num::TimesThousand(std::lrint(quest.quest_cost * 1000), quest.quest_cost_num) / 1000;
    BigInteger reward = Num::FromDigits(quest.quest_reward, quest.quest_reward_num);
    std::vector<cost_data> rows;
    for (int level = 0; level <= 1000; ++level) {
        if (level > 0) cost = Num::MultiplyRound(cost, 1.014f);
        if (level > 1) reward = Num::MultiplyRound(reward, 1.0100042f);
        rows.push_back({quest.quest_id, level, cost.Text(), reward.Text()});
    }
    return rows;
}

std::vector<cost_data> TreasureCosts(const Model::r_treasure& treasure) {
    BigInteger cost = treasure.cost;
    std::vector<cost_data> rows;
    for (int level = 1; level <= treasure.max_level; ++level) {
        rows.push_back({treasure.treasure_id, level, cost.Text(), ""});
        cost = Num::MultiplyRound(cost, treasure.cost_glowth);
    }
    return rows;
}

} // namespace BalanceTables
