/*
 * Checks the arithmetic of prices and rewards without a scene or a server. Set fixes the first
 * value, the growth and the discounts, and the queries that follow work from these: Total adds up
 * levels, PayableLevels turns a balance back into levels, and At gives a single value.
 */
#include "growth/Prices.h"

#include <gtest/gtest.h>

// One per cent is 1,000,000 units.
static const Num::Percent none(0), tenPercent(10'000'000);

struct PricesTest : testing::Test {
    LevelPrices prices;
    std::vector<int> Totals(int count) {
        std::vector<int> totals;
        for (int levels = 1; levels <= count; ++levels) totals.push_back(int(prices.Total(levels)));
        return totals;
    }
};

TEST_F(PricesTest, EachLevelCostsMoreAndIsDiscountedByItself) {
    prices.Set(1000, 1.1f, none);
    EXPECT_EQ(Totals(3), (std::vector{1000, 2100, 3310}));
    prices.Set(1000, 1.1f, tenPercent);
    // The prices 1000, 1100 and 1210 are each divided by 1.1 and rounded down, giving 909, 1000
    // and 1100. A second discount divides these again.
    EXPECT_EQ(Totals(3), (std::vector{909, 1909, 3009}));
    prices.Set(1000, 1.1f, tenPercent, tenPercent);
    EXPECT_EQ(Totals(3), (std::vector{826, 1735, 2735}));
    prices.Set(100, 1, none);
    EXPECT_EQ(Totals(3), (std::vector{100, 201, 303})) << "a price rises by 1 at least";
    // A tenth of 1, 2 or 3 rounds down to 0, so the sum is raised to 1 and not each price.
    prices.Set(1, 1, Num::Percent(900'000'000));
    EXPECT_EQ(Totals(3), (std::vector{1, 1, 1})) << "nothing is free";
}

TEST_F(PricesTest, ABalancePaysForAsManyLevelsAsItCovers) {
    EXPECT_EQ(prices.PayableLevels(1'000'000, 10), 0) << "before a price is known";
    prices.Set(100, 1, none); // 100, 201, 303, 406...
    const struct {
        int balance, most, levels;
    } cases[] = {{99, 10, 0}, {100, 10, 1}, {302, 10, 2}, {303, 10, 3}, {303, 2, 2},
                 {303, 0, 0}, {303, -5, 0}, {-1, 10, 0},  {100, 10, 1}};
    for (const auto& [balance, most, levels] : cases)
        EXPECT_EQ(prices.PayableLevels(balance, most), levels) << balance << " for " << most;

    // The limit and the balance meet here: one gold less loses a level, while a level more is not
    // sold.
    EXPECT_EQ(prices.PayableLevels(prices.Total(1000), 1000), 1000);
    EXPECT_EQ(prices.PayableLevels(prices.Total(1000) - 1, 1000), 999);
    EXPECT_EQ(prices.PayableLevels(prices.Total(1001), 1000), 1000);
}

TEST(LevelValues, GrowFromTheFirst) {
    LevelValues rewards;
    rewards.Set(1000, 1.1f);
    EXPECT_EQ(rewards.At(3), 1331);
    EXPECT_EQ(rewards.At(0), 1000);
    EXPECT_EQ(rewards.At(3), Grown(1000, 1.1f, 3));
    rewards.Set(1000, 1);
    EXPECT_EQ(rewards.At(2), 1002);
}
