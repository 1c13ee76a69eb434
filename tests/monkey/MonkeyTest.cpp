// A short monkey test from each start. The long one is the same with another seed and length:
//
//     MONKEY_SEED=7 MONKEY_MINUTES=120 build/test/test_monkey --gtest_filter='*grown'
//
// The play goes on after a failure, and ends with a list of what it never reached. MONKEY_VERBOSE=1 prints
// every step.

#include "MonkeyPlayer.h"

static int Setting(const char* name, int usual) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}

struct MonkeyTest : testing::WithParamInterface<std::string>, MonkeyPlayer {
    MonkeyTest()
        : MonkeyPlayer(GetParam(), Setting("MONKEY_SEED", 1)) {}
};

TEST_P(MonkeyTest, BreaksNothingAndLosesNothing) {
    constexpr int steps = 200, leastStretches = 3;
    const int minutes = Setting("MONKEY_MINUTES", 0);
    const double end = Clock::RealTime() + 60 * minutes;
    for (int stretch = 0; stretch < leastStretches || Clock::RealTime() < end; ++stretch) PlayStretch(steps);
    if (minutes > 0) Report();
}

static std::vector<std::string> AllStarts() {
    std::set<std::string> starts;
    for (const auto& folder : std::filesystem::directory_iterator(SOURCE_DIR "/content/start"))
        starts.insert(folder.path().filename());
    return {starts.begin(), starts.end()};
}

INSTANTIATE_TEST_SUITE_P(From, MonkeyTest, testing::ValuesIn(AllStarts()),
                         [](const auto& start) { return start.param; });
