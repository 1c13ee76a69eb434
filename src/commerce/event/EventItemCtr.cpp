#include "commerce/event/EventItemCtr.h"

#include "commerce/event/EventPanel.h"
#include "core/state/Message.h"
#include "engine/ui/Table.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

/// A quest of the point event has its reward on the button, which is grey until it can be claimed.
class EventPointItemCtr : public EventItemCtr {
    void ShowState(QuestProgress::State state) override {
        for (const std::string button : {"ButtonProgress", "Button"}) {
            Find<Sprite>(button + "/Icon")->SetSprite(std::to_string(r_event->reward1));
            Find<Label>(button + "/Amount")->SetText(GroupedNumber(r_event->reward1_count));
        }
        Find("ButtonProgress")->SetActive(state == QuestProgress::Locked || state == QuestProgress::Ongoing);
        goReward->SetActive(state == QuestProgress::Claimable);
        labelStatus->object().SetActive(state == QuestProgress::Claimed);
    }
};

COMPONENT(EventItemCtr);
COMPONENT(EventPointItemCtr);

void FillQuestRows(Table& table, const Model::List<Model::r_event>& quests, Callback<int> claimed) {
    const auto rows = ShowRows<EventItemCtr>(table, quests.size());
    for (size_t i = 0; i < quests.size(); ++i) rows[i]->Init(quests[i], claimed);
}

void EventItemCtr::OnCreate() {
    Bind(labelQuestName, "Title");
    Bind(progressBar, "Progress");
    Bind(labelCnt, "Progress/Label");
    Bind(labelStatus, "Status");
    Bind(goReward, "Button");
    BindClickWithSound(this, "Button", &EventItemCtr::Reward);
}

void EventItemCtr::Init(std::shared_ptr<Model::r_event> quest, Callback<int> claimed) {
    r_event = std::move(quest);
    onClaimed = std::move(claimed);
    SetData();
}

void EventItemCtr::SetData() {
    const QuestProgress progress = ProgressOf(*r_event);
    labelQuestName->SetText(Message::GetMessage(r_event->event_quest_name_tk));
    labelCnt->SetText(std::to_string(progress.count) + " / " + std::to_string(r_event->target_cnt));
    progressBar->SetValue(progress.ratio);
    ShowState(progress.state);
}

static std::string_view QuestStatusKey(int event_id, QuestProgress::State state) {
    const bool isDays = event_id == GameEvent::Days;
    if (state == QuestProgress::Claimed) return isDays ? "GUILD_EXPEDITION_FINISH" : "TUTORIAL_COMPLETE";
    return state == QuestProgress::Locked && isDays ? "EVENT_LOCKED" : "COMMON_ONGOING";
}

void EventItemCtr::ShowState(QuestProgress::State state) {
    Find<RewardBox>("Item")->Show(r_event->reward1, CountText(GroupedNumber(r_event->reward1_count)));
    if (const auto second = Find<RewardBox>("Item2")) // only for a whole day's quest
        second->Show(r_event->reward2, CountText(GroupedNumber(r_event->reward2_count)));
    goReward->SetActive(state == QuestProgress::Claimable);
    labelStatus->object().SetActive(state != QuestProgress::Claimable);
    labelStatus->SetText(Message::GetMessage(QuestStatusKey(r_event->event_id, state)));
    labelStatus->SetColor(Color::Hex(state == QuestProgress::Claimed ? 0x019c8b : 0x6b6170));
}

void EventItemCtr::Reward(Object* button) {
    // By the time of the answer, the row may show another quest.
    const auto answered = [this, event = r_event->event_id, claimed = onClaimed](int result) {
        AnnounceClaim(event, result);
        SetData();
        claimed(result);
    };
    DataUpdateManager::Ins().GetEventReward(r_event->event_quest_id,
                                            DisableButtonUntil(*button, this, answered));
}
