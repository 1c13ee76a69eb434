#pragma once

#include "core/model/Model.h"
#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"

/// Those of the player's character, in the table's order.
Model::List<Model::r_costume> CharacterCostumes();
/// A design's costume for this character, or none.
std::shared_ptr<Model::r_costume> CostumeOf(int origin_id, int gender);

/// What a costume adds to its stat at a level, in millionths.
BigInteger CostumeValue(const Model::r_costume& costume, int level);
/// Fills DataManager's p_costume_option_list and p_costume_profile_option_list anew.
void CostumeOptionCal();
/// Adds to them what one costume brings.
void AddCostumeOptions(const Model::r_costume& costume, int level);
