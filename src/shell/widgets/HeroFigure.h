#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/motion/SkeletonData.h"

/// The costume that the player wears; none without one.
std::shared_ptr<Model::r_costume> WornCostume();

/// The hero in that costume and the player's gender. Where there is no such figure, in the first costume.
SkeletonData HeroFigure();
