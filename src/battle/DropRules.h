#pragma once

#include "core/model/Model.h"

/// What a kill in battle drops, or none. The first roll, from 1 to 1,000, decides whether something drops,
/// the second one, from 1 to 10,000, what it is.
std::shared_ptr<Model::r_offline_reward> RollDrop(int luck, int which);
