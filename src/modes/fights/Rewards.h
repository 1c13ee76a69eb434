#pragma once

#include "core/model/Model.h"

/// What a fight pays or can pay, one entry an item.
using Rewards = std::vector<Model::reward>;
