#pragma once

#include "core/model/PlayerGrowth.h"
#include "engine/BigInteger.h"

/// A hero's attack or hit points at a level. It starts at the base and gains `growth` of that with each
/// level, more at every tenth; after each ten the steps grow by `tenGrowth`. The server reckons the player's
/// own hero by it, the arena its duelists.
BigInteger StatAtLevel(int base, float growth, float tenGrowth, int level);

/// A hero's level with those that options add. The server is asked for the strength at it.
int LevelWithOptions(const Model::p_orvan& orvan, const Model::List<Model::p_option>& options);
/// That of the player's own.
int LevelWithOptions();
