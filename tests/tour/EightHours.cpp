#include "ObjectCounts.h"
#include "Tour.h"

using LongStay = GrownGame;

/// Plays eight hours. That takes a minute or two in an optimised build:
///
///     tools/setup build/play -- test_tour
///     build/play/test_tour --gtest_also_run_disabled_tests --gtest_filter='*EightHours'
TEST_F(LongStay, DISABLED_EightHours) {
    const auto watch = [&](int minutes) {
        const BigInteger kills = Data().p_info->monster_kill;
        for (int second = 0; second < minutes * 60; second += 5) {
            Play(5);
            Paint();
        }
        EXPECT_GT(Data().p_info->monster_kill, kills) << "the battle stands still";
        return ObjectCounts::Now();
    };
    Skip(TimeSpan::FromHours(13));                   // so that a day ends in between
    while (Data().p_stage->boss_kill != 0) watch(1); // the first defeat opens a shop, whose rows stay
    const ObjectCounts early = watch(10);
    const int continent = Data().p_stage->continent_id;
    std::cout << "after ten minutes: " << early << "\n";
    ObjectCounts grown;
    for (int hour = 1; hour <= 8; ++hour) {
        grown = watch(60) - early;
        std::cout << "after " << hour << " h, chapter " << Data().p_stage->chapter << ", more by " << grown
                  << "\n";
    }
    constexpr long landscape = 8000; // each new continent's is painted once, and stays in memory
    constexpr long page = 8400;      // so do the monsters that come later, on a new page if need be
    EXPECT_LT(grown.objects, 50);
    EXPECT_LE(grown.listeners, 0);
    EXPECT_LT(grown.kilobytes, 1000 + page + landscape * (Data().p_stage->continent_id - continent));
}
