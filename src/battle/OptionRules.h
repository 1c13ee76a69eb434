#pragma once

#include "core/state/State.h"
#include "engine/BigInteger.h"

// The three ways in which the battle reads the sum of an option over all that the player has.

/// A value raised by the option's sum, a percentage.
BigInteger Raised(const BigInteger& value, State::OPTION option);
/// A value raised by a percentage that is given as an option value: 50 % is 50,000,000.
BigInteger Raised(const BigInteger& value, const BigInteger& optionValue);
/// The option's sum in percent, with three decimals: for chances, and shares of a time.
float PercentOf(State::OPTION option);
/// The option's sum in whole points: a number of monsters, boxes or seconds.
int PointsOf(State::OPTION option);
