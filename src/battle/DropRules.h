#pragma once

#include "core/model/Model.h"

/// What a kill of the battle drops, if anything. The first roll, from 1 to 1,000, decides whether, the other
/// one, from 1 to 10,000, what.
std::shared_ptr<Model::r_offline_reward> RollDrop(int luck, int which);
