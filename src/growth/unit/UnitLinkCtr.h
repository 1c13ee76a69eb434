#pragma once

#include "growth/unit/LargeUnitCard.h"
#include "growth/unit/UnitCostItem.h"
#include "growth/unit/UnitScreen.h"
#include "shell/widgets/TwoStateButton.h"

/// The popup that links a unit: shows its card before and after, and the two prices.
class UnitLinkCtr : public UnitScreen {
public:
    void Init() override;
    /// Opens the popup for a unit.
    void init(Unit unit);
    void Refresh() override;

private:
    bool LinkAble() const;
    void Link(Object* button);
    void LinkResult(int result, const Model::r_unit& unit, const Owned& owned);

    WeakRef<LargeUnitCard> before;
    WeakRef<LargeUnitCard> after;
    UnitCostItem cost1, cost2;
    WeakRef<TwoStateButton> buttonLink;
};
