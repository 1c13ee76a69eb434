#include "engine/SharedClock.h"

#include "TempFolder.h"

#include <fstream>
#include <gtest/gtest.h>

TEST(SharedClock, ADamagedFileBeginsAnew) {
    const TempFolder folder;
    for (const char* garbage : {"garbage!", "\xff\xff\xff\xff\xff\xff\xff\xff", "\x01"}) {
        std::ofstream(folder.path / "clock") << garbage;
        EXPECT_EQ(SharedClock(folder.path / "clock").Tell(1000, 0), 1000);
    }
}

TEST(SharedClock, TwoGamesNeitherTurnItBackNorStopItNorSpeedItUp) {
    const TempFolder folder;
    SharedClock first(folder.path / "clock"), second(folder.path / "clock"), server(folder.path / "clock");
    const auto serverTime = [&] { return server.Tell(0, 0); };
    double a = first.Tell(1000, 0), b = second.Tell(500, 0);
    EXPECT_EQ(b, 1000);

    // By how much each game's frames move it on; 0: it is minimised.
    const struct {
        double stepA, stepB, gain;
    } phases[] = {{0.25, 0.25, 10}, {2.5, 0.25, 100}, {0, 0.25, 10}, {0.25, 0, 10}};
    for (const auto& [stepA, stepB, gain] : phases) {
        const double start = serverTime();
        for (int frame = 0; frame < 40; ++frame) {
            const double before = serverTime();
            if (stepA > 0) a = first.Tell(a + stepA, 1);
            if (stepB > 0) b = second.Tell(b + stepB, 1);
            EXPECT_GE(serverTime(), before);
        }
        EXPECT_NEAR(serverTime() - start, gain, 1);
    }
}
