#include "commerce/mission/TutorialInfoCtr.h"

#include "commerce/mission/TutorialRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/GetRewardLineCtr.h"

COMPONENT(TutorialInfoCtr);

void TutorialInfoCtr::OnCreate() {
    Bind(progress, "Progress");
    Bind(progressName, "Progress/LabelName");
    Bind(labelCount, "Progress/LabelCount");
    Bind(complete, "Complete");
    Bind(completeName, "Complete/LabelName");
    BindClick(this, "Complete", &TutorialInfoCtr::GetReward);
}

void TutorialInfoCtr::Init() {
    EventManager::Ins().AddListener(TUTORIAL_CHECK, {this, &TutorialInfoCtr::OnEvent});
    TutorialProgressCheck();
    CountFromState();
}

void TutorialInfoCtr::PickMission() {
    p_tutorial_mission = CurrentTutorialMission();
    if (!p_tutorial_mission) return;
    r_tutorial_mission =
        FindOne(Data().r_tutorial_mission_list, &Model::r_tutorial_mission::tutorial_mission_id,
                p_tutorial_mission->tutorial_mission_id);
}

void TutorialInfoCtr::TutorialProgressCheck() {
    PickMission();
    const bool isDone = p_tutorial_mission && p_tutorial_mission->complete == Model::REWARD_STATE::COMPLETE;
    complete->SetActive(isDone);
    progress->SetActive(p_tutorial_mission && !isDone);
    if (!p_tutorial_mission) return;
    (isDone ? completeName : progressName)->SetTranslation(r_tutorial_mission->name_tk);
    labelCount->SetText(std::to_string(p_tutorial_mission->cur_count) + "/" +
                        std::to_string(r_tutorial_mission->target_count));
}

// ---- counting

void TutorialInfoCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    TutorialCountUpdate(State::TUTORIAL(parameters[0].Int()), parameters[1].Int());
}

/// Counts what the player did towards the mission before it began, such as levels already reached.
void TutorialInfoCtr::CountFromState() {
    if (!p_tutorial_mission) return;
    if (const auto kind = QuestType(p_tutorial_mission->tutorial_mission_id))
        TutorialCountUpdate(*kind, 0);
    else
        TutorialProgressCheck();
}

void TutorialInfoCtr::TutorialCountUpdate(State::TUTORIAL kind, int count) {
    const auto mission = p_tutorial_mission;
    if (!mission || mission->complete != Model::REWARD_STATE::INCOMPLETE) return;
    if (QuestType(mission->tutorial_mission_id) != kind) return;

    const int target = r_tutorial_mission->target_count;
    mission->cur_count = std::min(CumulativeCount(kind).value_or(mission->cur_count + count), target);
    if (mission->cur_count == target) mission->complete = Model::REWARD_STATE::COMPLETE;
    isReportDue = true;
    SendNext();
}

// ---- requests

void TutorialInfoCtr::GetReward(Object* button) {
    // After a claim the button stays visible until the next mission has been reported to the server.
    if (!p_tutorial_mission || p_tutorial_mission->complete == Model::REWARD_STATE::INCOMPLETE) return;
    SoundManager::Click();
    dueClaim = DisableButtonUntil(*button, this, &TutorialInfoCtr::OnClaimed);
    SendNext();
}

void TutorialInfoCtr::SendNext() {
    if (report) return;
    DataUpdateManager& calls = DataUpdateManager::Ins();
    Model::p_tutorial_mission& mission = *p_tutorial_mission;
    if (std::exchange(isReportDue, false)) {
        calls.TutorialMissionCount(mission.tutorial_mission_id, mission.cur_count, mission.complete,
                                   report.Until(this, &TutorialInfoCtr::OnReported));
    } else if (dueClaim) {
        const int item = r_tutorial_mission->reward;
        const BigInteger total = BalanceWith({item, r_tutorial_mission->reward_count});
        calls.TutorialReward(mission.tutorial_mission_id, item, total, std::exchange(dueClaim, {}));
    }
}

void TutorialInfoCtr::OnReported() {
    TutorialProgressCheck();
    SendNext();
}

void TutorialInfoCtr::OnClaimed(int result) {
    if (result != 1) return;
    AnnounceReward();
    PickMission();
    if (p_tutorial_mission)
        CountFromState();
    else
        TutorialProgressCheck();
}

void TutorialInfoCtr::AnnounceReward() {
    const int item = r_tutorial_mission->reward, count = r_tutorial_mission->reward_count;
    PostBalanceChange(item);
    PostGainEffect({item, count});
    Ui().getRewardLineCtr->GetObject({item, count});
}
