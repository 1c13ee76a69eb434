#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/services/SoundManager.h"

#include <string>
#include <vector>

/// A row of tab buttons, of which one is selected: a member of the screen that has them.
class TabRow {
public:
    /// Colours of the text and of its outline, for the selected tab (on) and the others (off).
    struct Look {
        uint32_t on, off, outlineOn, outlineOff;
    };
    static constexpr Look listLook{0xfefff8, 0xdedede, 0xef4d0d, 0x21252e}; // above a list
    static constexpr Look gearLook{0xffffff, 0xe7e8ea, 0xef4200, 0x282d33};
    static constexpr Look popupLook{0xffffff, 0xdee0dd, 0xda400a, 0x26293c};
    static constexpr Look raidLook{0xffffff, 0xdee0dd, 0xe44b02, 0x26293c};
    static constexpr Look shopLook{0xffffff, 0xe2e3e7, 0xed4d00, 0x242833};   // and of the chat
    static constexpr Look summonLook{0xffffff, 0x979aae, 0xec750b, 0x4e506e}; // and of the settings
    // Of the arena, the frog shop, the profile and the ranking.
    static constexpr Look windowLook{0xffffff, 0xe0e2e1, 0xe44b00, 0x272b36};

    /// Makes a tab button of the object at each of these paths below the screen. A tap selects the button and
    /// gives its index to `chosen`, even if it was selected. The sprites of the scene have "_off" in their
    /// names; the selected one has "_on" instead.
    void Bind(Component& screen, const std::vector<std::string>& paths, const Look& look,
              Callback<int> chosen, SoundManager::TapSound sound = SoundManager::Clicks);
    void Select(int tab);

private:
    struct Tab {
        WeakRef<Sprite> button;
        WeakRef<Label> label;
    };
    std::vector<Tab> tabs_;
    Look look_;
};
