#pragma once

#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// A screen with tabs, each a screen of its own below this one. One of them shows; it stays the chosen one
/// while this screen is closed.
class TabScreen : public ScreenCtr {
protected:
    struct Tab {
        std::string button; // below "Button"
        std::string screen;
    };
    /// Starts them all. Lights the first; which one shows is up to the scene and the caller.
    void BindTabs(const std::vector<Tab>& tabs, const TabRow::Look& look);
    void OpenScreen(int tab);

    std::vector<Ref<ScreenCtr>> screens;

private:
    TabRow tabRow;
};
