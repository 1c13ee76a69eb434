#pragma once

#include "core/state/ClickBlock.h"
#include "core/state/State.h"
#include "engine/Object.h"
#include "engine/ui/Panel.h"
#include "phone/RewardedAd.h"

#include <optional>

/// Adverts that bring a reward, and the spinner that turns while the player waits. Its object comes with the
/// start scene, where the spinner stands, and survives it.
class AdsManager : public Component {
public:
    static AdsManager& Ins();

    /// Gets whether the reward was earned. After an advert closed early, `closedEarly` runs instead.
    using Result = Callback<bool>;

    /// Shows an advert, waiting up to three seconds for one to load. With the pass that skips adverts, the
    /// reward is earned at once.
    void Ads_Play(State::ADS_TYPE _state, Result _actionAdsEnd, Callback<> closedEarly = {});
    /// Shows an advert for a summon or a gift. `_state` is reported when it shows. `_closeAction` runs when
    /// an advert next begins to load, which may be this one, unless another Ads_Gacha or
    /// Ads_ExploreTimeReduce has replaced it by then.
    void Ads_Gacha(State::ADJUST_STATE _state, Result _actionAdsEnd, Callback<> _closeAction = {},
                   Callback<> closedEarly = {});
    void Ads_ExploreTimeReduce(State::ADJUST_STATE _state, Result _actionAdsEnd, Callback<> _closeAction = {},
                               Callback<> closedEarly = {});
    /// Shows an advert for a little gold. Never called by the game, but agreed on with others.
    void Ads();

    int adsShow = 0; // 1: the last reward came from an advert; the battle's gift box reports it

    // ---- the spinner, which also shows when the player has waited for a server for a second
    void LoadEffect() { isLoading = true; }
    void EndLoadingEffect() { isLoading = false; }

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void Begin(State::ADS_TYPE type, Result end, Callback<> close, Callback<> closedEarly,
               State::ADJUST_STATE click);
    void EndAdvert();
    void Show(State::ADJUST_STATE click);
    void CreateAndLoadRewardedAd();
    Routine CoRequestAds(State::ADJUST_STATE _state);
    void EndWaiting();
    void OnAdFailedToLoad(const std::string& why);
    void HandleUserEarnedReward();
    void HandleClosedEarly();
    void RewardAds(bool _is_ads);
    void UpdateSpinner();
    Routine Spin();

    WeakRef<RewardedAd> rewardedAd;
    State::ADS_TYPE ads_Type = State::ADS_TYPE::REWARD;
    Result actionAdsEnd;
    Callback<> closeAction;
    Callback<> onClosedEarly;
    bool rewarded = false; // the reward was earned since the last frame
    RoutineHandle coAds;
    WeakRef<Object> waitPopup;
    std::optional<ClickBlock> waiting;

    WeakRef<Panel> panelLoading;
    WeakRef<Object> trnLoading;
    RoutineHandle c;
    bool isLoading = false;
    double lastPlayersTurn = 0; // when a popup or an advert last showed, by Clock::RealTime
};
