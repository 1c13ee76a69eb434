/*
 * Pins down two value types at their limits: BigInteger, which has to go beyond a machine word
 * without a visible seam, and DateTime with TimeSpan. Parse gives an empty result for malformed
 * text, while impossible calculations and conversions throw. The large numbers expected here
 * assume a long of 64 bits.
 */
#include "engine/BigInteger.h"
#include "engine/DateTime.h"

#include <climits>
#include <gtest/gtest.h>

TEST(BigInteger, ReadsAndWritesDecimalText) {
    const char* long_ = "-123456789012345678901234567890";
    EXPECT_EQ(BigInteger::FromText(long_).Text(), long_);
    EXPECT_EQ(BigInteger::FromText("+0007"), 7);
    EXPECT_EQ(BigInteger().Text(), "0");
    for (const char* text : {"", "-", "1.5", "1e5", " 1", "1 ", "--1", "+-1", "12a"}) {
        EXPECT_FALSE(BigInteger::Parse(text)) << text;
    }
}

TEST(BigInteger, CrossesTheSizeOfAMachineWord) {
    const BigInteger most = LONG_MAX, least = LONG_MIN;
    EXPECT_EQ((most + 1).Text(), "9223372036854775808");
    EXPECT_EQ((least - 1).Text(), "-9223372036854775809");
    EXPECT_EQ((most * -2).Text(), "-18446744073709551614");
    // The machine's own division overflows for LONG_MIN / -1, and so does the remainder below, so
    // both need a path of their own.
    EXPECT_EQ((least / -1).Text(), "9223372036854775808");
    EXPECT_EQ((-least).Text(), "9223372036854775808");
    EXPECT_EQ(least % -1, 0);
    EXPECT_EQ(most + 1 - 1, most);
    // The product needs about 126 bits before the division brings it back into one word; Scaled(a,
    // b) multiplies and divides in the same order.
    EXPECT_EQ(most * most / most, most);
    EXPECT_EQ(most.Scaled(most, most), most);
    EXPECT_EQ((most + 1).Scaled(3, 3), most + 1);
    EXPECT_EQ(most.Scaled(3, 1), most * 3);
    EXPECT_TRUE(least - 1 < least && most < most + 1 && least - 1 < 0 && most + 1 > 0);

    BigInteger copy = most + 1, moved = std::move(copy);
    // A moved-from number can be assigned again, and changing one copy of a large number must not
    // change the other.
    copy = moved;
    moved = 5;
    EXPECT_EQ(copy, most + 1);
}

TEST(BigInteger, DividesTowardZero) {
    // Built-in integers set the standard: -7 / 3 is -2 with remainder -1, and -7 / -3 is 2 with
    // remainder -1. Both the plain and the BigInteger divisor are tried.
    for (int divisor : {3, -3}) {
        EXPECT_EQ(BigInteger(-7) / divisor, -7 / divisor);
        EXPECT_EQ(BigInteger(-7) / BigInteger(divisor), -7 / divisor);
        EXPECT_EQ(BigInteger(-7) % BigInteger(divisor), -7 % divisor);
    }
    EXPECT_THROW(BigInteger(1) / 0, std::domain_error);
    EXPECT_THROW(BigInteger(1) / BigInteger(), std::domain_error);
    EXPECT_THROW(BigInteger(1) % BigInteger(), std::domain_error);
}

TEST(BigInteger, ConvertsOnlyWhatFits) {
    EXPECT_EQ(int(BigInteger(INT_MIN)), INT_MIN);
    // The 1 is added to the BigInteger, so the sum itself does not overflow.
    EXPECT_THROW((void)int(BigInteger(INT_MAX) + 1), std::overflow_error);
    EXPECT_EQ(long(BigInteger(LONG_MAX)), LONG_MAX);
    EXPECT_THROW((void)long(BigInteger(LONG_MAX) + 1), std::overflow_error);
    EXPECT_EQ(double(BigInteger(1) * 1024), 1024.0);
    // A 1 with 400 zeros exceeds the largest double, about 1.8e308, and must not turn into
    // infinity.
    EXPECT_THROW((void)double(BigInteger::FromText("1" + std::string(400, '0'))), std::overflow_error);
}

TEST(DateTime, ReadsTheFormsOfTheServerAndTheChat) {
    DateTime noon(2021, 3, 1, 12, 30, 5);
    EXPECT_EQ(DateTime::Parse("2021-03-01 12:30:05"), noon);
    // A tick is 100 nanoseconds, so .25 seconds are 2,500,000 ticks.
    EXPECT_EQ(DateTime::Parse("2021-03-01T12:30:05.25"), noon + TimeSpan{2'500'000});
    EXPECT_EQ(DateTime::Parse("03/01/2021 12:30:05"), noon);
    EXPECT_EQ(DateTime::Parse("2021-03-01"), noon.Date());
    EXPECT_EQ(DateTime::Parse("0001-01-01 00:00:00"), DateTime());
    // Among these are 29 February in a year that is no leap year, an hour without minutes, a point
    // without digits, and a zone letter.
    for (const char* text :
         {"", "2021", "2021-02-29", "2021-13-01", "0000-01-01", "2021-03-01 24:00:00", "2021-03-01 12",
          "2021-03-01 12:30:05.", "2021-03-01 12:30:05Z", "2021-03-01x"}) {
        EXPECT_FALSE(DateTime::Parse(text)) << text;
    }
}

TEST(DateTime, WritesByPattern) {
    DateTime time = DateTime(2021, 3, 1, 9, 7, 5) + TimeSpan{120'000};
    // 120,000 ticks are 12 milliseconds, written with three digits.
    EXPECT_EQ(time.Text(), "2021-03-01 09:07:05.012");
    EXPECT_EQ(time.Text("MM/dd/yyyy HH:mm:ss"), "03/01/2021 09:07:05");
    EXPECT_EQ(time.Text("yy-MM-dd"), "21-03-01");
    EXPECT_EQ(time.Text("[yyyy-M-d H:m:s]"), "[2021-3-1 9:7:5]");
    EXPECT_EQ(DateTime().Text("yyyy/MM/dd"), "0001/01/01");
}

TEST(DateTime, Calculates) {
    DateTime time(2024, 2, 28, 23, 59, 50);
    // Ten seconds lead to 29 February, as 2024 is a leap year, and one more day to 1 March.
    EXPECT_EQ(time.AddSeconds(10).AddDays(1), DateTime(2024, 3, 1));
    EXPECT_EQ(time.AddMinutes(-1439).AddHours(-1), DateTime(2024, 2, 27, 23, 0, 50));
    EXPECT_EQ(time.DayOfWeek(), 3); // a Wednesday
    EXPECT_EQ(DateTime().DayOfWeek(), 1);
    EXPECT_EQ(DateTime::Since1970(86400.5), DateTime(1970, 1, 2) + TimeSpan{5'000'000});
    TimeSpan left = DateTime(2024, 3, 1, 2, 0, 5) - DateTime(2024, 2, 29);
    // TotalHours covers the whole span, 26 hours and 5 seconds, whereas Hours is what remains
    // after whole days, 2.
    EXPECT_EQ(left.TotalHours(), 26 + 5 / 3600.0);
    EXPECT_EQ((std::array{left.Days(), left.Hours(), left.Minutes(), left.Seconds()}),
              (std::array{1, 2, 0, 5}));
    EXPECT_THROW(DateTime(9999, 12, 31).AddDays(1), std::out_of_range);
    EXPECT_THROW(DateTime().AddSeconds(-1), std::out_of_range);
    EXPECT_THROW(DateTime().AddDays(LONG_MAX / 86400), std::out_of_range);
    // A day has 86400 = 675 * 2^7 seconds, so 2^57 days are 675 * 2^64 seconds. An unchecked
    // product would wrap to zero and leave the date unchanged.
    EXPECT_THROW(DateTime().AddDays(1L << 57), std::out_of_range); // its seconds don't fit into 64 bits
}
