#include "commerce/event/EventItemCtr.h"
#include "commerce/event/EventPanel.h"
#include "commerce/event/PointStoreCtr.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

/// The event whose daily quests pay points, which are spent in the event's own store.
class EventCtr_860103 : public EventPanel {
public:
    void Refresh() override;

    void OnCreate() override;

private:
    void Fill() override;
    void OnClosed() override { store->Close(); }
    void RefreshDayEvent();
    void SetPoint();
    void OpenStore();

    WeakRef<Label> labelDate;
    WeakRef<Label> labelPoint;
    WeakRef<Table> grid;
    WeakRef<PointStoreCtr> store;
};

COMPONENT(EventCtr_860103);

void EventCtr_860103::OnCreate() {
    EventPanel::OnCreate();
    Bind(labelDate, "Banner/Date");
    Bind(labelPoint, "Banner/ResourceBG/Label");
    Bind(grid, "ScrollView/Grid");
    Bind(store, "PointStore");
    BindClickWithSound(this, "Banner/Button", &EventCtr_860103::OpenStore);
    store->onBought = {this, &EventCtr_860103::SetPoint};
}

void EventCtr_860103::Fill() {
    labelDate->SetText(EventPeriodText(GameEvent::Points));
    RefreshDayEvent();
}

void EventCtr_860103::Refresh() {
    RefreshDayEvent();
    if (store->Showing()) DataUpdateManager::Ins().GetEventPointStore({store.Get(), &PointStoreCtr::Refresh});
}

void EventCtr_860103::RefreshDayEvent() {
    SetPoint();
    FillQuestRows(*grid, EventQuests(GameEvent::Points), {this, &EventCtr_860103::RefreshDayEvent});
}

void EventCtr_860103::SetPoint() {
    labelPoint->SetText(GroupedNumber(Data().GetMarkItemAmount(Item::EventPoint)));
}

void EventCtr_860103::OpenStore() {
    const auto loaded = [this](int result) {
        if (result == 1 && Showing()) store->Open();
    };
    DataUpdateManager::Ins().GetEventPointStore({this, loaded});
}
