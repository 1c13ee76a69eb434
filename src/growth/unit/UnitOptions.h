#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"

// What the player's units add to the player's stats.

/// By being owned.
Model::List<Model::p_option> GetOption(const Model::r_unit& r_unit, const Model::p_unit& p_unit);
/// While it fights along.
Model::List<Model::p_option> JoinOption(const Model::r_unit& r_unit, const Model::p_unit& p_unit);

/// Fills DataManager's p_unit_option_list anew, by all units as they are now.
void UnitOptionCal();
