#pragma once

#include "core/model/ReferenceGrowth.h"
#include "engine/BigInteger.h"

#include <string>

/// The row of a stat. Throws when the reference data hasn't got it.
const Model::r_option& OptionRow(State::OPTION option);

/// The text of a value in millionths: with the decimals that it has, or from 10,000 on with a letter.
std::string OptionNumber(const BigInteger& value);
/// What follows a value of the stat: "%", the word for seconds, or nothing.
std::string OptionSuffix(const Model::r_option& option);
inline std::string OptionSuffix(State::OPTION option) { return OptionSuffix(OptionRow(option)); }
