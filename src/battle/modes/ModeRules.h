#pragma once

#include "core/model/Model.h"

#include <array>

inline constexpr int expeditionBosses = 3;

/// The hit points of each boss of a stage, reduced by the player's options.
BigInteger ExpeditionHp(const Model::r_expedition& stage);
/// The figures of a stage's bosses, in the order in which they come.
std::array<int, expeditionBosses> ExpeditionFoes(const Model::r_expedition& stage);

/// What one duel pays, won or lost.
std::vector<Model::reward> RollDuelRewards();
