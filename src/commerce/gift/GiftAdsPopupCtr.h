#pragma once

#include "commerce/RewardBox.h"
#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"

/// Offers a gift of the battle in return for an advert. Closes by itself after ten seconds.
class GiftAdsPopupCtr : public PopupCtr {
public:
    void Init() override;

    void OnCreate() override;

private:
    struct Gift {
        std::shared_ptr<Model::reward_item> reward_item; // if a jackpot, GiftBox doubles it after the offer
        bool isJacpot = false;
        int gift_id = 0;
    };

    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnOpened() override { Start(CountDown()); }
    /// The back key closes open screens before this popup, which may come while one is open: some gifts are
    /// collected automatically.
    BackStack::Layer BackLayer() const override { return BackStack::UnderScreens; }
    Routine CountDown();
    void AdsReward();
    void Claim(const Gift& gift, bool ads, bool wasWatched);

    Gift offer;
    WeakRef<RewardBox> box;
    WeakRef<Label> labelMessage;
};
