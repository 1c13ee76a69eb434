#pragma once

#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"
#include "shell/widgets/Waiting.h"

#include <array>

/// The frog's shop and its three tabs: draws for waffles, the week's ranking, and a store that takes cakes.
class FrogShopCtr : public PopupCtr {
public:
    enum FROGSHOP_STATE { FrogShop, WeeklyRank, Store };

    /// Loads the ranking first, then opens the shop if the player still waits at the menu.
    void Open() override;

    void OnCreate() override;

private:
    void ClickTap(int tab);
    void ReLoadWeeklyRanking();

    FROGSHOP_STATE frogshop_State = FrogShop;
    TabRow tabButtons;
    std::array<WeakRef<ScreenCtr>, 3> panels;
    Pending load;
    Pending rankingLoad;
};
