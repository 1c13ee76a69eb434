/*
 * A row that holds the guild's record of a treasure beside its fixed table row, and derives its
 * texts, price and button from the two.
 */
#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/widgets/PayButton.h"

/// One treasure of the guild: what it gives, and what its next level costs.
class TreasureItemCtr : public Component {
public:
    void OnCreate() override;
    void Init(std::shared_ptr<Model::p_guild_treasure> treasure);
    // A treasure at its maximum keeps the maximum button; the others change to the disabled one
    // until the next Init.
    void SetButtonDisable() { ShowButton(false); }
    void EnhanceEffectPlay();

private:
    void ShowPrice(const Object& button);
    void ShowButton(bool isUseable);
    bool IsAtMaximum() const { return treasuerInfo->treasure_level >= refTreasuer->max_level; }
    bool CanPay() const;
    bool MayRaise() const;
    void ClickUseableButton();

    // Both records are null until Init has run, and the methods below it use them unchecked.
    std::shared_ptr<Model::p_guild_treasure> treasuerInfo;
    std::shared_ptr<Model::r_guild_treasure> refTreasuer;
    WeakRef<Sprite> treasureSprite;
    WeakRef<Label> levelLabel;
    WeakRef<Label> treasuerNameLabel;
    WeakRef<Label> treasureEffect2;
    WeakRef<Object> goUseableButton;
    WeakRef<PayButton> disableButton;
    WeakRef<Object> goMaxLevelButton;
    WeakRef<Object> enhanceEffect;
};
