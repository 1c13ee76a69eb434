#pragma once

#include "core/model/ReferenceGrowth.h"

#include <string>

/// Throws for a number that names no jewel.
std::shared_ptr<Model::r_treasure> JewelRow(int treasure_id);

/// What a jewel adds to its stat at a level, in millionths.
BigInteger JewelValue(const Model::r_treasure& jewel, int level);
/// What a jewel that adds `value` now will add `levels` levels later, in millionths.
BigInteger JewelValueAfter(const Model::r_treasure& jewel, const BigInteger& value, int levels);

/// Fills DataManager's p_treasure_option_list anew, by all jewels as they are now.
void JewelOptionCal();

/// A value such as "7.000%".
std::string JewelValueText(const Model::r_option& option, const BigInteger& value);
/// What `levels` levels add, such as "+20%(10)" for ten.
std::string JewelGainText(const Model::r_option& option, const BigInteger& gain, int levels);
