/*
 * Does the checking for the tours: opens a screen, saves its picture, reports text that doesn't
 * fit, and repeats the opening to find leaks. Open and OpenTabs both go through TapAndCheck and
 * then ExpectNoLeaks. The environment variables TIMES and OPENINGS add measurements.
 */
#include "Tour.h"

#include "ObjectCounts.h"
#include "TextOverflows.h"
#include "engine/draw/TexturePages.h"

#include <ctime>

ScreenChecker::ScreenChecker(GameTest& game)
    : game_(game) {
    if (std::getenv("TIMES"))
        TexturePages::Drop(); // as in a program that has just started and painted nothing
}

void ScreenChecker::CheckScreen(const std::string& name) {
    game_.Play(0.3); // until everything has stopped moving
    game_.Screenshot(name + "." + GameTest::desktopLanguage);
    game_.CheckForMissingContent();
    // insert tells whether the problem is new, so a text that stays through several screens fails
    // only once.
    for (const std::string& overflow : TextOverflows())
        if (game_.reportedProblems.insert(overflow).second) ADD_FAILURE() << name << ": " << overflow;
}

void ScreenChecker::Open(const std::string& path, const std::string& name) {
    TapAndCheck(path, name);
    // Closes first, since the screen is open by now; each round thus ends as it began.
    ExpectNoLeaks(name, [&] {
        game_.PressBack();
        game_.Tap(path);
    });
}

void ScreenChecker::OpenTabs(const std::vector<Tab>& tabs) {
    for (const Tab& tab : tabs) TapAndCheck(tab.path, tab.name);
    // Named after the first tab, so the list must not be empty.
    ExpectNoLeaks(tabs.front().name, [&] {
        for (const Tab& tab : tabs) game_.Tap(tab.path);
    });
}

/// The processor time of the game's own thread, without the server's and other programs'.
static double MillisecondsWorked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

void ScreenChecker::TapAndCheck(const std::string& path, const std::string& name) {
    // Any value counts, even 0, as only the presence of the variable is tested.
    const bool isTimed = std::getenv("TIMES");
    // Paints what is still pending, so that its cost isn't added to this opening.
    if (isTimed) game_.Paint();
    const double start = MillisecondsWorked();
    game_.Tap(path);
    const double opened = MillisecondsWorked();
    if (isTimed) {
        game_.Paint();
        std::printf("%6.1f ms to open, %6.1f ms for the first picture: %s.%s\n", opened - start,
                    MillisecondsWorked() - opened, name.c_str(), GameTest::desktopLanguage.c_str());
    }
    CheckScreen(name);
}

void ScreenChecker::ExpectNoLeaks(const std::string& name, const std::function<void()>& round) {
    const char* asked = std::getenv("OPENINGS");
    // Once is enough unless measuring: the other languages open the same screens.
    if (!asked && GameTest::desktopLanguage != "en") return;
    // Only what grows in every round piles up: sounds and sparks come and go.
    const int rounds = asked ? std::atoi(asked) : 3;
    const ObjectCounts first = ObjectCounts::Now();
    int moreObjects = 0, moreListeners = 0;
    for (int i = 0; i < rounds; ++i) {
        const ObjectCounts before = ObjectCounts::Now();
        round();
        const ObjectCounts grown = ObjectCounts::Now() - before;
        // Counts the rounds that grew, not by how much. Growth of 5, 0 and 2 gives 2 of 3 and
        // passes; 1, 1 and 1 gives 3 and fails. OPENINGS must be at least 1, as 0 is not less than
        // 0.
        moreObjects += grown.screenObjects > 0;
        moreListeners += grown.listeners > 0;
    }
    EXPECT_LT(moreObjects, rounds) << name << " leaves objects behind";
    EXPECT_LT(moreListeners, rounds) << name << " leaves listeners behind";
    if (asked) std::cout << name << ": more by " << ObjectCounts::Now() - first << "\n";
}
