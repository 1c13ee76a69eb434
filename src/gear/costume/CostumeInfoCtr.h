#pragma once

#include "core/model/ReferenceGear.h"
#include "gear/LevelOffers.h"
#include "growth/Prices.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/TwoStateButton.h"

/// One costume: its price or, once it is owned, the buttons that wear and enhance it.
class CostumeInfoCtr : public Component {
public:
    /// Shows all that doesn't depend on a balance.
    void InfoUpdate(std::shared_ptr<Model::r_costume> costume);
    /// Shows all that depends on a balance. `step`: how many levels a tap may buy.
    void CostInfoUpdate(int step);

    void OnCreate() override;

private:
    bool IsOwned() const { return level > 0; }
    bool IsWorn() const;
    bool CanEnhanceWith(int item) const;
    LevelOffer Offer(const LevelUpWay& way, int step);
    void ShowWear();

    void ClickView();
    void BuyCostume(Object* button);
    void BuyResult(int result, const Model::r_costume& costume);
    void CostumeWear(Object* button);
    void WearResult(int result);
    void ClickEnhance(LevelUpWay way);
    void CostumeEnhance(const LevelUpWay& way, int fromLevel);
    void CostumeEnhanceResult(const LevelUpWay& way);

    std::shared_ptr<Model::r_costume> r_costume;
    int level = 0; // 0: not owned
    LevelPrices prices;
    LevelUpWay ways[3];

    WeakRef<Sprite> spriteBox;
    WeakRef<Sprite> spriteCostume;
    WeakRef<Object> goWorn;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelName;
    WeakRef<Label> labelOption;
    WeakRef<Label> labelValue;
    WeakRef<Object> goRaidCoin;
    WeakRef<TwoStateButton> buttonWear;
    WeakRef<PayButton> buttonBuy;
    WeakRef<Sprite> spriteBuyCost;
    WeakRef<Object> goMax;
    AimedSparks sparks;
};
