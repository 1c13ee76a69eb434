// A short rough play from each start. The long one is the same with another seed and length:
//
//     ROUGH_SEED=7 ROUGH_MINUTES=120 build/test/test_rough_play --gtest_filter='*grown'
//
// The play goes on after a failure, and ends with a list of what it never reached. ROUGH_TELL=1 prints every
// step.

#include "RoughPlayer.h"

static int Setting(const char* name, int usual) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}

struct RoughPlay : testing::WithParamInterface<std::string>, RoughPlayer {
    RoughPlay()
        : RoughPlayer(GetParam(), Setting("ROUGH_SEED", 1)) {}
};

TEST_P(RoughPlay, BreaksNothingAndLosesNothing) {
    constexpr int steps = 200, leastStretches = 3;
    const int minutes = Setting("ROUGH_MINUTES", 0);
    const double end = Clock::Real() + 60 * minutes;
    for (int stretch = 0; stretch < leastStretches || Clock::Real() < end; ++stretch) PlayStretch(steps);
    if (minutes > 0) Report();
}

static std::vector<std::string> AllStarts() {
    std::set<std::string> starts;
    for (const auto& folder : std::filesystem::directory_iterator(SOURCE_DIR "/content/start"))
        starts.insert(folder.path().filename());
    return {starts.begin(), starts.end()};
}

INSTANTIATE_TEST_SUITE_P(From, RoughPlay, testing::ValuesIn(AllStarts()),
                         [](const auto& start) { return start.param; });
