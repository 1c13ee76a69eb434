#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The card of a unit: the style <UnitCard>. What a tap does is up to the controller beside it.
class UnitCard : public Component {
public:
    /// Shows what is the same for every player: picture, rarity, class and stars.
    void Show(const Model::r_unit& unit);
    /// Shows a unit with the player's level, copies and marks. It is dark if the player doesn't own it.
    void Show(const Model::r_unit& unit, const Model::p_unit* owned);
    void Select(bool selected) { spriteSelect->SetActive(selected); }

    void OnCreate() override;

private:
    void ShowStars(int grade);

    int shownUnit = 0;
    WeakRef<Object> spriteSelect;
    WeakRef<Object> spriteWear;
    WeakRef<Object> explore;
    WeakRef<Label> labelEnhance;
    WeakRef<Label> labelAmount;
    WeakRef<Sprite> spriteAmount;
    WeakRef<Sprite> spriteUnit;
    WeakRef<Sprite> spriteUnitLink;
};
