#pragma once

#include "core/model/Model.h"
#include "engine/ui/Table.h"
#include "modes/explore/ExploreAnimation.h"
#include "modes/explore/ExploreRules.h"
#include "modes/explore/ExploreUnitCard.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/TwoStateButton.h"
#include "shell/widgets/Waiting.h"

class ExploreCtr;

/// One slot of the exploration screen: locked, idle, running or complete, depending on its record and the
/// time.
class ExploreInfoCtr : public Component {
public:
    void init(ExploreCtr& owner, std::shared_ptr<Model::p_explore> record);
    /// Shows the price on the slot's locked view.
    void ShowPrice();

    std::shared_ptr<Model::p_unit> p_unit; // chosen or exploring

private:
    void UISetting();
    void BindButtons();

    // ---- views
    void InfoUpdate();
    void ShowLocked();
    void ShowIdle();
    void ShowChoice();
    void RewardUpdate();
    void Explore();
    void ShowComplete(bool isComplete);
    void ExploreComplete();

    // ---- choices
    bool HasUnitAndTime() const { return p_unit && timeType != noTime; }
    ExploreReward BaseReward() const;
    void UnitSelectOpen();
    void UnitSelect(std::shared_ptr<Model::r_unit> unit, std::shared_ptr<Model::p_unit> owned);
    void TimeSelectOpen();
    void TimeSelect(int time);
    void HelpOpen();

    // ---- requests: ExploreRequests.cpp
    void SlotBuy();
    void StartExplore();
    void ReExploreStart(int unit_id, int time);
    void SeeExploreAd();
    void SpeedUp(bool isEarned);
    void CancelExplore();
    void GetExploreReward();
    void OnClaimed(int unit_id, int time, const ExploreReward& baseReward, ExploreBonus bonus);

    static constexpr int noTime = -1;
    WeakRef<ExploreCtr> screen;
    std::shared_ptr<Model::p_explore> p_explore;
    int timeType = noTime;
    Pending request; // the slot's own request or advert

    WeakRef<Label> labelTitle;
    WeakRef<Object> goLock, goOpen, goExplore;
    WeakRef<Label> labelLock;
    WeakRef<PayButton> buttonBuy;
    WeakRef<ExploreUnitInfoCtr> exploreUnitInfoCtr;
    WeakRef<Object> goCheckUnitSelect, goCheckTimeSelect, goRewardCheck; // shown where nothing is chosen yet
    WeakRef<Label> labelTime, labelStage;
    WeakRef<Table> reward;
    WeakRef<Label> labelMemoryStones, labelFrogCoins;
    WeakRef<TwoStateButton> buttonStart;
    WeakRef<ExploreAnimation> animation;
    WeakRef<Countdown> countdown;
    WeakRef<Object> timePanel, buttonAd, buttonStop, buttonReward;
};
