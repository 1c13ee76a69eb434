#pragma once

#include "core/model/Model.h"

// How long an exploration takes and what it brings. `timeType` is one of the three durations, from 0.

inline constexpr int exploreTimeTypes = 3;
inline constexpr int exploreSlotLevel = 150; // named by a locked slot; only the server could insist on it

/// Values of p_explore::explore_type. The first two are also the classes of the units that they take.
enum ExploreType { AttackExplore = 1, DefenceExplore, HybridExplore };
std::string ExploreTitle(int exploreType);

bool IsExploreBuffOn();
/// Shortened by the player's stat and by the buff.
int ExploreSeconds(int timeType);
/// The duration that takes so many minutes unshortened; `otherwise` when none does.
int ExploreTimeType(int minutes, int otherwise);
std::string ExploreName(int timeType);

struct ExploreYield {
    BigInteger memoryStones;
    int frogCoins = 0;
};
ExploreYield ExploreBaseReward(int rare_type, int level, int timeType);

/// Item 0: none.
struct ExploreBonus {
    int item = 0;
    int amount = 0;
};
/// `chance` is drawn from 1 to 10,000, `kind` from 1 to 100.
ExploreBonus ExploreBonusFor(int timeType, int chance, int kind);
ExploreBonus DrawExploreBonus(int timeType);

/// The free units that suit a slot, the best first, but for those that slots hold already.
Model::List<Model::r_unit> ExploreCandidates(int exploreType, const std::vector<int>& held);
