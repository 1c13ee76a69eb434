#include "shell/bars/MenuCtr.h"

#include "core/state/EventManager.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

COMPONENT(MenuCtr);

void MenuCtr::OnCreate() {
    BindEntry("Popup/FrogShop", &UIManager::frogShopCtr, Clicks);
    BindEntry("Popup/Story", &UIManager::storyPopupCtr, Clicks);
    BindEntry("Popup/Ranking", &UIManager::rankingCtr, Clicks);
    BindEntry("Popup/Setting", &UIManager::settingCtr, Clicks);
    BindEntry("Popup/Help", &UIManager::helpCtr, Clicks);
    BindEntry("Popup/Attendance", &UIManager::attendanceCtr, Clicks);
    BindEntry("Popup/Mail", &UIManager::mailCtr, ScreenSounds);
    BindEntry("Popup/Mission", &UIManager::missionCtr, ScreenSounds);
    BindClick(this, "Popup/CloseButton", &MenuCtr::ClickClose);
    BindClickWithSound(this, "Popup/Saving", &MenuCtr::ClickSavingBtn);
}

void MenuCtr::BindEntry(std::string_view path, Entry screen, Sound sound) {
    const auto open = [screen, sound](Object*) {
        if (sound == Clicks) SoundManager::Click();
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
