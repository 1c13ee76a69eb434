#pragma once

#include "engine/Callback.h"
#include "shell/widgets/UnitCard.h"

/// The card of an owned unit, wherever one is chosen for a task: main/modes/explore/UnitCard.
class ExploreUnitInfoCtr : public Component {
public:
    using Unit = std::shared_ptr<Model::r_unit>;
    using Owned = std::shared_ptr<Model::p_unit>;

    Unit r_unit;
    Owned p_unit;

    /// Shows the unit with its party mark. A tap runs `action`, or that of SetClickAction if `action` is
    /// none.
    void init(Unit unit, Owned owned, Callback<Unit, Owned> action);
    /// Shows the unit unselected; the party mark and what a tap does stay as they are.
    void init(Unit unit, Owned owned);
    void SetClickAction(Callback<Unit, Owned, ExploreUnitInfoCtr*> action);
    void SetSelectSpr(bool selected);
    void SetDisabledSpr(bool disabled);

    void OnCreate() override;

private:
    void Show(Unit unit, Owned owned, bool inParty);
    void UnitSelect();

    WeakRef<UnitCard> card;
    WeakRef<Object> goWear;
    WeakRef<Object> goExplore;
    WeakRef<Label> labelAmount;
    WeakRef<Sprite> spriteForeGauge;
    WeakRef<Object> selectObj; // a card may lack these two
    WeakRef<Object> disabledObj;
    Callback<Unit, Owned> actionUnitSelect;
    Callback<Unit, Owned, ExploreUnitInfoCtr*> actionUnitSelect2;
};
