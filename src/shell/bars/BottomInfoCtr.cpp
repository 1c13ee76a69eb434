/*
 * Runs the row of tab buttons: a click marks its button and has `UIManager` open the tab. `Init`
 * must run after the first tabs have started, since it ends by opening one. The red dots are set
 * from outside, by the calls that `UIManager` makes every second.
 */
#include "shell/bars/BottomInfoCtr.h"

#include "engine/ui/TouchArea.h"
#include "shell/bars/ContentsCtr.h"
#include "shell/bars/RedDots.h"
#include "shell/services/SoundManager.h"

COMPONENT(BottomInfoCtr);

// In the order of `TapState`, because the index is cast to it: entry 6, "ButtonShop", is `SHOP`.
static constexpr struct {
    std::string_view button, sprite;
} tabs[] = {
    {"ButtonOrvan", "btn_Character"},   {"ButtonFriend", "btn_partner"}, {"ButtonEquip", "btn_equipment"},
    {"ButtonContents", "btn_contents"}, {"ButtonQuest", "btn_quest"},    {"ButtonOoparts", "btn_treasure"},
    {"ButtonShop", "btn_shop"},
};

void BottomInfoCtr::Init() {
    for (size_t i = 0; i < std::size(tabs); ++i) {
        const std::string button(tabs[i].button);
        Bind(buttons[i], button);
        Bind(labels[i], button + "/Label");
        const auto tab = UIManager::TapState(i);
        SetClick(buttons[i]->object(), {this, [this, tab](Object* go) { ClickTab(go, tab); }});
    }
    Bind(orvanReddotObj, "ButtonOrvan/RedDot");
    Bind(ButtonContentsCheck, "ButtonContents/Sprite");
    Bind(shopReddotObj, "ButtonShop/RedDot");
    // Without an object no sound is played, as nobody has clicked.
    ClickTab(nullptr, UIManager::CHAR);
}

void BottomInfoCtr::ClickTab(Object* go, UIManager::TapState tab) {
    if (go) SoundManager::Instance().PlaySFX(SoundManager::SFX_DISPLAY_MOVE);
    Select(tab);
    Ui().OpenTab(tab);
}

void BottomInfoCtr::Select(UIManager::TapState tab) {
    for (size_t i = 0; i < std::size(tabs); ++i) {
        const bool isSelected = i == tab;
        buttons[i]->SetSprite(std::string(tabs[i].sprite) + (isSelected ? "_on" : "_off"));
        labels[i]->SetOutline(Color::Hex(isSelected ? 0x853c09 : 0x202938));
    }
    // Stopped on every change, so choosing the shop twice doesn't leave two timers running.
    coShopTimer.Stop();
    if (tab == UIManager::SHOP) coShopTimer = Start(RefreshShop());
}

Routine BottomInfoCtr::RefreshShop() {
    for (;;) {
        co_await Seconds(5);
        Ui().shopCtr->Refresh();
    }
}

void BottomInfoCtr::ShopCheck() { shopReddotObj->SetActive(IsAdvertProductReady()); }

void BottomInfoCtr::ContentsCompleteCheck() {
    orvanReddotObj->SetActive(IsBuildReady());
    const bool isExploreReady = IsExploreReady();
    Ui().contentsCtr->OnExploreCompleteShow(isExploreReady);
    // The raid counts only with a ticket left; a finished exploration is enough alone.
    ButtonContentsCheck->SetActive(isExploreReady || (IsGuildRaidOn() && HasRaidTicket()));
}
