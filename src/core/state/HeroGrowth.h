#pragma once

#include "engine/BigInteger.h"

/// A hero's attack or hit points at a level. It starts at the base and gains `growth` of that with each
/// level, more at every tenth; after each ten the steps grow by `tenGrowth`. The server reckons the player's
/// own hero by it, the arena its duelists.
BigInteger StatAtLevel(int base, float growth, float tenGrowth, int level);
