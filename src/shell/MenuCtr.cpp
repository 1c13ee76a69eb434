#include "shell/MenuCtr.h"

#include "core/state/EventManager.h"
#include "engine/ui/TouchArea.h"
#include "shell/SceneManager.h"
#include "shell/SoundManager.h"

COMPONENT(MenuCtr);

void MenuCtr::OnCreate() {
    const struct {
        std::string_view button;
        Ref<ScreenCtr> UIManager::* screen;
    } buttons[] = {
        {"Popup/FrogShop", &UIManager::frogShopCtr}, {"Popup/Story", &UIManager::storyPopupCtr},
        {"Popup/Ranking", &UIManager::rankingCtr},   {"Popup/Setting", &UIManager::settingCtr},
        {"Popup/Help", &UIManager::helpCtr},         {"Popup/Attendance", &UIManager::attendanceCtr},
        {"Popup/Mail", &UIManager::mailCtr},         {"Popup/Mission", &UIManager::missionCtr},
    };
    for (const auto& [path, screen] : buttons) {
        Ref<Object> button;
        Bind(button, path);
        if (!button) continue;
        SetClick(*button, {this, [screen](Object*) {
                               SoundManager::Click();
                               ((*SceneManager::Ins().uiManager).*screen)->Open();
                           }});
    }
    BindClick(this, "Popup/CloseButton", &MenuCtr::ClickClose);
    BindClick(this, "Popup/Saving", &MenuCtr::ClickSavingBtn);
}

void MenuCtr::Open() {
    SceneManager::Ins().BackButtonList.Add({this, &MenuCtr::ClickClose});
    object().SetActive(true);
}

void MenuCtr::Close() {
    SceneManager::Ins().BackButtonList.Remove({this, &MenuCtr::ClickClose});
    object().SetActive(false);
}

void MenuCtr::ClickClose(Object*) {
    SoundManager::Click();
    Close();
}

void MenuCtr::ClickSavingBtn(Object*) {
    SoundManager::Click();
    EventManager::Ins().PostNotification(OPEN_SAVING, this);
    Close();
}
