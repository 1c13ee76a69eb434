#include "commerce/gift/SpecialRewardPopupCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/AdjustManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(SpecialRewardPopupCtr);

void SpecialRewardPopupCtr::OnCreate() {
    Bind(plain, "Reward1/Item");
    Bind(doubled, "Reward2/Item");
    BindClick(this, "Close", &SpecialRewardPopupCtr::ClickClose);
    BindClick(this, "Reward1/ButtonReward", &SpecialRewardPopupCtr::Reward);
    BindClick(this, "Reward2/ButtonReward", &SpecialRewardPopupCtr::AdsReward);
}

void SpecialRewardPopupCtr::Init() {
    EventManager::Ins().AddListener(SPECIALREWARD_POPUP_OPEN, {this, &SpecialRewardPopupCtr::Open});
}

void SpecialRewardPopupCtr::Open() {
    const int id = Data().p_special_gift->gift_id;
    r_gift_list = FindOne(Data().r_gift_list, &Model::r_gift_list::gift_id, id);
    plain->Show(r_gift_list->item_id, "x" + std::to_string(r_gift_list->amount));
    doubled->Show(r_gift_list->item_id, "x" + std::to_string(2 * r_gift_list->amount));
    PopupCtr::Open();
}

void SpecialRewardPopupCtr::Reward() {
    if (claim) return;
    SoundManager::Click();
    Claim(false);
}

void SpecialRewardPopupCtr::AdsReward() {
    if (claim) return;
    SoundManager::Click();
    SceneManager::Ins().BackKeyStateChange(false);
    if (Model::p_buff::CheckEnableDiaAds()) return Claim(true);

    const auto closedEarly = [] { SceneManager::Ins().BackKeyStateChange(true); };
    AdsManager::Ins().Ads_Gacha(State::ADJUST_STATE::CLICK_ADS_SP_REWARD,
                                claim.Until(this, &SpecialRewardPopupCtr::OnAdvertEnded), {},
                                {this, closedEarly});
}

/// Pays the doubled gift, even if there was no advert to be had.
void SpecialRewardPopupCtr::OnAdvertEnded(bool is_ads) { Claim(true, is_ads); }

void SpecialRewardPopupCtr::Claim(bool isDoubled, bool wasWatched) {
    const auto gift = r_gift_list;
    const int count = isDoubled ? 2 * gift->amount : gift->amount;
    const auto end = [=, this](int result) {
        if (isDoubled) SceneManager::Ins().BackKeyStateChange(true);
        if (wasWatched) AdjustManager::Ins().AdjustEventSend(State::ADJUST_STATE::REWARD_ADS_SP_REWARD);
        if (result == 1) OnClaimed(*gift, count);
    };
    DataUpdateManager::Ins().SpecialRewardGift(
        gift->gift_id, gift->item_id, BalanceWith({gift->item_id, count}), isDoubled, claim.Until(this, end));
}

void SpecialRewardPopupCtr::OnClaimed(const Model::r_gift_list& gift, int count) {
    Close();
    for (const EVENT_TYPE type : {GET_DIA, GET_GOLD, GET_GIFT, GET_ITEM}) Post(type, this);
    Post(GET_SPECIALREWARD, this, {Model::List<Model::reward_item>{::Reward(gift.item_id, count)}});

    // Missions count the plain amount, and no gold, elixir or waffles from here.
    const int item = gift.item_id;
    if (item != Item::Gold && item != Item::Elixir && item != Item::FrogCoin)
        CountMission({::Reward(item, gift.amount)});
}
