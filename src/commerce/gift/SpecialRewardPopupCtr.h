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
    BackButtons::Place Place() const override { return BackButtons::InCenterUI; }
    void Reward();
    void AdsReward();
    void AdvertEnded(bool is_ads);
    void Claim(bool isDoubled, bool wasWatched = false);
    void Given(const Model::r_gift_list& gift, int count);

    std::shared_ptr<Model::r_gift_list> r_gift_list;
    UnderWay claim; // while its advert or its request runs
    Ref<RewardBox> plain;
    Ref<RewardBox> doubled;
};
