#pragma once

#include "commerce/event/EventItemCtr.h"
#include "commerce/event/EventPanel.h"

#include <optional>

/// One day in the row of days.
class EventDayIcon : public Component {
public:
    /// `quest` is the quest for the whole day.
    void Refresh(const Model::r_event& quest, int day, bool isSelect);
};

/// The event of the player's first days. Each day has four missions, and a fifth quest: to finish these.
class EventCtr_860101 : public EventPanel {
public:
    void Refresh() override;

    void OnCreate() override;

private:
    void Load() override;
    void Fill() override;
    void SelectDayTap(Object* icon);
    size_t UnlockedDays() const;
    void RefreshDayEvent();
    void GetRewardEnd(size_t day, int result);
    std::optional<size_t> FirstOpenDay() const;

    Model::List<Model::r_event> dayQuests;
    size_t selectedDay = 0; // from 0
    std::vector<WeakRef<EventDayIcon>> dayTapList;

    WeakRef<Table> days;
    WeakRef<Table> missions;
    WeakRef<EventItemCtr> main;
    WeakRef<Object> lockPanel;
    WeakRef<Label> lastDayLabel;
    WeakRef<Label> closeTimeLabel;
};
