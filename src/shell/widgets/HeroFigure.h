#pragma once

#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"
#include "engine/motion/SkeletonData.h"

/// The costume that the player wears; none without one.
std::shared_ptr<Model::r_costume> WornCostume();

/// Anybody's hero. Where there is no figure of this costume, in the first costume of this gender.
SkeletonData CostumeFigure(int costume_id, int gender);
/// Another player's, from a list of many players' costumes: in the first of its own that is cut for this
/// gender, or else in the last.
SkeletonData CostumeFigure(const Model::List<Model::p_costume>& costumes, int player_uid, int gender);
/// The player's, in the costume worn.
SkeletonData HeroFigure();
