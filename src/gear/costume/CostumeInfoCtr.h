#pragma once

#include "core/model/ReferenceGear.h"
#include "gear/GearParts.h"
#include "growth/Prices.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/LitButton.h"
#include "shell/widgets/PayButton.h"

/// One costume: for sale, or owned and then to be worn and enhanced.
class CostumeInfoCtr : public Component {
public:
    /// Shows all that doesn't depend on a balance.
    void InfoUpdate(std::shared_ptr<Model::r_costume> costume);
    /// Shows all that depends on a balance. `step`: how many levels a tap may buy.
    void CostInfoUpdate(int step);

    void OnCreate() override;

private:
    /// One of the currencies that buy levels.
    struct Payment {
        int item_id;
        Ref<PayButton> button;
        LevelOffer offer;
    };

    bool IsOwned() const { return level > 0; }
    bool IsWorn() const;
    bool Takes(const Payment& payment) const;
    LevelOffer Offer(int item_id, int step);
    void ShowWear();

    void ClickView();
    void BuyCostume(Object* button);
    void BuyResult(int result, const Model::r_costume& costume);
    void CostumeWear(Object* button);
    void WearResult(int result);
    void ClickEnhance(Payment payment);
    void CostumeEnhance(const Payment& payment, int fromLevel);
    void CostumeEnhanceResult(const Payment& payment);

    std::shared_ptr<Model::r_costume> r_costume;
    int level = 0; // 0: not owned
    LevelPrices prices;
    Payment payments[3];

    Ref<Sprite> spriteBox;
    Ref<Sprite> spriteCostume;
    Ref<Object> goWorn;
    Ref<Label> labelLevel;
    Ref<Label> labelName;
    Ref<Label> labelOption;
    Ref<Label> labelValue;
    Ref<Object> goRaidCoin;
    Ref<LitButton> buttonWear;
    Ref<PayButton> buttonBuy;
    Ref<Sprite> spriteBuyCost;
    Ref<Object> goMax;
    AimedSparks sparks;
};
