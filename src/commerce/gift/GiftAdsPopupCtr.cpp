#include "commerce/gift/GiftAdsPopupCtr.h"

#include "battle/GiftBox.h"
#include "battle/RewardSaver.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "shell/MainSceneState.h"
#include "shell/services/AdjustManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(GiftAdsPopupCtr);

void GiftAdsPopupCtr::OnCreate() {
    Bind(box, "Reward");
    Bind(labelMessage, "LabelMessage");
    BindClick(this, "Close", &GiftAdsPopupCtr::ClickClose);
    BindClickWithSound(this, "ButtonReward", &GiftAdsPopupCtr::AdsReward);
}

void GiftAdsPopupCtr::Init() {
    EventManager::Ins().AddListener(GIFT_REWARD_POPUP_OPEN, {this, &GiftAdsPopupCtr::OnEvent});
    EventManager::Ins().AddListener({GOLEMDUNGEON_JOIN, ARENA_BATTLE_JOIN, EXPEDITION_JOIN, GUILDRAID_JOIN},
                                    {this, &GiftAdsPopupCtr::Close});
}

void GiftAdsPopupCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    if (mainScene.mode != Mode::Stage) return; // the player left while its box was flying
    offer = {parameters[0].Record<Model::reward_item>(), parameters[1].Flag(), parameters[2].Int()};
    box->Show(offer.reward_item->item_id, "x" + Num::MarkNum(offer.reward_item->item_count));
    Open();
}

Routine GiftAdsPopupCtr::CountDown() {
    constexpr int secondsToDecide = 10;
    for (int left = secondsToDecide; left > 0; --left) {
        labelMessage->SetText(Message::GetMessage("GIFT_REWARD_MESSAGE", {std::to_string(left)}));
        co_await Seconds(1);
    }
    Close();
}

void GiftAdsPopupCtr::AdsReward() {
    Close();
    if (Data().p_buff->epi_qz_ad_buff >= ServerNow()) return Claim(offer, true, false);

    // Copied into the callback, because the next gift may be on offer when the advert ends.
    const auto ended = [this, gift = offer](bool is_ads) {
        Claim(gift, AdsManager::Ins().adsShow == 1, is_ads);
    };
    AdsManager::Ins().Ads_Gacha(State::ADJUST_STATE::CLICK_ADS_EPI,
                                BlockClicksUntil(this, ended, ClickBlock::Playing));
}

void GiftAdsPopupCtr::Claim(const Gift& gift, bool ads, bool wasWatched) {
    const auto end = [gift, wasWatched](bool isSaved) {
        if (wasWatched) AdjustManager::Ins().AdjustEventSend(State::ADJUST_STATE::REWARD_ADS_EPI);
        if (isSaved) GiftBox::OnGiven(gift.reward_item, gift.isJacpot);
    };
    RewardSaver::Ins().SaveGift(gift.reward_item, gift.gift_id, gift.isJacpot, ads, {this, end});
}
