#pragma once

#include "commerce/event/EventBanner.h"
#include "commerce/event/EventPanel.h"
#include "engine/ui/Table.h"

#include <map>

/// The events: a list of banners, each of which leads to the panel of its event.
class EventListCtr : public PopupCtr {
public:
    void Open() override;
    void Close() override;
    /// Updates the open panel and the marks of the list.
    void Refresh() override;

    void OnCreate() override;

private:
    void ClickBackdrop(Object* backdrop);
    void MakeBanners();
    void OpenEventPanel(int event_id);
    void EventPanelClose();
    void OnNewDay();
    Routine Reload();
    void ResizeFor(int banners);

    std::map<int, WeakRef<EventPanel>> panels; // by event
    std::vector<WeakRef<EventOpenCtr>> eventCtrList;

    WeakRef<Widget> eventListPanel;
    WeakRef<Widget> background;
    WeakRef<Object> head;
    WeakRef<Object> goNoEvent;
    WeakRef<Table> grid;
};
