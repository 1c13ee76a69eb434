#pragma once

#include "core/model/Model.h"
#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"

/// The costumes of the player's character, in the table's order.
Model::List<Model::r_costume> CharacterCostumes();
/// The costume that a figure has for this gender, or none.
std::shared_ptr<Model::r_costume> CostumeOf(int origin_id, int gender);

/// What a costume adds to its stat at a level, in millionths.
BigInteger CostumeValue(const Model::r_costume& costume, int level);
/// Fills DataManager's p_costume_option_list and p_costume_profile_option_list anew.
void CostumeOptionCal();
/// Adds what a costume brings at this level to the two lists that CostumeOptionCal fills.
void AddCostumeOptions(const Model::r_costume& costume, int level);
