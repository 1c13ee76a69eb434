#include "commerce/event/EventPanel.h"

#include "commerce/event/EventRules.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

#include <map>

void EventPanel::OnCreate() { BindClick(this, "Close", &EventPanel::ClickClose); }

void EventPanel::Init(Callback<> action) {
    closeAction = std::move(action);
    Load();
}

void EventPanel::Load() { DataUpdateManager::Ins().GetEventData({this, &EventPanel::OnLoaded}); }

void EventPanel::OnLoaded(int result) {
    if (result != 1 || !closeAction) return;
    Open();
    Fill();
}

void EventPanel::AddToBackStack() {
    SceneManager::Ins().BackButtonList.Add({static_cast<PopupCtr*>(this), &PopupCtr::ClickClose});
}

void EventPanel::Close() {
    SceneManager::Ins().BackButtonList.Remove({static_cast<PopupCtr*>(this), &PopupCtr::ClickClose});
    closeAction = {};
    PopupCtr::Close();
}

void EventPanel::ClickClose(Object*) {
    SoundManager::Click();
    BackToList();
}

void EventPanel::BackToList() {
    const Callback<> action = closeAction;
    Close();
    action();
}

void AnnounceMail(std::string_view messageKey) {
    Ui().SetMailNew(true);
    ShowMessage(messageKey);
}

void AnnounceClaim(int event_id, int result) {
    constexpr int dateOver = -3;
    static const std::map<int, std::string_view> refusals = {{0, "EVENT_POPUP_NOT_EXISTS"},
                                                             {-1, "EVENT_POPUP_ALREADY"},
                                                             {-2, "EVENT_POPUP_YET"},
                                                             {dateOver, "EVENT_DATE_OVER"},
                                                             {-99, "EVENT_POPUP_ERROR"}};
    if (result == 1) return AnnounceMail("EVENT_POPUP_REWARD");
    if (result == dateOver && event_id != GameEvent::Points) return;
    if (refusals.contains(result)) ShowMessage(refusals.at(result));
}
