#pragma once

#include "engine/motion/Skeleton.h"

// What the screens of several modes draw alike.

/// Fills each <ItemBalance> below the object with what the player has of the item that it pictures.
void ShowBalances(const Object& balances);

/// Makes the figure a partner or a monster. It plays nothing yet.
void DressAsUnit(Skeleton& figure, int unit_id, float scale, bool isLinked = false);
