/*
 * Checks a clock that several running games share through one file of two doubles: the shared
 * time, and the machine's time when it was written. The tests write that file by hand or let
 * Advance do it, and read the result through a fresh SharedClock or through a third one that never
 * advances.
 */
#include "engine/SharedClock.h"

#include "TempFolder.h"
#include "engine/Clock.h"

#include <cstring>
#include <ctime>
#include <fstream>
#include <gtest/gtest.h>

constexpr double day = 86400, aTime = 1'800'000'000;

struct SharedClockTest : testing::Test {
    const TempFolder folder;
    const std::filesystem::path file = folder.path / "clock";

    /// Writes the file as a game leaves it: the shared time, and the machine's time then.
    void Write(std::initializer_list<double> times) const {
        std::ofstream(file).write(reinterpret_cast<const char*>(times.begin()),
                                  times.size() * sizeof(double));
    }
};

TEST_F(SharedClockTest, BetweenStartsItsTimeGoesOnAsLongAsTheMachineSays) {
    const double machine = double(std::time(nullptr));
    Write({aTime, machine - day});
    // By the machine's clock a day has passed, so a day is added; the 2 seconds allow for the time
    // the test takes.
    EXPECT_NEAR(SharedClock(file).Time(), aTime + day, 2);
    Write({aTime, machine + 30 * day}); // the machine's clock was wrong then
    EXPECT_NEAR(SharedClock(file).Time(), aTime, 2);
    {
        SharedClock game(file);
        game.Advance(day, 100);
    }
    EXPECT_NEAR(SharedClock(file).Time(), aTime + day, 2);
}

TEST_F(SharedClockTest, ItBeginsWithTheDevicesTime) {
    const double device = Clock::DeviceTime();
    EXPECT_EQ(SharedClock(file).Time(), device);
    // Sixteen bytes that make two senseless doubles, eight that are no number at all, and a file
    // too short for one.
    for (const char* garbage : {"garbage!garbage!", "\xff\xff\xff\xff\xff\xff\xff\xff", "\x01"}) {
        std::ofstream(file) << garbage;
        EXPECT_EQ(SharedClock(file).Time(), device);
    }
    Write({device + day}); // from before the file held the machine's time
    EXPECT_EQ(SharedClock(file).Time(), device + day);
}

TEST_F(SharedClockTest, TwoGamesNeitherTurnItBackNorStopItNorSpeedItUp) {
    SharedClock first(file), second(file), server(file);

    // By how much each game's frames move it on; 0: it is minimised.
    const struct {
        double stepA, stepB, gain;
    } phases[] = {{0.25, 0.25, 10}, {2.5, 0.25, 100}, {0, 0.25, 10}, {0.25, 0, 10}};
    // 40 frames of 0.25 seconds give 10, also when both games run: their steps must not add up to
    // 20. In the second phase the faster game leads, with 40 times 2.5 being 100.
    for (const auto& [stepA, stepB, gain] : phases) {
        const double start = server.Time();
        for (int frame = 0; frame < 40; ++frame) {
            const double before = server.Time();
            if (stepA > 0) first.Advance(stepA, 1);
            if (stepB > 0) second.Advance(stepB, 1);
            EXPECT_GE(server.Time(), before);
        }
        EXPECT_NEAR(server.Time() - start, gain, 1);
    }
}
