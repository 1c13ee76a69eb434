#pragma once

#include "core/model/ReferenceGrowth.h"

#include <string>

/// The row of a stat. Throws when the reference data hasn't got it.
const Model::r_option& OptionRow(State::OPTION option);

/// What follows a value of the stat: "%", the word for seconds, or nothing.
std::string OptionSuffix(const Model::r_option& option);
inline std::string OptionSuffix(State::OPTION option) { return OptionSuffix(OptionRow(option)); }
