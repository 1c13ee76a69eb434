#include "battle/OptionRules.h"

#include "core/state/Num.h"
#include "core/state/OptionSums.h"

using Common::OptionValueSum;

BigInteger Raised(const BigInteger& value, State::OPTION option) {
    return Raised(value, OptionValueSum(option));
}

BigInteger Raised(const BigInteger& value, const BigInteger& optionValue) {
    return Num::MultiplyRound(value, Num::Percent(optionValue));
}

float PercentOf(State::OPTION option) { return Num::OptionValueConversionFloat(OptionValueSum(option)); }

int PointsOf(State::OPTION option) { return Num::OptionValueConversionInt(OptionValueSum(option)); }
