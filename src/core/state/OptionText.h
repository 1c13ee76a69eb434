#pragma once

#include "core/model/ReferenceGrowth.h"
#include "engine/BigInteger.h"

#include <string>

/// The row of a stat. Throws when the reference data hasn't got it.
const Model::r_option& OptionRow(State::OPTION option);

/// Values from this one on are shown in the short form of Num::MarkNum.
inline constexpr int abbreviatedFrom = 10'000;

/// The text of a value in millionths: with the decimals that it has, or from 10,000 on with a letter.
std::string OptionNumber(const BigInteger& value);
/// `number` with the stat's unit. From 10,000 on, the short form of `whole`, the value without its decimals,
/// replaces it.
std::string WithUnit(const Model::r_option& option, const BigInteger& whole, const std::string& number);
/// What follows a value of the stat: "%", the word for seconds, or nothing.
std::string OptionSuffix(const Model::r_option& option);
inline std::string OptionSuffix(State::OPTION option) { return OptionSuffix(OptionRow(option)); }
