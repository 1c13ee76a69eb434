#include "shell/services/AdsManager.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/ui/Fades.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "phone/ServiceSettings.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/AdjustManager.h"

#include <map>
#include <nlohmann/json.hpp>

using State::ADJUST_STATE;
using State::ADS_TYPE;

COMPONENT(AdsManager);

/// What is reported when an advert shows, and when its reward is earned.
struct Events {
    ADJUST_STATE click;
    ADJUST_STATE reward;
};

static constexpr Events offlineReward{ADJUST_STATE::CLICK_ADS_OFFLINE_REWARD,
                                      ADJUST_STATE::REWARD_ADS_OFFLINE_REWARD};

/// The adverts whose reward is reported here; for all others, the screens that show them do it.
static const std::map<int, Events> events = {
    {ADS_TYPE::SHOP_DIA, {ADJUST_STATE::CLICK_ADS_SHOP_DIA, ADJUST_STATE::REWARD_ADS_SHOP_DIA}},
    {ADS_TYPE::GOLEM_DUNGEON_ENTRANCE,
     {ADJUST_STATE::CLICK_GOLEMDUNGEON_TICKET, ADJUST_STATE::REWARD_GOLEMDUNGEON_TICKET}},
    {ADS_TYPE::EXPEDITION_ENTRANCE,
     {ADJUST_STATE::CLICK_EXPEDITION_TICKET, ADJUST_STATE::REWARD_EXPEDITION_TICKET}},
    {ADS_TYPE::EVENT_SHOP_PACKAGE_DAILY,
     {ADJUST_STATE::CLICK_ADS_EVENT_SHOP_PACKAGE_DAILY, ADJUST_STATE::REWARD_ADS_EVENT_SHOP_PACKAGE_DAILY}},
    {ADS_TYPE::EVENT_SHOP_PACKAGE_WEEKLY,
     {ADJUST_STATE::CLICK_ADS_EVENT_SHOP_PACKAGE_WEEKLY, ADJUST_STATE::REWARD_ADS_EVENT_SHOP_PACKAGE_WEEKLY}},
    {ADS_TYPE::EVENT_SHOP_PACKAGE_MONTHLY,
     {ADJUST_STATE::CLICK_ADS_EVENT_SHOP_PACKAGE_MONTHLY,
      ADJUST_STATE::REWARD_ADS_EVENT_SHOP_PACKAGE_MONTHLY}},
    {ADS_TYPE::OFFLINE_REWARD, offlineReward},
    {ADS_TYPE::BUILD_TIME, offlineReward},
    {ADS_TYPE::FROG_SHOP_WAFFLE, offlineReward},
    {ADS_TYPE::GUILD_AD, offlineReward},
};

AdsManager& AdsManager::Ins() { return Single<AdsManager>(); }

void AdsManager::OnCreate() {
    if (&Ins() != this) { // back in the start scene, whose file brings another one
        Ins().EndAdvert();
        return object().Destroy();
    }
    World::MakePersistent(object());
    hooks.endLoading = {this, &AdsManager::EndLoadingEffect};
    Bind(panelLoading, "Loading");
    Bind(trnLoading, "Loading/Loading");
}

void AdsManager::OnStart() { CreateAndLoadRewardedAd(); }

// ---- asking for an advert

void AdsManager::Ads_Play(ADS_TYPE _state, Result _actionAdsEnd, Callback<> closedEarly) {
    if (Model::p_buff::CheckEnableDiaAds()) {
        ads_Type = _state;
        actionAdsEnd = std::move(_actionAdsEnd);
        return RewardAds(true);
    }
    Begin(_state, std::move(_actionAdsEnd), closeAction, std::move(closedEarly), events.at(_state).click);
}

void AdsManager::Ads_Gacha(ADJUST_STATE _state, Result _actionAdsEnd, Callback<> _closeAction,
                           Callback<> closedEarly) {
    adsShow = 0;
    Begin(ADS_TYPE::SUMMON, std::move(_actionAdsEnd), std::move(_closeAction), std::move(closedEarly),
          _state);
}

void AdsManager::Ads_ExploreTimeReduce(ADJUST_STATE _state, Result _actionAdsEnd, Callback<> _closeAction,
                                       Callback<> closedEarly) {
    adsShow = 0;
    Begin(ADS_TYPE::TIME_REDUCE, std::move(_actionAdsEnd), std::move(_closeAction), std::move(closedEarly),
          _state);
}

void AdsManager::Ads() {
    Begin(ADS_TYPE::REWARD, actionAdsEnd, closeAction, {}, ADJUST_STATE::CLICK_ADS_SP_REWARD);
}

void AdsManager::Begin(ADS_TYPE type, Result end, Callback<> close, Callback<> closedEarly,
                       ADJUST_STATE click) {
    ads_Type = type;
    actionAdsEnd = std::move(end);
    closeAction = std::move(close);
    onClosedEarly = std::move(closedEarly);
    if (!coAds.Done()) { // this request takes the place of one that still waits
        coAds.Stop();
        EndWaiting();
    }
    if (rewardedAd && rewardedAd->IsLoaded())
        Show(click);
    else
        coAds = Start(CoRequestAds(click));
}

/// Ends the advert that plays or is waited for: the screen that asked for it is gone.
void AdsManager::EndAdvert() {
    coAds.Stop();
    EndWaiting();
    if (RewardedAd::IsOnScreen()) CreateAndLoadRewardedAd();
}

void AdsManager::Show(ADJUST_STATE click) {
    AdjustManager::Ins().AdjustEventSend(click);
    rewardedAd->Show();
}

Routine AdsManager::CoRequestAds(ADJUST_STATE _state) {
    constexpr double timeout = 3; // seconds
    waitPopup = PopupManager::Ins().PopupCommonMsg(Message::GetMessage("ADS_LOADING"), SceneManager::Popup);
    waiting.emplace();
    CreateAndLoadRewardedAd();

    const double end = Clock::RealTime() + timeout;
    co_await Until([this, end] { return rewardedAd->IsLoaded() || Clock::RealTime() > end; });
    EndWaiting();
    if (rewardedAd->IsLoaded()) {
        Show(_state);
    } else {
        RewardAds(false);
        CreateAndLoadRewardedAd();
    }
}

void AdsManager::EndWaiting() {
    PopupManager::Ins().Close(waitPopup);
    waiting.reset();
}

void AdsManager::CreateAndLoadRewardedAd() {
    const std::string unit = ServiceSettings().value("advertUnit", "5180736249015843/7701428935");
    if (rewardedAd) rewardedAd->object().Destroy();
    rewardedAd = RewardedAd::Load(Define::Ins().IsLive() ? unit : "test");
    rewardedAd->OnEarned({this, &AdsManager::HandleUserEarnedReward});
    rewardedAd->OnClosedEarly({this, &AdsManager::HandleClosedEarly});
    rewardedAd->OnFailedToLoad({this, &AdsManager::OnAdFailedToLoad});
    if (!rewarded) std::exchange(closeAction, {})();
}

// ---- its end

void AdsManager::OnAdFailedToLoad(const std::string& why) {
    // Before the login there is no player for whom it could be reported.
    if (Data().p_account) DataUpdateManager::Ins().AdsLoadFail(why);
}

void AdsManager::HandleUserEarnedReward() {
    adsShow = 1;
    rewarded = true;
}

void AdsManager::HandleClosedEarly() {
    Log("advert: closed early");
    actionAdsEnd = {};
    std::exchange(onClosedEarly, {})();
}

void AdsManager::OnFrame() {
    if (std::exchange(rewarded, false)) RewardAds(true);
    UpdateSpinner();
}

void AdsManager::RewardAds(bool _is_ads) {
    onClosedEarly = {};
    if (ads_Type != ADS_TYPE::REWARD) {
        const auto event = events.find(ads_Type);
        std::exchange(actionAdsEnd, {})(_is_ads); // which may ask for the next advert
        if (_is_ads && event != events.end()) AdjustManager::Ins().AdjustEventSend(event->second.reward);
    } else if (_is_ads) {
        constexpr int amount = 50000;
        Data().AddGold(amount, true);
        ShowRewards({Reward(Item::Gold, amount)});
    }
}

// ---- the spinner

void AdsManager::UpdateSpinner() {
    constexpr double longWait = 1; // seconds: most answers come sooner
    const bool isPlayersTurn = PopupManager::Ins().IsOpen() || RewardedAd::IsOnScreen();
    if (isPlayersTurn) lastPlayersTurn = Clock::RealTime();
    const bool isLong = Clock::RealTime() > std::max(ServerWait::Since(), lastPlayersTurn) + longWait;
    const bool isTurning = !c.Done();
    // Once it turns, it goes on until the last answer has come.
    const bool isWaiting = ServerWait::IsAny() && (isLong || isTurning);
    const bool isNeeded = (isLoading || isWaiting) && !isPlayersTurn;
    if (!panelLoading || isNeeded == isTurning) return;
    FadeTo(*panelLoading, isNeeded ? 1 : 0, 0.2f);
    if (isNeeded)
        c = Start(Spin());
    else
        c.Stop();
}

/// Lets the spinner's pictures appear one after the other, again and again.
Routine AdsManager::Spin() {
    const auto sprites = trnLoading->GetInChildren<Sprite>();
    while (true) {
        for (Sprite* sprite : sprites) sprite->SetAlpha(0);
        for (Sprite* sprite : sprites) {
            FadeTo(*sprite, 1, 0.15f);
            co_await RealSeconds(0.15);
        }
    }
}
