/*
 * Pins down by example when two moments share a game day, and how a rank is written with its
 * change.
 */
#include "guild/raid/RaidRules.h"

#include <gtest/gtest.h>

// The month counts too, so 3 February and 3 March differ at the same hour. An empty joined matches
// no day.
TEST(RaidRules, AGameDayRunsFromFiveToFive) {
    const struct {
        DateTime joined, now;
        bool isSame;
    } cases[] = {{{2027, 3, 3, 4, 30}, {2027, 3, 3, 4, 59}, true},
                 {{2027, 3, 3, 4, 30}, {2027, 3, 3, 5, 10}, false},
                 {{2027, 3, 3, 23}, {2027, 3, 4, 4, 59}, true},
                 {{2027, 3, 3, 23}, {2027, 3, 4, 5}, false},
                 {{2027, 2, 28, 5}, {2027, 3, 1, 4, 59}, true},
                 {{2027, 2, 3, 12}, {2027, 3, 3, 12}, false},
                 {{}, {2027, 3, 3, 12}, false}};
    for (const auto& each : cases)
        EXPECT_EQ(Raid::IsSameGameDay(each.joined, each.now), each.isSame) << each.joined << ", " << each.now;
}

// The old rank comes first, and 0 means there was none. A smaller rank is better, so 7 to 3 rises
// by 4.
TEST(RaidRules, ARankTellsHowItHasMoved) {
    EXPECT_EQ(Raid::RankChangeText(0, 5), "5(new)");
    EXPECT_EQ(Raid::RankChangeText(7, 3), "3(▲4)");
    EXPECT_EQ(Raid::RankChangeText(3, 5), "5(▼2)");
    EXPECT_EQ(Raid::RankChangeText(4, 4), "4(-)");
}
