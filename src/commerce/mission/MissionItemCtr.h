#pragma once

#include "commerce/RewardBox.h"
#include "core/model/Model.h"
#include "engine/ui/ProgressBar.h"

/// One mission, at the level that the player has reached.
class MissionItemCtr : public Component {
public:
    using ClaimCallback = Callback<std::shared_ptr<Model::p_mission>>;

    /// `mission` is the mission's first level. Its reward is shown for all levels.
    void InitItem(ClaimCallback claim, Callback<> visit, std::shared_ptr<Model::r_mission> mission);
    bool IsClaimable() const;

    void OnCreate() override;

private:
    void ShowProgress();
    void ShowState();
    void RewardButtonClick();
    void GoCafe();

    std::shared_ptr<Model::r_mission> refMission;
    std::shared_ptr<Model::p_mission> playerMission; // none: the player doesn't have it
    ClaimCallback OnClickReward;
    Callback<> openCommunity;

    WeakRef<Label> labelName;
    WeakRef<ProgressBar> bar;
    WeakRef<Label> labelCurrent;
    WeakRef<Label> labelMax;
    WeakRef<RewardBox> box;
    WeakRef<Object> rewardButton;
    WeakRef<Object> cafeButton;
    WeakRef<Object> progressLabel;
    WeakRef<Object> completeLabel;
    WeakRef<Object> seal;
};
