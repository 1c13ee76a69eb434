/*
 * Builds the child screens and the tab row from one list, so a tab's number is also its index in
 * `screens`. OpenScreen closes every screen before it opens the chosen one.
 */
#include "growth/TabScreen.h"

void TabScreen::BindTabs(const std::vector<Tab>& tabs, const TabRow::Look& look) {
    std::vector<std::string> buttons;
    for (const Tab& tab : tabs) {
        buttons.push_back("Button/" + tab.button);
        Bind(screens.emplace_back(), tab.screen);
        RunGuarded([&] { screens.back()->Init(); });
    }
    tabRow.Bind(*this, buttons, look, {this, &TabScreen::OpenScreen});
    tabRow.Select(0);
}

void TabScreen::OpenScreen(int tab) {
    for (const auto& screen : screens) screen->Close();
    screens[tab]->Open();
}
