#include "commerce/RewardBox.h"
#include "commerce/event/EventPanel.h"
#include "commerce/event/EventRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/ProgressBar.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

/// The event of the account level: a single quest. Its progress is sent to the server just before the claim.
class EventCtr_860102 : public EventPanel {
public:
    void OnCreate() override;

private:
    void Load() override { OnLoaded(1); }
    void Fill() override;
    void Reward(Object* button);
    void OnClaimed(int result);

    std::shared_ptr<Model::r_event> r_event;
    WeakRef<RewardBox> box;
    WeakRef<Label> labelName;
    WeakRef<ProgressBar> progressBar;
    WeakRef<Label> labelEventCount;
    WeakRef<Object> buttonReward;
    WeakRef<Object> goProgress;
};

COMPONENT(EventCtr_860102);

void EventCtr_860102::OnCreate() {
    EventPanel::OnCreate();
    Bind(box, "Sub/RewardItem");
    Bind(labelName, "Sub/Name");
    Bind(progressBar, "Sub/Progress");
    Bind(labelEventCount, "Sub/Progress/Label");
    Bind(buttonReward, "Sub/RewardButton");
    Bind(goProgress, "Sub/LabelProgress");
    BindClickWithSound(this, "Sub/RewardButton", &EventCtr_860102::Reward);
}

void EventCtr_860102::Fill() {
    r_event = EventQuests(GameEvent::Level).at(0);
    const int target = r_event->target_cnt, level = std::min(Data().p_account->player_level, target);
    box->Show(r_event->reward1, Num::MarkNum(r_event->reward1_count));
    labelName->SetText(Message::GetMessage(r_event->event_quest_name_tk));
    progressBar->SetValue(float(level) / float(std::max(target, 1)));
    labelEventCount->SetText(std::to_string(level) + "/" + std::to_string(target));
    buttonReward->SetActive(level == target);
    goProgress->SetActive(level < target);
}

void EventCtr_860102::Reward(Object* button) {
    const int quest = r_event->event_quest_id;
    const Callback<int> end = DisableButtonUntil(*button, this, &EventCtr_860102::OnClaimed);
    const auto claim = [quest, end] { DataUpdateManager::Ins().GetEventReward(quest, end); };
    DataUpdateManager::Ins().EventCheck(quest, Data().p_account->player_level, false, {this, claim});
}

void EventCtr_860102::OnClaimed(int result) {
    if (result == 1) BackToList();
    AnnounceClaim(GameEvent::Level, result);
}
