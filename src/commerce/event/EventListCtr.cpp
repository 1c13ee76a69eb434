#include "commerce/event/EventListCtr.h"

#include "commerce/event/EventRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/bars/TopLeftInfoCtr.h"

COMPONENT(EventListCtr);

void EventListCtr::OnCreate() {
    Bind(panels[GameEvent::Guild], "Guild");
    Bind(panels[GameEvent::Days], "Mission");
    Bind(panels[GameEvent::Level], "Artifact");
    Bind(panels[GameEvent::Points], "MonthMission");
    Bind(panels[GameEvent::Cards], "Card");
    Bind(eventListPanel, "Panel");
    Bind(background, "Panel/Background");
    Bind(head, "Panel/Head");
    Bind(goNoEvent, "Panel/NoEvent");
    Bind(grid, "Panel/Grid");
    BindClick(this, "Panel/Head/Close", &EventListCtr::ClickClose);
    BindClick(this, "BlackBG", &EventListCtr::ClickBackdrop);
    EventManager::Ins().AddListener(NEW_DAY, {this, &EventListCtr::OnNewDay});
}

void EventListCtr::Open() {
    if (eventCtrList.empty()) MakeBanners();
    PopupCtr::Open();
    EventPanelClose();
}

void EventListCtr::Close() {
    if (!Showing()) return;
    for (const auto& [event_id, panel] : panels) panel->Close();
    Ui().topLeftInfoCtr->CheckEvent();
    PopupCtr::Close();
}

/// Ignores a second tap on a banner, which lands here while the event's panel loads.
void EventListCtr::ClickBackdrop(Object* backdrop) {
    if (!DataUpdateManager::Ins().is_commu) ClickClose(backdrop);
}

void EventListCtr::MakeBanners() {
    for (const auto& [event_id, panel] : panels) {
        const int id = event_id;
        const auto quest = FindFirst(Data().r_event_list, &Model::r_event::event_id, id);
        if (!quest) continue;
        const WeakRef<EventOpenCtr> banner = grid->object().Child(quest->view_order)->Get<EventOpenCtr>();
        banner->Init(quest, {this, [this, id] { OpenEventPanel(id); }});
        eventCtrList.push_back(banner);
    }
}

void EventListCtr::OpenEventPanel(int event_id) {
    eventListPanel->object().SetActive(false);
    panels.at(event_id)->Init({this, &EventListCtr::EventPanelClose});
}

void EventListCtr::EventPanelClose() {
    for (const auto& [event_id, panel] : panels) panel->Close();
    eventListPanel->object().SetActive(true);
    Refresh();
}

void EventListCtr::Refresh() {
    for (const auto& [event_id, panel] : panels)
        if (panel->Showing()) panel->Refresh();
    for (const auto& banner : eventCtrList) banner->NewMarkCheck();
    grid->Reposition();
    ResizeFor(int(std::ranges::count_if(eventCtrList, [](const auto& banner) { return banner->Showing(); })));
}

/// Loads the quests again if the screen is open: on a new day some start over and others open.
void EventListCtr::OnNewDay() {
    if (Showing()) Start(Reload());
}

Routine EventListCtr::Reload() {
    co_await Until([] { return !DataUpdateManager::Ins().is_commu; }); // the request would be dropped
    DataUpdateManager::Ins().GetEventData({this, &EventListCtr::Refresh});
}

void EventListCtr::ResizeFor(int banners) {
    constexpr float pitch = 265, heightForOne = 350, heightForNone = 1145, rim = 83;
    const float further = float(banners - 1);
    const float height = banners == 0 ? heightForNone : heightForOne + pitch * further;
    goNoEvent->SetActive(banners == 0);
    eventListPanel->SetHeight(height);
    background->SetHeight(height - rim);
    head->SetPosition({0, height / 2});
    grid->object().SetPosition({0, banners == 3 ? 234 : 134 * further - 27}); // where the first banner is
}
