#pragma once

#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"
#include "engine/art/SkeletonData.h"

/// The costume that the player wears; none without one.
std::shared_ptr<Model::r_costume> WornCostume();

/// The figure of any player's hero in this costume. If there is no such figure, the hero wears the first
/// costume for this gender.
SkeletonData CostumeFigure(int costume_id, int gender);
/// The figure of another player's hero, from a list of many players' costumes. It wears the first of that
/// player's costumes that is made for this gender, or else the last one.
SkeletonData CostumeFigure(const Model::List<Model::p_costume>& costumes, int player_uid, int gender);
/// The figure of the player's own hero, in the costume worn.
SkeletonData HeroFigure();
