#pragma once

#include "growth/unit/LargeUnitCard.h"
#include "growth/unit/UnitScreen.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/CountSelector.h"
#include "shell/widgets/TwoStateButton.h"

/// The unit popup's tab that changes spare copies into copies of the next unit up.
class UnitChangeCtr : public UnitScreen {
public:
    void Init() override;
    /// Shows a unit, with as many changes chosen as the copies allow.
    void init(Unit unit);
    void Refresh() override;

private:
    Owned p_unit_next() const;
    int MaxChanges() const;
    /// The price in memory stones.
    BigInteger Cost() const { return BigInteger(r_unit->grade) * count->Count(); }
    bool ChangeAble() const;

    void ChangeCountInfoUpdate();
    void ClickChange(Object* button);
    void ChangeResult(int result, const Unit& source, int changes);

    Unit r_unit_next; // none if there is no higher one

    WeakRef<LargeUnitCard> before;
    WeakRef<LargeUnitCard> after;
    WeakRef<Label> labelBeforeUnitAmount;
    WeakRef<Label> labelAfterUnitAmount;
    WeakRef<Object> spriteArrow;
    WeakRef<Object> nonUnit; // shown instead of all these if there is no next unit
    WeakRef<CountSelector> count;
    WeakRef<TwoStateButton> buttonChange;
    WeakRef<Sprite> priceGround;
    WeakRef<Label> labelCost;
    AimedSparks sparks;
};
