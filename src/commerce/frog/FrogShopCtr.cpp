#include "commerce/frog/FrogShopCtr.h"

#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/bars/MenuCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(FrogShopCtr);

void FrogShopCtr::OnCreate() {
    std::vector<std::string> buttons;
    for (const std::string name : {"FrogShop", "WeeklyRank", "Store"}) {
        WeakRef<ScreenCtr>& panel = panels[buttons.size()];
        buttons.push_back("Popup/Button/" + name);
        Bind(panel, "Popup/" + name + "Panel");
        panel->Init();
    }
    tabButtons.Bind(*this, buttons, TabRow::windowLook, {this, &FrogShopCtr::ClickTap});
    BindClick(this, "BG", &FrogShopCtr::ClickClose);
    BindClick(this, "Popup/CloseButton", &FrogShopCtr::ClickClose);
}

void FrogShopCtr::Open() {
    if (load) return;
    const auto loaded = [this](int result) {
        if (!Ui().menuCtr->IsInFront()) return; // the player no longer waits for it
        if (result != 1) return Open();
        PopupCtr::Open();
        ClickTap(FrogShop);
    };
    DataUpdateManager::Ins().LoadFrogShopMission(load.Until(this, loaded));
}

void FrogShopCtr::ClickTap(int tab) {
    frogshop_State = FROGSHOP_STATE(tab);
    tabButtons.Select(tab);
    for (const auto& panel : panels) panel->Close();
    if (frogshop_State == WeeklyRank)
        ReLoadWeeklyRanking();
    else
        panels[tab]->Open();
}

void FrogShopCtr::ReLoadWeeklyRanking() {
    if (rankingLoad) return;
    const auto loaded = [this](int result) {
        if (!Showing() || frogshop_State != WeeklyRank) return; // the player no longer waits for it
        if (result == 1) return panels[WeeklyRank]->Open();
        SoundManager::Click();
        ClickTap(WeeklyRank);
    };
    DataUpdateManager::Ins().LoadFrogShopMission(rankingLoad.Until(this, loaded));
}
