#pragma once

#include "core/model/Model.h"

#include <array>

inline constexpr int expeditionBosses = 3;

/// `digits` times 1000 to the power of `mark`, as a dungeon's row gives hit points. Three decimals of
/// `digits` count.
BigInteger GolemHp(float digits, int mark);
/// The hit points of each boss of a stage, reduced by the player's options.
BigInteger ExpeditionHp(const Model::r_expedition& stage);
/// The figures of a stage's bosses, in the order in which they come.
std::array<int, expeditionBosses> ExpeditionFoes(const Model::r_expedition& stage);

/// What one duel pays, won or lost.
std::vector<Model::reward> RollDuelRewards();
