#pragma once

#include "commerce/RewardBox.h"
#include "core/model/Model.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/Waiting.h"

/// Offers the timed gift: as it is, or doubled in return for an advert.
class SpecialRewardPopupCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;

    void OnCreate() override;

private:
    BackStack::Layer BackLayer() const override { return BackStack::InCenterUI; }
    void Reward();
    void AdsReward();
    void OnAdvertEnded(bool is_ads);
    void Claim(bool isDoubled, bool wasWatched = false);
    void OnClaimed(const Model::r_gift_list& gift, int count);

    std::shared_ptr<Model::r_gift_list> r_gift_list;
    Pending claim; // while its advert or its request runs
    WeakRef<RewardBox> plain;
    WeakRef<RewardBox> doubled;
};
