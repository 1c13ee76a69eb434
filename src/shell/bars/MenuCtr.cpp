/*
 * Wires the main menu's buttons to the screens they open, each named by a pointer to a member of
 * the UI manager, and lets the saving button post its event and close the menu.
 */
#include "shell/bars/MenuCtr.h"

#include "core/state/EventManager.h"
#include "engine/ui/TouchArea.h"

COMPONENT(MenuCtr);

void MenuCtr::OnCreate() {
    BindEntry("Popup/FrogShop", &UIManager::frogShopCtr);
    BindEntry("Popup/Story", &UIManager::storyPopupCtr);
    BindEntry("Popup/Ranking", &UIManager::rankingCtr);
    BindEntry("Popup/Setting", &UIManager::settingCtr);
    BindEntry("Popup/Help", &UIManager::helpCtr);
    BindEntry("Popup/Attendance", &UIManager::attendanceCtr);
    BindEntry("Popup/Mail", &UIManager::mailCtr, SoundManager::Silent);
    BindEntry("Popup/Mission", &UIManager::missionCtr, SoundManager::Silent);
    BindClick(this, "Popup/CloseButton", &MenuCtr::ClickClose);
    BindClickWithSound(this, "Popup/Saving", &MenuCtr::ClickSavingBtn);
}

void MenuCtr::BindEntry(std::string_view path, Entry screen, SoundManager::TapSound sound) {
    // The member pointer is resolved at the tap and not here, so the UI manager's reference
    // needn't be filled yet when the menu is created.
    const auto open = [screen, sound](Object*) {
        if (sound == SoundManager::Clicks) SoundManager::Click();
        (Ui().*screen)->Open();
    };
    WeakRef<Object> button;
    Bind(button, path);
    if (button) SetClick(*button, {this, open});
}

void MenuCtr::ClickSavingBtn(Object*) {
    Post(OPEN_SAVING, this);
    Close();
}
