#include "engine/Clock.h"

#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>
#include <string>

TEST(Clock, TheDevicesTimeFollowsTheBeginOfSummerTime) {
    const char* const zone = std::getenv("TZ");
    const std::string before = zone ? zone : "";
    const auto enter = [](const char* name) {
        setenv("TZ", name, 1);
        tzset();
    };
    enter("CET-1");
    Clock::SetDeviceTime(1'800'000'000);
    EXPECT_EQ(Clock::DeviceTime(), 1'800'000'000);
    enter("CEST-2");
    EXPECT_EQ(Clock::DeviceTime(), 1'800'000'000 + 3600);
    enter(before.c_str());
    if (!zone) unsetenv("TZ");
}
