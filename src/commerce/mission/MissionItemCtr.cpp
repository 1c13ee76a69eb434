#include "commerce/mission/MissionItemCtr.h"

#include "commerce/mission/MissionRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(MissionItemCtr);

void MissionItemCtr::OnCreate() {
    Bind(labelName, "Progress/Name");
    Bind(bar, "Progress/Bar");
    Bind(labelCurrent, "Progress/Bar/MissionProgressCount/Current");
    Bind(labelMax, "Progress/Bar/MissionProgressCount/Max");
    Bind(box, "MissionItem");
    Bind(rewardButton, "RewardGetButton");
    Bind(cafeButton, "GoCafeButton");
    Bind(progressLabel, "State/NowProgressLabel");
    Bind(completeLabel, "State/CompleteLabel");
    Bind(seal, "Seal");
    BindClickWithSound(this, "RewardGetButton", &MissionItemCtr::RewardButtonClick);
    BindClickWithSound(this, "GoCafeButton", &MissionItemCtr::GoCafe);
}

void MissionItemCtr::InitItem(ClaimCallback claim, Callback<> visit,
                              std::shared_ptr<Model::r_mission> mission) {
    OnClickReward = std::move(claim);
    openCommunity = std::move(visit);
    refMission = std::move(mission);
    playerMission = ShownMissionLevel(Data().p_mission_list, refMission->mission_id);
    box->Show(refMission->item_id, std::to_string(refMission->item_count));
    ShowProgress();
    ShowState();
    object().SetActive(true);
}

bool MissionItemCtr::IsClaimable() const {
    return playerMission && playerMission->get_reward == Model::REWARD_STATE::COMPLETE;
}

void MissionItemCtr::ShowProgress() {
    const auto targetOf = [](const auto& level) {
        return GetMissionTargetCount(level.target_count, level.target_count_unit);
    };
    const std::string target = playerMission ? targetOf(*playerMission) : targetOf(*refMission);
    labelName->SetText(Message::GetMessageWith(refMission->mission_name_tk, target));
    labelMax->SetText(target);
    if (!playerMission) {
        labelCurrent->SetText("0");
        return bar->SetValue(0);
    }
    BigInteger count = BigInteger::FromText(playerMission->current_count);
    if (refMission->mission_id == Mission::AllDaily)
        count = std::min(count, BigInteger(playerMission->target_count));
    labelCurrent->SetText(Num::MarkNum(count));
    const bool isOpen = playerMission->get_reward == Model::REWARD_STATE::INCOMPLETE;
    bar->SetValue(isOpen ? playerMission->GetProgressRatio() : 1);
}

void MissionItemCtr::ShowState() {
    using enum Model::REWARD_STATE;
    const auto state = playerMission ? playerMission->get_reward : INCOMPLETE;
    const bool isVisit = refMission->mission_id == Mission::Community;
    progressLabel->SetActive(state == INCOMPLETE && !isVisit);
    cafeButton->SetActive(state == INCOMPLETE && isVisit);
    rewardButton->SetActive(state == COMPLETE);
    completeLabel->SetActive(state == GET_REWARD);
    seal->SetActive(state == GET_REWARD);
}

void MissionItemCtr::RewardButtonClick() { OnClickReward(playerMission); }

void MissionItemCtr::GoCafe() {
    openCommunity();
    DataUpdateManager::Ins().MissionCheckPlus(Mission::Community, 1);
    if (playerMission) playerMission->ClearCount();
    ShowProgress();
    ShowState();
}
