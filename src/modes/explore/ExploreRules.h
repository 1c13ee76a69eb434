#pragma once

#include "core/model/Model.h"

// How long an exploration takes and what it brings. `timeType` is one of the three durations, from 0.

inline constexpr int exploreTimeTypes = 3;
/// The player level that a locked slot shows. The client doesn't check it.
inline constexpr int exploreSlotLevel = 150;

/// Values of p_explore::explore_type. The first two are also the class of the units that can be sent.
enum ExploreType { AttackExplore = 1, DefenceExplore, HybridExplore };
std::string ExploreTitle(int exploreType);

bool IsExploreBuffOn();
/// The seconds of an exploration, shortened by the player's stat and by the buff.
int ExploreSeconds(int timeType);
/// The `timeType` that lasts this many minutes before anything shortens it; `otherwise` if there is none.
int ExploreTimeType(int minutes, int otherwise);
std::string ExploreName(int timeType);

struct ExploreReward {
    BigInteger memoryStones;
    int frogCoins = 0;
};
ExploreReward ExploreBaseReward(int rare_type, int level, int timeType);

/// The extra reward of an exploration; item 0 means none.
struct ExploreBonus {
    int item = 0;
    int amount = 0;
};
/// The bonus for two random numbers: `chance` from 1 to 10,000, `kind` from 1 to 100.
ExploreBonus ExploreBonusFor(int timeType, int chance, int kind);
ExploreBonus PickExploreBonus(int timeType);

/// The player's free units that suit a slot, the best first, without `unitsInSlots`.
Model::List<Model::r_unit> ExploreCandidates(int exploreType, const std::vector<int>& unitsInSlots);
