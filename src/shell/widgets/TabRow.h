#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <string>
#include <vector>

/// A row of tab buttons, of which one is lit: a member of the screen that has them.
class TabRow {
public:
    /// The letters of the lit tab and of the others, and their outlines.
    struct Look {
        Color on, off, lineOn, lineOff;
    };
    /// Of the tabs above a list.
    static constexpr Look listLook{Color::Hex(0xfefff8), Color::Hex(0xdedede), Color::Hex(0xef4d0d),
                                   Color::Hex(0x21252e)};
    /// Of those of the profile and the ranking.
    static constexpr Look windowLook{Color::Hex(0xffffff), Color::Hex(0xe0e2e1), Color::Hex(0xe44b00),
                                     Color::Hex(0x272b36)};

    /// A silent row leaves the click to whoever hears of the tap.
    enum Sound { Clicks, Silent };

    /// The buttons at these paths below the screen. A tap lights one and tells its place, even if it was lit.
    /// The sprites of the scene have "_off" in their names; the lit one has "_on" instead.
    void Bind(Component& screen, const std::vector<std::string>& paths, const Look& look, Call<int> chosen,
              Sound sound = Clicks);
    void Light(int lit);

private:
    struct Tab {
        Ref<Sprite> button;
        Ref<Label> label;
    };
    std::vector<Tab> tabs_;
    Look look_;
};
