#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The looks of the style <UnitCard>. What a tap does is up to the controller beside it.
class UnitCard : public Component {
public:
    /// The unit as such: picture, rarity, class and stars.
    void Show(const Model::r_unit& unit);
    /// With the player's level, copies and marks; dark when it isn't owned.
    void Show(const Model::r_unit& unit, const Model::p_unit* owned);
    void Select(bool selected) { spriteSelect->SetActive(selected); }

    void OnCreate() override;

private:
    void ShowStars(int grade);

    int shownUnit = 0;
    Ref<Object> spriteSelect;
    Ref<Object> spriteWear;
    Ref<Object> explore;
    Ref<Label> labelEnhance;
    Ref<Label> labelAmount;
    Ref<Sprite> spriteAmount;
    Ref<Sprite> spriteUnit;
    Ref<Sprite> spriteUnitLink;
};
