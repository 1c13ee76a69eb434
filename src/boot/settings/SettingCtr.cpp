#include "boot/settings/SettingCtr.h"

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
    tabs.Light(Account);
    ShowTab(Account);
    PopupCtr::Open();
}

void SettingCtr::ShowTab(int tab) {
    accountPanel->SetActive(tab == Account);
    preferencePanel->SetActive(tab == Preference);
}

void SettingCtr::BackToStart() {
    Close();
    EventManager::Ins().PostNotification(BACK_TO_START, this);
    DataUpdateManager::Ins().MoveStart();
}
