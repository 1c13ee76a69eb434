// The slot's requests to the server, one at a time.

#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "modes/explore/ExploreCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"

void ExploreInfoCtr::SlotBuy() {
    if (request) return;
    SoundManager::Click();
    const auto bought = [this](int result) {
        if (result != 1) return;
        PostDiaSpent(this, exploreSlotPrice);
        InfoUpdate();
    };
    DataUpdateManager::Ins().BuyExploreSlot(p_explore->explore_type, request.Until(this, bought));
}

void ExploreInfoCtr::StartExplore() {
    if (request || !HasUnitAndTime()) return;
    SoundManager::Click();
    const auto started = [this, unit_id = p_unit->unit_id](int result) {
        if (result != 1) return;
        Post(EXPLORE_START, this, {unit_id});
        InfoUpdate();
    };
    DataUpdateManager::Ins().StartExplore(p_explore->explore_type, timeType, p_unit->unit_id,
                                          ExploreSeconds(timeType), request.Until(this, started));
}

void ExploreInfoCtr::ReExploreStart(int unit_id, int time) {
    SoundManager::Click();
    const auto answered = [this, unit_id](int) {
        Post(EXPLORE_START, this, {unit_id});
        InfoUpdate(); // running again, or idle since the claim
    };
    DataUpdateManager::Ins().StartExplore(p_explore->explore_type, time, unit_id, ExploreSeconds(time),
                                          request.Until(this, answered));
}

void ExploreInfoCtr::SeeExploreAd() {
    if (request || !HasUnitAndTime() || p_explore->explore != Model::ExploreRunning) return;
    SoundManager::Click();
    if (Model::p_buff::CheckEnableDiaAds()) return SpeedUp(true);
    AdsManager::Ins().Ads_ExploreTimeReduce(State::ADJUST_STATE::CLICK_TIME_REDUCE,
                                            request.Until(this, &ExploreInfoCtr::SpeedUp));
}

void ExploreInfoCtr::SpeedUp(bool isEarned) {
    if (!isEarned) return;
    const auto spedUp = [this](int result) {
        if (result == 1) InfoUpdate();
    };
    DataUpdateManager::Ins().SeeExploreAd(p_explore->explore_type, request.Until(this, spedUp));
}

void ExploreInfoCtr::CancelExplore() {
    if (request || !HasUnitAndTime()) return;
    SoundManager::Click();
    screen->exploreCancelPopupCtr->init(p_explore, {this, &ExploreInfoCtr::InfoUpdate});
}

void ExploreInfoCtr::GetExploreReward() {
    if (request || !HasUnitAndTime()) return;
    SoundManager::Click();
    const ExploreReward baseReward = BaseReward();
    const ExploreBonus bonus = PickExploreBonus(timeType);
    const auto answered = [this, baseReward, bonus, unit_id = p_unit->unit_id, time = timeType](int result) {
        if (result == 1) OnClaimed(unit_id, time, baseReward, bonus);
    };
    // Clicks are blocked, since the popup shows the reward of one slot at a time.
    DataUpdateManager::Ins().GetExploreReward(
        p_explore->explore_type, BalanceWith({Item::MemoryStone, baseReward.memoryStones}),
        baseReward.frogCoins, bonus.item, bonus.amount, BlockClicksUntil(this, answered));
}

void ExploreInfoCtr::OnClaimed(int unit_id, int time, const ExploreReward& baseReward, ExploreBonus bonus) {
    screen->exploreAddRewardPopupCtr->init({{{Item::MemoryStone, baseReward.memoryStones},
                                             {Item::FrogCoin, baseReward.frogCoins},
                                             {bonus.item, bonus.amount}}},
                                           {this, &ExploreInfoCtr::InfoUpdate},
                                           {this, [this, unit_id, time] { ReExploreStart(unit_id, time); }});
    CountMission({std::make_shared<Model::reward_item>(Item::FrogCoin, baseReward.frogCoins)});
    Post(EXPLORE_END, this, {unit_id});
}
