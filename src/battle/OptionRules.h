#pragma once

#include "core/state/State.h"
#include "engine/BigInteger.h"

// The three ways in which the battle reads all that the player has of an option.

/// A value raised by the option's percent.
BigInteger Raise(const BigInteger& value, State::OPTION option);
/// The same by a sum of options, in millionths.
BigInteger Raise(const BigInteger& value, const BigInteger& optionValue);
/// With three decimals: chances, and shares of a time.
float PercentOf(State::OPTION option);
/// Whole ones: monsters, boxes, seconds.
int PointsOf(State::OPTION option);
