/*
 * Pins down the number helpers by tables of inputs and exact results: short texts with letter
 * marks, growth by factors and percentages, conversion of option values, bar fills and decimal
 * texts. Numbers come as BigInteger, as float, or as lists of three-digit groups with the lowest
 * group first. Many cases sit right at a border, since cutting off and rounding differ by one
 * there.
 */
#include "core/state/Num.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

BigInteger Big(const char* digits) { return BigInteger::FromText(digits); }
BigInteger PowerOfTen(int zeros) { return BigInteger::FromText("1" + std::string(size_t(zeros), '0')); }

} // namespace

TEST(Num, MarksBigNumbers) {
    // Marks start at 10,000 and show four digits, with the rest cut off: 12,345 is 12.34a. Each
    // three zeros advance the letters by one, counted a to z, then aa: 78 zeros are step 26, z; 81
    // are step 27, aa; 2106 are step 702, zz.
    const std::pair<BigInteger, const char*> cases[] = {
        {-5, "0"},
        {0, "0"},
        {9999, "9999"},
        {10'000, "10.00a"},
        {12'345, "12.34a"},
        {100'000, "100.0a"},
        {999'999, "999.9a"},
        {1'000'000, "1.000b"},
        {1'234'567, "1.234b"},
        {PowerOfTen(24) * 1005, "1.005i"},
        {PowerOfTen(78), "1.000z"},
        {PowerOfTen(81), "1.000aa"},
        {PowerOfTen(156), "1.000az"},
        {PowerOfTen(159), "1.000ba"},
        {PowerOfTen(2106), "1.000zz"},
        {PowerOfTen(2109), "1.000aaa"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(Num::MarkNum(value), text) << value;
}

TEST(Num, MarksGroups) {
    // The first group holds thousandths and the second the units, so {567, 12} is 12.567 and is
    // cut to 12.56. Leaving out decimals concerns only numbers without a letter: {0, 234, 12}
    // stays 12.23a either way.
    struct {
        std::vector<int> groups;
        const char *withDecimals, *without;
    } cases[] = {
        {{}, "0", "0"},
        {{0, 0}, "0", "0"},
        {{5}, "0.005", "0"},
        {{500, 0}, "0.500", "0"},
        {{0, 1}, "1", "1"},
        {{500, 1}, "1.50", "1"},
        {{5, 1}, "1.005", "1"},
        {{501, 1}, "1.501", "1"},
        {{500, 12}, "12.5", "12"},
        {{567, 12}, "12.56", "12"},
        {{501, 12}, "12.50", "12"},
        {{56, 12}, "12.05", "12"},
        {{5, 12}, "12.00", "12"},
        {{567, 123}, "123.5", "123"},
        {{50, 123}, "123.0", "123"},
        {{0, 234, 1}, "1234", "1234"},
        {{0, 34, 1}, "1034", "1034"},
        {{0, 234, 12}, "12.23a", "12.23a"},
        {{0, 0, 12}, "12a", "12a"},
        {{0, 0, 500, 1}, "1.50b", "1.50b"},
        {{0, 999, 999, 999, 2}, "2.999c", "2.999c"},
    };
    // The cases are bound by plain reference because MarkNum changes the list it is given; the
    // second call therefore gets the list as the first one left it.
    for (auto& [groups, withDecimals, without] : cases) {
        EXPECT_EQ(Num::MarkNum(groups, true), withDecimals);
        EXPECT_EQ(Num::MarkNum(groups, false), without);
    }
    std::vector<int> zero{0, 0};
    Num::MarkNum(zero, true);
    // Zero groups at the high end are removed from the caller's list, which leaves nothing of a
    // zero.
    EXPECT_TRUE(zero.empty());
}

TEST(Num, GrowsByAFactor) {
    // Both functions cut off fractions, but where the result equals the value MultiplyRound adds
    // one: 10 * 1.01 = 10.1 is cut to 10 and becomes 11, and 0 becomes 1. 500 * 1.048 = 524 has
    // already grown and stays.
    const struct {
        BigInteger value;
        float factor;
        int rounded, floored;
    } cases[] = {{500, 1.048f, 524, 524},
                 {10, 1.01f, 11, 10},
                 {0, 1.5f, 1, 0},
                 {77, 1.0f, 78, 77},
                 {-3, 0.5f, -1, -1},
                 // 0.5 and 1.5 millionths go to the even neighbours 0 and 2.
                 {1'000'000, 0.0000005f, 0, 0},
                 {1'000'000, 0.0000015f, 2, 2},
                 // Adding a half to 9,000,001 gives 9,000,002 in single precision.
                 {1'000'000, 9.000001f, 9'000'002, 9'000'002}};
    for (const auto& [value, factor, rounded, floored] : cases) {
        EXPECT_EQ(Num::MultiplyRound(value, factor), rounded) << value << " * " << factor;
        EXPECT_EQ(Num::MultiplyFloor(value, factor), floored) << value << " * " << factor;
    }
    // The expected value is built from the same float, because 1e26f is not exactly ten to the
    // 26th and a plain 3e20 would not match.
    EXPECT_EQ(Num::MultiplyFloor(3, 1e20f), 3 * BigInteger::Truncate(1e26f) / 1'000'000);
}

TEST(Num, RaisesAndReducesByAPercentage) {
    // Percentages are in millionths, so this is 25%.
    Num::Percent quarter(25'000'000);
    EXPECT_EQ(Num::MultiplyRound(1000, quarter), 1250);
    EXPECT_EQ(Num::MultiplyFloor(1000, quarter), 1250);
    EXPECT_EQ(Num::ReduceValue(BigInteger(1250), quarter), 1000);
    EXPECT_EQ(Num::ReduceValue(1250, quarter), 1000);
    // The whole-number forms divide, 1250 / 1.25 = 1000, while the float form takes the share off,
    // 1250 * 0.75 = 937.5. Above 100% it stops at 0, as the next case shows.
    EXPECT_EQ(Num::ReduceValue(1250.0f, quarter), 937.5f);
    EXPECT_EQ(Num::ReduceValue(60.0f, Num::Percent(BigInteger(400'000'000))), 0);
}

TEST(Num, ConvertsOptionValues) {
    EXPECT_EQ(Num::OptionValueConversionBigInt_Multiply(0.15f), 150'000);
    // The float is taken at seven significant digits, 12.34568, before it is scaled by a million.
    EXPECT_EQ(Num::OptionValueConversionBigInt_Multiply(12.345678f), 12'345'680);
    EXPECT_EQ(Num::OptionValueConversionBigInt_Multiply(12.345665f), 12'345'670); // a half goes up
    EXPECT_EQ(Num::OptionValueConversionBigInt_Multiply(0.0f), 0);
    EXPECT_EQ(Num::OptionValueConversionBigInt_Multiply(-0.5f), -500'000);
    EXPECT_EQ(Num::OptionValueConversionBigInt(-1'999'999), -1);
    // Three thousand million whole units exceed the range of int.
    EXPECT_THROW(Num::OptionValueConversionInt(Big("3000000000000000")), std::overflow_error);
    EXPECT_EQ(Num::OptionValueConversionFloat(1'234'567), 1.234f);
    // Decimals are cut to thousandths. This is the last value below 10,000; at 10,000 itself the
    // result is 0.
    EXPECT_EQ(Num::OptionValueConversionFloat(9'999'999'999), 9999.999f);
    EXPECT_EQ(Num::OptionValueConversionFloat(10'000'000'000), 0.0f);
}

TEST(Num, ReadsTheDigitsOfTables) {
    EXPECT_EQ(Num::TimesThousand(-7, 3), -7'000'000'000);
    // The second argument counts steps of a thousand: 2.5 * 1000 * 1000. What remains behind the
    // point is cut off, so 0.0019 with one step gives 1, not 2.
    EXPECT_EQ(Num::FromDigits(2.5f, 2), 2'500'000);
    EXPECT_EQ(Num::FromDigits(0.0019f, 1), 1);
    EXPECT_EQ(Num::FromDigits(999.9f, 0), 999);
}

TEST(Num, FillsBarsInSteps) {
    EXPECT_EQ(Num::FillOf(-5, 300), 0);
    EXPECT_EQ(Num::FillOf(2, 300), 0);
    // 299 / 300 is 0.9967 and is cut to the step below, so the bar does not look full too early.
    // The third argument sets the number of steps, a hundred if left out.
    EXPECT_EQ(Num::FillOf(299, 300), 0.99f);
    EXPECT_EQ(Num::FillOf(299, 300, 10'000), 0.9966f);
    EXPECT_EQ(Num::FillOf(PowerOfTen(30), 300), 1);
}

TEST(Num, WritesNumberTexts) {
    EXPECT_EQ(Num::Text(Num::PercentOf(1, 3)), "33.33333");
    EXPECT_EQ(Num::Text(2.5f), "2.5");
    EXPECT_EQ(Num::Text(30), "30");
    EXPECT_EQ(Num::Text(0), "0");
    EXPECT_EQ(Num::Text(-0.05f), "-0.05");
    EXPECT_EQ(Num::Text(0.99999999f), "1");
    // Text keeps seven significant digits and fills up with zeros; it never switches to an
    // exponent in these cases, not even for 1.5e-9.
    EXPECT_EQ(Num::Text(16'777'216), "16777220");
    EXPECT_EQ(Num::Text(999.9999f), "999.9999");
    EXPECT_EQ(Num::Text(1'234'566.5f), "1234567");
    EXPECT_EQ(Num::Text(1.5e-9f), "0.0000000015");
    EXPECT_THROW(Num::Text(NAN), std::invalid_argument);
    EXPECT_EQ(Num::Fixed(0, 8), "0.00000000");
    EXPECT_EQ(Num::Fixed(12.345f, 2), "12.35");
    EXPECT_EQ(Num::Fixed(0.125f, 2), "0.13");
    EXPECT_EQ(Num::Fixed(-0.004f, 2), "0.00");
    EXPECT_EQ(Num::Fixed(0.5f, 0), "1");
    // The float nearest to 99.95 is about 99.949997, yet the result is 100.0: rounding goes by the
    // short decimal digits, not by the exact binary value.
    EXPECT_EQ(Num::Fixed(99.95f, 1), "100.0");
    EXPECT_EQ(Num::Grouped("-1234567.5"), "-1,234,567.5");
    EXPECT_EQ(Num::Grouped("123"), "123");
}

TEST(Num, CalculatesWithGroups) {
    std::vector<int> a{500, 567, 234, 1}, b{700, 0}; // 1,234,567.5 and 0.7
    EXPECT_EQ(Num::Rearrangement(1034.5f), (std::vector<int>{500, 34, 1}));
    EXPECT_EQ(Num::SumNum(a, b), (std::vector<int>{200, 568, 234, 1}));
    EXPECT_EQ(Num::MinusNum(a, b), (std::vector<int>{800, 566, 234, 1}));
    // A difference below zero has no groups to show it, so it comes back empty.
    EXPECT_TRUE(Num::MinusNum(b, a).empty());
    EXPECT_EQ(Num::MultiNum(b, 2.5f, false), (std::vector<int>{750, 1}));
    // The flag rounds to whole units: 0.7 * 2.5 = 1.75 becomes 2.
    EXPECT_EQ(Num::MultiNum(b, 2.5f, true), (std::vector<int>{0, 2}));
    EXPECT_EQ(Num::MultiNum(b, b), (std::vector<int>{490, 0}));
    EXPECT_EQ(Num::divisionNum(a, b), (std::vector<int>{857, 667, 763, 1}));
    EXPECT_EQ(Num::divisionNumRate(b, {400, 1}), 0.5f);
    EXPECT_TRUE(Num::CompareNum(a, b) && Num::CompareNum(a, a) && !Num::CompareNum(b, a));
    EXPECT_EQ(Num::MakeMarkString(Num::UnMarkString("1,234,567")), "1,234,567");
}
