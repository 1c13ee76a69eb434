#pragma once

#include "engine/BigInteger.h"

#include <string>
#include <vector>

/// Arithmetic and texts of the game's large numbers.
///
/// Values of stat options are fixed-point numbers: big integers that count millionths. Fractional quantities
/// can also be held as groups of three decimal digits, from the thousandths up: 1,234,567.5 is {500, 567,
/// 234, 1}.
namespace Num {

/// An option value that means a percentage: 50 % is 50,000,000. A type of its own, because a growth by a
/// factor and a growth by a percentage share their names.
struct Percent {
    explicit Percent(const BigInteger& optionValue)
        : raise(optionValue / 100 + 1'000'000) {}
    BigInteger raise; // 1 + the percentage, in millionths
};

/// Four significant digits and a suffix for the power of 1000: "9999", "12.34a" (thousands), "1.000b"
/// (millions). After "z" comes "aa". "0" below 1.
std::string MarkNum(const BigInteger& value);
/// The text of a number in groups. Removes empty groups at its top. `_fMark` asks for decimals below 1000.
std::string MarkNum(std::vector<int>& groups, bool _fMark);
/// A number in groups.
std::vector<int> Rearrangement(float value);

// From a number to an option value, and back to a number without its fraction.
BigInteger OptionValueConversionBigInt_Multiply(float value);
BigInteger OptionValueConversionBigInt_Multiply(int value);
BigInteger OptionValueConversionBigInt_Multiply(const BigInteger& value);
BigInteger OptionValueConversionBigInt(const BigInteger& optionValue);
int OptionValueConversionInt(const BigInteger& optionValue);
/// An option value as a number with three decimals; 0 from 10,000 on.
float OptionValueConversionFloat(const BigInteger& optionValue);

/// The value times a factor, and one more where that changes nothing: costs rise at every level.
BigInteger MultiplyRound(const BigInteger& value, float factor);
inline BigInteger Multiply(const BigInteger& value, float factor) { return MultiplyRound(value, factor); }
BigInteger MultiplyFloor(const BigInteger& value, float factor);
/// The value raised by a percentage.
BigInteger MultiplyRound(const BigInteger& value, const Percent& percent);
inline BigInteger MultiplyFloor(const BigInteger& value, const Percent& percent) {
    return MultiplyRound(value, percent);
}

/// Undoes a raise by the percentage: 1,250 with 25 % is 1,000.
BigInteger ReduceValue(const BigInteger& value, const Percent& percent);
inline BigInteger ReduceValue(int value, const Percent& percent) {
    return ReduceValue(BigInteger(value), percent);
}
/// Subtracts the percentage: 1,250 with 25 % is 937.5. The result is 0 from 100 % on.
float ReduceValue(float value, const Percent& percent);

// A factor is a float and a percentage a Percent; nothing else converts to either by chance.
template <class T> BigInteger MultiplyRound(const BigInteger& value, T) = delete;
template <class T> BigInteger MultiplyFloor(const BigInteger& value, T) = delete;
template <class T> BigInteger Multiply(const BigInteger& value, T) = delete;
template <class T> void ReduceValue(T value, const Percent& percent) = delete;

inline BigInteger Division(const BigInteger& value, int divisor) { return value / divisor; }
/// Divides the first 999 of a value by the divisor once, the next 999,000 twice, and so on.
BigInteger DivideInBands(const BigInteger& value, const BigInteger& divisor);

/// The value times 1000 to this power.
BigInteger TimesThousand(BigInteger value, int power);
/// A large number as tables write it: `digits` times 1000 to the power of `mark`. 1.5 and 2 are 1,500,000.
/// Three decimals count, cut in single precision: 1.004 counts as 1.003. `Server::Scaled` rounds six instead.
BigInteger FromDigits(float digits, int mark);

/// How many percent of the whole a part is. Multiplied before it is divided: 1 of 3 reads 33.33333, not
/// 33.33334.
inline float PercentOf(int part, int whole) { return float(part) * 100 / float(whole); }
/// How full a bar is that holds this part of the whole: from 0 to 1 in equal steps, rounded down.
float FillOf(const BigInteger& part, const BigInteger& whole, int steps = 100);
/// A number with at most seven significant digits and no zeros at the end: "33.33333", "2.5", "30".
std::string Text(float value);
/// A number with this many decimals, rounded half away from zero from its seven digits.
std::string Fixed(float value, int decimals);
/// Puts "," between the groups of a number's text: "1,234,567.5".
std::string Grouped(std::string number);
/// A whole number from 0 on, with a zero before a single digit: "07".
std::string TwoDigits(int number);

// Arithmetic on groups. Never called by the game, but agreed on with others.
std::vector<int> SumNum(const std::vector<int>& a, const std::vector<int>& b);
std::vector<int> MinusNum(const std::vector<int>& a, const std::vector<int>& b);     // empty below 0
std::vector<int> MultiNum(const std::vector<int>& groups, float factor, bool round); // to whole units
std::vector<int> MultiNum(const std::vector<int>& a, const std::vector<int>& b);
bool CompareNum(const std::vector<int>& a, const std::vector<int>& b); // whether a is at least b
float divisionNumRate(const std::vector<int>& a, const std::vector<int>& b);
std::vector<int> divisionNum(const std::vector<int>& a, const std::vector<int>& b);
std::vector<int> UnMarkString(const std::string& text); // "12,345" is {345, 12}
std::string MakeMarkString(const std::vector<int>& groups);
float MakeFloat(const std::vector<int>& groups); // 100 for more than four groups

} // namespace Num
