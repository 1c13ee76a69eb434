#pragma once

#include "growth/unit/CountSelector.h"
#include "growth/unit/LargeUnitCard.h"
#include "growth/unit/UnitScreen.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/LitButton.h"

/// The unit popup's tab that changes spare copies into copies of the next unit up.
class UnitChangeCtr : public UnitScreen {
public:
    void Init() override;
    /// Shows a unit, with as many changes chosen as the copies allow.
    void init(Unit unit);
    void Refresh() override;

private:
    Owned p_unit_next() const;
    int MostChanges() const;
    /// The price in memory stones.
    BigInteger Cost() const { return BigInteger(r_unit->grade) * count->Count(); }
    bool ChangeAble() const;

    void ChangeCountInfoUpdate();
    void ClickChange(Object* button);
    void ChangeResult(int result, const Unit& source, int changes);

    Unit r_unit_next; // none if there is no higher one

    Ref<LargeUnitCard> before;
    Ref<LargeUnitCard> after;
    Ref<Label> labelBeforeUnitAmount;
    Ref<Label> labelAfterUnitAmount;
    Ref<Object> spriteArrow;
    Ref<Object> nonUnit; // shown instead of all these if there is no next unit
    Ref<CountSelector> count;
    Ref<LitButton> buttonChange;
    Ref<Sprite> priceGround;
    Ref<Label> labelCost;
    AimedSparks sparks;
};
