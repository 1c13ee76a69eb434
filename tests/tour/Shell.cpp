#include "Tour.h"

using ShellTour = Tour<>;
IN_EACH_LANGUAGE(ShellTour);

TEST_P(ShellTour, MainScene) {
    See("MainScene");
    OpenTabs({{"BottomUI/Button/ButtonFriend", "Partners"},
              {"BottomUI/Button/ButtonEquip", "Equipment"},
              {"BottomUI/Button/ButtonOoparts", "Relics"},
              {"BottomUI/Button/ButtonShop", "Shop"},
              {"BottomUI/Button/ButtonContents", "Contents"}});
    Open("TopRightInfo/ButtonMenu", "Menu");
    Tap("Menu/Popup/Saving");
    See("PowerSaving");
    Tap("UI/Saving/Button");
}

using NewShellTour = Tour<GameTest>;
IN_EACH_LANGUAGE(NewShellTour);

TEST_P(NewShellTour, MainScene) {
    See("NewMainScene");
    Tap("BottomUI/Button/ButtonContents");
    See("LockedContents");
}
