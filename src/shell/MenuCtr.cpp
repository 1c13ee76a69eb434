/*
 * Wires the menu's buttons to their screens from a table, and keeps the menu's entry in the back
 * list in step with its visibility. The back key and the close button both end in ClickClose, so
 * they sound and act alike.
 */
#include "shell/MenuCtr.h"

#include "core/state/EventManager.h"
#include "engine/ui/TouchArea.h"
#include "shell/SceneManager.h"
#include "shell/SoundManager.h"

COMPONENT(MenuCtr);

void MenuCtr::OnCreate() {
    const struct {
        std::string_view button;
        // A pointer to the member, not the screen itself, so the screen is looked up at the tap
        // and needn't be set when the menu is created.
        Ref<ScreenCtr> UIManager::* screen;
        bool sounds; // else the screen does
    } buttons[] = {
        {"Popup/FrogShop", &UIManager::frogShopCtr, true},
        {"Popup/Story", &UIManager::storyPopupCtr, true},
        {"Popup/Ranking", &UIManager::rankingCtr, true},
        {"Popup/Setting", &UIManager::settingCtr, true},
        {"Popup/Help", &UIManager::helpCtr, true},
        {"Popup/Attendance", &UIManager::attendanceCtr, true},
        {"Popup/Mail", &UIManager::mailCtr, false},
        {"Popup/Mission", &UIManager::missionCtr, false},
    };
    for (const auto& [path, screen, sounds] : buttons) {
        Ref<Object> button;
        Bind(button, path);
        // A button that isn't found is skipped, and the others still work.
        if (!button) continue;
        // Captures copies, as the table is gone once OnCreate returns.
        SetClick(*button, {this, [screen, sounds](Object*) {
                               if (sounds) SoundManager::Click();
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
    // The list finds an entry by comparing actions, so this must name the same object and method
    // as in Open.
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
