#pragma once

#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// A screen with tabs. Each tab opens a screen below this one, and one of them is open at a time. The chosen
/// tab is kept while this screen is closed.
class TabScreen : public ScreenCtr {
protected:
    struct Tab {
        std::string button; // below "Button"
        std::string screen;
    };
    /// Calls Init of all tabs' screens and selects the first tab. Opens none: the scene file or the caller
    /// decides which screen shows at first.
    void BindTabs(const std::vector<Tab>& tabs, const TabRow::Look& look);
    void OpenScreen(int tab);

    std::vector<WeakRef<ScreenCtr>> screens;

private:
    TabRow tabRow;
};
