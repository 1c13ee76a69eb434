#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"

// What the player's units add to the player's stats.

/// What a unit adds to the stats as long as the player owns it.
Model::List<Model::p_option> GetOption(const Model::r_unit& r_unit, const Model::p_unit& p_unit);
/// What a unit adds to the stats while it is in the battle.
Model::List<Model::p_option> JoinOption(const Model::r_unit& r_unit, const Model::p_unit& p_unit);

/// Computes DataManager's p_unit_option_list again, from the player's present units.
void UnitOptionCal();
