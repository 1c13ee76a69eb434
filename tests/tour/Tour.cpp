#include "Tour.h"

#include "Misfits.h"
#include "core/state/EventManager.h"
#include "engine/Preferences.h"

#include <ctime>
#include <malloc.h>

Tourist::Tourist(GameTest& game, std::string language)
    : game_(game)
    , language_(std::move(language)) {
    if (language_ == Preferences::GetText("GameLang")) return;
    Preferences::SetText("GameLang", language_);
    game_.Restart();
}

void Tourist::See(const std::string& sight) {
    game_.Play(0.3); // until all has arrived
    game_.Shot(sight + "." + language_);
    game_.LookForBlemishes();
    for (const std::string& misfit : Misfits())
        if (game_.blemishes.insert(misfit).second) ADD_FAILURE() << sight << ": " << misfit;
}

void Tourist::Open(const std::string& path, const std::string& sight, const std::string& closeButton) {
    TapAndSee(path, sight);
    ExpectNothingPilesUp(sight, [&] {
        closeButton.empty() ? game_.PressBack() : game_.Tap(closeButton);
        game_.Tap(path);
    });
}

void Tourist::OpenTabs(const std::vector<Tab>& tabs) {
    for (const Tab& tab : tabs) TapAndSee(tab.path, tab.sight);
    ExpectNothingPilesUp(tabs.front().sight, [&] {
        for (const Tab& tab : tabs) game_.Tap(tab.path);
    });
}

/// Of the game's own thread: neither the server's work nor other programs count.
static double MillisecondsWorked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

void Tourist::TapAndSee(const std::string& path, const std::string& sight) {
    const auto paint = [&] {
        game_.canvas.Begin();
        Screen::Draw(game_.canvas);
        game_.canvas.Present();
    };
    const bool isTimed = std::getenv("TIMES");
    if (isTimed) paint();
    const double start = MillisecondsWorked();
    game_.Tap(path);
    const double opened = MillisecondsWorked();
    if (isTimed) {
        paint();
        std::printf("%6.1f ms to open, %6.1f ms for the first picture: %s.%s\n", opened - start,
                    MillisecondsWorked() - opened, sight.c_str(), language_.c_str());
    }
    See(sight);
}

static size_t ObjectsBelow(const Object& parent) {
    size_t count = parent.ChildCount();
    for (int i = 0; i < parent.ChildCount(); ++i) count += ObjectsBelow(*parent.Child(i));
    return count;
}

void Tourist::ExpectNothingPilesUp(const std::string& sight, const std::function<void()>& round) {
    const char* asked = std::getenv("OPENINGS");
    if (!asked && language_ != "en") return;
    // The battle goes on behind, and its drops and numbers come and go: what piles up grows in every round.
    const int rounds = asked ? std::atoi(asked) : 3;
    const auto count = [&] {
        EventManager::Ins().RemoveRedundancies();
        return std::array{ObjectsBelow(game_.At("SceneManager/UI")) + ObjectsBelow(World::Kept()),
                          EventManager::Ins().ListenerCount(), mallinfo2().uordblks};
    };
    const auto first = count();
    auto before = first;
    std::array<int, 2> grown{};
    for (int i = 0; i < rounds; ++i) {
        round();
        const auto now = count();
        for (size_t kind = 0; kind < grown.size(); ++kind) grown[kind] += now[kind] > before[kind];
        before = now;
    }
    EXPECT_LT(grown[0], rounds) << sight << " leaves objects behind";
    EXPECT_LT(grown[1], rounds) << sight << " leaves listeners behind";
    if (asked)
        std::printf("%+5ld objects, %+3ld listeners, %+6ld kB: %s\n", long(before[0] - first[0]),
                    long(before[1] - first[1]), long(before[2] - first[2]) / 1000, sight.c_str());
}
