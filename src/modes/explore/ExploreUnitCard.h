#pragma once

#include "engine/Call.h"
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
    void init(Unit unit, Owned owned, Call<Unit, Owned> action);
    /// Shows the unit unselected; the party mark and what a tap does stay as they are.
    void init(Unit unit, Owned owned);
    void SetClickAction(Call<Unit, Owned, ExploreUnitInfoCtr*> action);
    void SetSelectSpr(bool selected);
    void SetDisabledSpr(bool disabled);

    void OnCreate() override;

private:
    void Draw(Unit unit, Owned owned, bool inParty);
    void UnitSelect();

    Ref<UnitCard> card;
    Ref<Object> goWear;
    Ref<Object> goExplore;
    Ref<Label> labelAmount;
    Ref<Sprite> spriteForeGauge;
    Ref<Object> selectObj; // a card may lack these two
    Ref<Object> disabledObj;
    Call<Unit, Owned> actionUnitSelect;
    Call<Unit, Owned, ExploreUnitInfoCtr*> actionUnitSelect2;
};
