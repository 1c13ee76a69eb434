/*
 * Runs the event of daily missions: a row of day icons, the chosen day's main quest, and the list
 * of its smaller quests. Fill must run first: it picks out the main quests, builds an icon for
 * each and chooses the day to begin with. selectedDay is an index into both dayQuests and
 * dayTapList, which have the same length and order. Taps and claims end in RefreshDayEvent, which
 * draws everything anew from the quests' progress.
 */
#include "commerce/event/EventCtr_860101.h"

#include "core/model/FixedNumbers.h"
#include "core/state/Message.h"
#include "engine/ui/Table.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(EventDayIcon);
COMPONENT(EventCtr_860101);

void EventDayIcon::Refresh(const Model::r_event& quest, int day, bool isSelect) {
    const QuestProgress::State state = ProgressOf(quest).state;
    object().Get<Sprite>()->SetSprite(isSelect ? "clear_icon" : "clear_icon_b");
    Find<Label>("Label")->SetText(std::to_string(day));
    Find<Sprite>("Reward")->SetSprite(std::to_string(quest.reward1));
    Find("Lock")->SetActive(state == QuestProgress::Locked);
    Find("Complete")->SetActive(state == QuestProgress::Claimed);
}

void EventCtr_860101::OnCreate() {
    EventPanel::OnCreate();
    Bind(days, "Clear/Day");
    Bind(lastDayLabel, "Clear/Title");
    Bind(missions, "List");
    Bind(main, "Main");
    Bind(lockPanel, "LockPanel");
    Bind(closeTimeLabel, "InitInfo");
    BindClick(this, "BlackBG", &EventCtr_860101::ClickClose);
}

void EventCtr_860101::Load() {
    AddToBackStack();
    EventPanel::Load();
}

void EventCtr_860101::Fill() {
    dayQuests = EventQuests(GameEvent::Days);
    // Keeps the main quest of each day, whose id is a multiple of dayEventQuests. If that were 5,
    // the ids 5, 10 and 15 would stay, for days 1 to 3.
    std::erase_if(dayQuests, [](const auto& quest) { return quest->event_quest_id % dayEventQuests != 0; });
    dayTapList = ShowRows<EventDayIcon>(*days, dayQuests.size());
    for (const auto& icon : dayTapList) SetClick(icon->object(), {this, &EventCtr_860101::SelectDayTap});

    // The first of the player's own quests gives the closing time for the whole event. Without
    // any, the label keeps its text.
    if (const auto own = OwnEventQuests(GameEvent::Days); !own.empty()) {
        closeTimeLabel->SetText(own[0]->close_time.Text("yyyy/MM/dd") + " " +
                                Message::GetMessage("EVENT_MISSION_NOTICE1"));
    }
    SoundManager::Click();
    // If days 1 to 3 are unlocked and claimed, the index is 3, which shows day 4 with its lock.
    // Once all days are claimed, the minimum holds it at the last day.
    selectedDay = FirstOpenDay().value_or(std::min(UnlockedDays(), dayQuests.size() - 1));
    Refresh();
}

void EventCtr_860101::Refresh() {
    // The count also serves as the number of the latest day: 3 unlocked days give "EVENT_DAY3".
    // This holds as long as the days unlock in order.
    const size_t unlocked = UnlockedDays();
    lastDayLabel->SetText(unlocked > 0 ? Message::GetMessage("EVENT_DAY" + std::to_string(unlocked)) : "");
    RefreshDayEvent();
}

size_t EventCtr_860101::UnlockedDays() const {
    return std::ranges::count_if(
        dayQuests, [](const auto& quest) { return ProgressOf(*quest).state != QuestProgress::Locked; });
}

/// The first unlocked day whose reward hasn't been claimed.
std::optional<size_t> EventCtr_860101::FirstOpenDay() const {
    for (size_t day = 0; day < dayQuests.size(); ++day) {
        const QuestProgress::State state = ProgressOf(*dayQuests[day]).state;
        if (state == QuestProgress::Ongoing || state == QuestProgress::Claimable) return day;
    }
    return std::nullopt;
}

void EventCtr_860101::SelectDayTap(Object* icon) {
    SoundManager::Click();
    // The icon's place among its siblings is taken as the day's index, so the row must hold only
    // day icons, in the order of dayQuests.
    selectedDay = icon->SiblingIndex();
    RefreshDayEvent();
}

void EventCtr_860101::RefreshDayEvent() {
    for (size_t day = 0; day < dayQuests.size(); ++day)
        dayTapList[day]->Refresh(*dayQuests[day], int(day) + 1, day == selectedDay);

    const auto dayQuest = dayQuests.at(selectedDay);
    // The day is captured by value, as the player may have chosen another one before the answer
    // comes. GetRewardEnd compares the two.
    main->Init(dayQuest, {this, [this, day = selectedDay](int result) { GetRewardEnd(day, result); }});
    lockPanel->SetActive(ProgressOf(*dayQuest).state == QuestProgress::Locked);

    auto quests = EventQuests(GameEvent::Days);
    // Leaves the ids between the previous day's main quest and this one. With dayEventQuests at 5
    // and `last` at 10, quests 6 to 9 stay.
    std::erase_if(quests, [last = dayQuest->event_quest_id](const auto& quest) {
        return quest->event_quest_id <= last - dayEventQuests || quest->event_quest_id >= last;
    });
    FillQuestRows(*missions, quests, {this, &EventCtr_860101::RefreshDayEvent});
}

/// Goes on to the next open day, unless the player has gone on already.
void EventCtr_860101::GetRewardEnd(size_t day, int result) {
    // If the panel was closed or another day tapped meanwhile, the selection stays and the page is
    // only redrawn. Otherwise the search begins at the first day, so it can also lead back to an
    // earlier day that is still open.
    const bool isWaiting = Showing() && day == selectedDay;
    const auto next = result == 1 && isWaiting ? FirstOpenDay() : std::nullopt;
    if (next) SoundManager::Click();
    selectedDay = next.value_or(selectedDay);
    RefreshDayEvent();
}
