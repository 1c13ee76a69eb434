#pragma once

#include "core/model/PlayerGrowth.h"
#include "engine/BigInteger.h"

/// A hero's attack or hit points at a level. It starts at the base and gains `growth` of that with each
/// level, more at every tenth; after each ten the steps grow by `tenGrowth`. The server uses it for the
/// player's own hero, the arena for its duelists.
BigInteger StatAtLevel(int base, float growth, float tenGrowth, int level);

/// A hero's level plus the levels that options add. The hero's attack and hit points are those of this level.
int LevelWithOptions(const Model::p_orvan& orvan, const Model::List<Model::p_option>& options);
/// The level of the player's own hero, plus the levels that options add.
int LevelWithOptions();
