#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/UIManager.h"

#include <array>

/// The seven tab buttons at the foot of the screen. The one that was tapped last is highlighted.
class BottomInfoCtr : public ScreenCtr {
public:
    /// Opens the hero's tab.
    void Init() override;
    /// Only highlights the shop's button, for when the shop is opened in another way.
    void AllCloseAndShopOpen() { Select(UIManager::SHOP); }

    // Update the red dots; called every second.
    void ShopCheck();
    void ContentsCompleteCheck();

private:
    void ClickTab(Object* go, UIManager::TapState tab);
    void Select(UIManager::TapState tab);
    Routine RefreshShop();

    std::array<WeakRef<Sprite>, 7> buttons; // in the order of the tabs
    std::array<WeakRef<Label>, 7> labels;
    WeakRef<Object> orvanReddotObj;
    WeakRef<Object> ButtonContentsCheck;
    WeakRef<Object> shopReddotObj;
    RoutineHandle coShopTimer;
};
