#pragma once

#include "commerce/RewardBox.h"
#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"

/// Offers a gift of the battle that takes an advert. After ten seconds it is gone.
class GiftAdsPopupCtr : public PopupCtr {
public:
    void Init() override;

    void OnCreate() override;

private:
    struct Gift {
        std::shared_ptr<Model::reward_item> reward_item; // the box doubles a jackpot in it after offering it
        bool isJacpot = false;
        int gift_id = 0;
    };

    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Shown() override { Start(CountDown()); }
    /// A gift that is collected by itself may come while a window is open.
    BackButtons::Place Place() const override { return BackButtons::UnderScreens; }
    Routine CountDown();
    void AdsReward();
    void Claim(const Gift& gift, bool ads, bool wasWatched);

    Gift offer;
    Ref<RewardBox> box;
    Ref<Label> labelMessage;
};
