#pragma once

#include "engine/motion/Skeleton.h"

/// Gives a figure the looks of a partner or a monster. It doesn't move yet.
void DressAsUnit(Skeleton& figure, int unit_id, float scale, bool isLinked = false);
