#include "boot/settings/SettingCtr.h"

#include "core/state/ClickBlock.h"
#include "core/state/DataManager.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"

COMPONENT(SettingCtr);

void SettingCtr::OnCreate() {
    tabs.Bind(*this, {"Popup/Tap/Account", "Popup/Tap/Preference"}, TabRow::summonLook,
              {this, &SettingCtr::ShowTab});
    Bind(accountPanel, "Popup/Under/Account");
    Bind(preferencePanel, "Popup/Under/Preference");
    BindClick(this, "Popup/CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "Popup/BlackBG", &PopupCtr::ClickClose);
}

void SettingCtr::Open() {
    Data().ReadOptions(); // the start scene's terms set some of them too
    tabs.Select(Account);
    ShowTab(Account);
    PopupCtr::Open();
}

void SettingCtr::ShowTab(int tab) {
    accountPanel->SetActive(tab == Account);
    preferencePanel->SetActive(tab == Preference);
}

/// Saves everything, makes the change and returns to the start. This isn't a member, as a change that the
/// player has confirmed must happen even if the server ends the scene meanwhile.
static Routine SaveAndLeave(WeakRef<SettingCtr> settings, std::function<void()> change) {
    const ClickBlock block;
    co_await DataUpdateManager::Ins().SaveAndStop();
    change();
    if (settings)
        settings->BackToStart();
    else
        DataUpdateManager::Ins().MoveStart(); // starts anew once more, now with the change
}

void SettingCtr::Leave(std::function<void()> change) {
    DataUpdateManager::Ins().Start(SaveAndLeave(this, std::move(change)));
}

void SettingCtr::BackToStart() {
    Close();
    Post(BACK_TO_START, this);
    DataUpdateManager::Ins().MoveStart();
}
