#pragma once

#include "GameTest.h"

/// What a tourist does in a game, whichever fixture has set it up.
class Tourist {
public:
    struct Tab {
        std::string path, sight;
    };

    explicit Tourist(GameTest& game);

    /// Fails on text that doesn't fit its place, and saves the picture SIGHT.LANGUAGE.png.
    void See(const std::string& sight);
    /// Taps what opens a screen or a popup, and sees it. Then closes it with the back key, and opens it
    /// again: that must leave nothing behind. It is open in the end.
    void Open(const std::string& path, const std::string& sight);
    /// The same for the tabs of one row. The last is chosen in the end.
    void OpenTabs(const std::vector<Tab>& tabs);

private:
    void TapAndSee(const std::string& path, const std::string& sight);
    void ExpectNothingPilesUp(const std::string& sight, const std::function<void()>& round);

    GameTest& game_;
};

/// Of the games that begin while this lives.
struct DesktopLanguage {
    explicit DesktopLanguage(std::string language) { GameTest::desktopLanguage = std::move(language); }
    ~DesktopLanguage() { GameTest::desktopLanguage = "en"; }
};

struct GrownGame : GameTest {
    GrownGame()
        : GameTest("grown") {}
};

/// A walk through some screens, taken once in each language. SHOTS=FOLDER keeps its pictures. Two more
/// variables make it a measurement, for an optimised build: OPENINGS=100 opens every screen so often, and
/// TIMES=1 prints what each opening costs.
template <class Game = GrownGame>
struct Tour : testing::WithParamInterface<std::string>, DesktopLanguage, Game, Tourist {
    Tour()
        : DesktopLanguage(GetParam())
        , Tourist(static_cast<GameTest&>(*this)) {
        // As real fingers do. All other tests press for a frame.
        this->hand = {.seconds = 8 / 60.0, .beside = {12, 0}};
    }
};

#define IN_EACH_LANGUAGE(Suite)                                                                              \
    INSTANTIATE_TEST_SUITE_P(                                                                                \
        In, Suite, testing::Values("en", "ko", "ja", "zh-CN", "zh-TW"),                                      \
        [](const auto& language) { return language.param.substr(language.param.size() - 2); })
