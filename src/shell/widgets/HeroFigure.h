#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/motion/SkeletonData.h"

/// The costume that the player wears; none without one.
std::shared_ptr<Model::r_costume> WornCostume();

/// Anybody's hero. Where there is no figure of this costume, in the first costume of this gender.
SkeletonData CostumeFigure(int costume_id, int gender);
/// The player's, in the costume worn.
SkeletonData HeroFigure();
