#pragma once

#include "engine/motion/Skeleton.h"

// What the screens of several modes draw alike.

/// Makes the figure a partner or a monster. It plays nothing yet.
void DressAsUnit(Skeleton& figure, int unit_id, float scale, bool isLinked = false);
