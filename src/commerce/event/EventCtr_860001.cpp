/*
 * Shows the guild's event as one scrolling list of quest rows. Load puts the panel on the back
 * stack before EventPanel loads it. Fill draws the rows and resets the scroll view, while Refresh
 * only redraws them and so leaves the player's place in the list alone.
 */
#include "commerce/event/EventItemCtr.h"
#include "commerce/event/EventPanel.h"
#include "engine/ui/ScrollView.h"

/// The event of the guild: a list of quests that start over every week.
class EventCtr_860001 : public EventPanel {
public:
    void Refresh() override { FillQuestRows(*grid, EventQuests(GameEvent::Guild)); }

    void OnCreate() override {
        EventPanel::OnCreate();
        Bind(scrollView, "ScrollView");
        Bind(grid, "ScrollView/Grid");
        BindClick(this, "BlackBG", &EventCtr_860001::ClickClose);
    }

private:
    void Load() override {
        AddToBackStack();
        EventPanel::Load();
    }

    void Fill() override {
        Refresh();
        scrollView->Reset();
    }

    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
};

COMPONENT(EventCtr_860001);
