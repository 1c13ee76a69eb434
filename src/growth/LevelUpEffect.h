#pragma once

#include "engine/Object.h"

/// Lets sparks rise where something in a row has grown. The effect is made at the first time and kept by the
/// row.
void PlayLevelUpEffect(Component& row, Ref<Object>& effect, const Object& grown, float scale = 1);
