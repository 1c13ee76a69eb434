#pragma once

#include "engine/Object.h"

/// Lets sparks rise from `grown`, the part of a row that has gained a level. `effect` is the row's own
/// variable for them: none at first, and used again each time.
void PlayLevelUpEffect(Component& row, WeakRef<Object>& effect, const Object& grown, float scale = 1);
