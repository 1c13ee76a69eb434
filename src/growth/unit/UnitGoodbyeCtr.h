#pragma once

#include "growth/unit/LargeUnitCard.h"
#include "growth/unit/UnitScreen.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/CountSelector.h"
#include "shell/widgets/TwoStateButton.h"

/// The unit popup's tab that releases spare copies for a reward.
class UnitGoodbyeCtr : public UnitScreen {
public:
    void Init() override;
    /// Shows a unit, with every spare copy chosen.
    void init(Unit unit);
    void Refresh() override;

private:
    BigInteger Reward() const { return BigInteger(r_unit->sell_cost) * count->Count(); }
    void ChangeCountInfoUpdate();
    void ClickGoodbye(Object* button);
    void GoodbyeResult(int result, const Owned& owned, int copies);

    WeakRef<LargeUnitCard> card;
    WeakRef<CountSelector> count;
    WeakRef<Label> labelUnitAmount;
    WeakRef<Sprite> spriteItemBox;
    WeakRef<Sprite> spriteItem;
    WeakRef<Label> labelItemAmount;
    WeakRef<TwoStateButton> buttonChange;
    AimedSparks sparks;
};
