#pragma once

#include "core/model/Model.h"

/// What a fight pays or can pay, with one entry for each item.
using Model::Rewards;
