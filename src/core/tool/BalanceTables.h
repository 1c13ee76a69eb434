#pragma once

#include "core/model/ReferenceGrowth.h"

/// Growth tables of the game's balance, made with the arithmetic that the game itself uses.
namespace BalanceTables {

struct levelcost {
    COLUMNS(levelcost,
        (int, level)
        (std::string, cost))
};

struct orvanstat {
    COLUMNS(orvanstat,
        (int, level)
        (std::string, attack) // the server fills it
        (std::string, hp))
};

struct cost_data {
    COLUMNS(cost_data,
        (int, id)
        (int, level)
        (std::string, cost)
        (std::string, reward))
};

/// What each level of the hero costs.
std::vector<levelcost> OrvanCosts(int firstCost, float growth, int levels);
/// The hero's hit points at each level.
std::vector<orvanstat> OrvanStats();
/// Costs and rewards of a gold quest at each level.
std::vector<cost_data> QuestCosts(const Model::r_quest& quest);
/// The costs of a jewel at each level.
std::vector<cost_data> TreasureCosts(const Model::r_treasure& treasure);

} // namespace BalanceTables
