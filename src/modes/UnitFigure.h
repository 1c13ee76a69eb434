#pragma once

#include "engine/motion/Skeleton.h"

/// Makes a skeleton show a partner or a monster, without an animation yet.
void SetUnitFigure(Skeleton& figure, int unit_id, float scale, bool isLinked = false);
