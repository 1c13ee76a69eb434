#pragma once

#include "GameTest.h"
#include "core/state/Message.h"

/// Checks the screens of a game, whichever fixture has set it up.
class ScreenChecker {
public:
    struct Tab {
        std::string path, name;
    };

    explicit ScreenChecker(GameTest& game);

    /// Fails on text that doesn't fit where it is, and saves the picture NAME.LANGUAGE.png.
    void CheckScreen(const std::string& name);
    /// Taps what opens a screen or a popup, and checks that. Then closes it with the back key, and opens it
    /// again: that must leave nothing behind. The screen is open in the end.
    void Open(const std::string& path, const std::string& name);
    /// Taps the tabs of one row one after the other, and checks each. Doing so again must leave nothing
    /// behind. The last tab is chosen in the end.
    void OpenTabs(const std::vector<Tab>& tabs);

private:
    void TapAndCheck(const std::string& path, const std::string& name);
    void ExpectNoLeaks(const std::string& name, const std::function<void()>& round);

    GameTest& game_;
};

/// Sets the desktop's language for the games that begin while this exists.
struct DesktopLanguage {
    explicit DesktopLanguage(std::string language) { GameTest::desktopLanguage = std::move(language); }
    ~DesktopLanguage() { GameTest::desktopLanguage = "en"; }
};

struct GrownGame : GameTest {
    GrownGame()
        : GameTest("grown") {}
};

/// A test that checks some screens, run once in each language. SHOTS=FOLDER saves its pictures. Two more
/// variables make it a measurement, for an optimised build: OPENINGS=100 opens every screen 100 times, and
/// TIMES=1 prints what each opening costs.
template <class Game = GrownGame>
struct Tour : testing::WithParamInterface<std::string>, DesktopLanguage, Game, ScreenChecker {
    Tour()
        : DesktopLanguage(GetParam())
        , ScreenChecker(static_cast<GameTest&>(*this)) {
        // Taps last as long as a real finger's, and miss the middle a little. All other tests tap for a
        // single frame.
        this->tapOptions = {.seconds = 8 / 60.0, .offset = {12, 0}};
    }
};

#define IN_EACH_LANGUAGE(Suite)                                                                              \
    INSTANTIATE_TEST_SUITE_P(In, Suite, testing::ValuesIn(Message::Languages()), [](const auto& language) {  \
        return language.param.substr(language.param.size() - 2);                                             \
    })
