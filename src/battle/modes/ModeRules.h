#pragma once

#include "core/model/Model.h"

#include <array>

inline constexpr int expeditionBosses = 3;

/// Hit points that a dungeon's row writes as a few digits and a power of 1000. Three decimals count.
BigInteger GolemHp(float digits, int mark);
/// Those of each of a stage's bosses, after what the player's options take off.
BigInteger ExpeditionHp(const Model::r_expedition& stage);
/// Their figures, in the order in which they come.
std::array<int, expeditionBosses> ExpeditionFoes(const Model::r_expedition& stage);

/// What one duel pays, won or lost.
std::vector<Model::reward> DrawDuelRewards();
