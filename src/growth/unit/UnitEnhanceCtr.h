#pragma once

#include "engine/ui/Table.h"
#include "growth/unit/LargeUnitCard.h"
#include "growth/unit/UnitCostItem.h"
#include "growth/unit/UnitDetailCtr.h"
#include "growth/unit/UnitEffectList.h"
#include "growth/unit/UnitLinkCtr.h"
#include "growth/unit/UnitScreen.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/TwoStateButton.h"

/// The unit popup's first tab: the unit's effects, its next level, and the button that sends it into battle.
/// The link popup and the unit at full size open from here.
class UnitEnhanceCtr : public UnitScreen {
public:
    void Init() override;
    void init(Unit unit, Model::List<Model::p_option> getOptions, Model::List<Model::p_option> joinOptions);
    void Refresh() override;
    void OnHide() override { StopLinkEffect(); }

private:
    void CostInfoUpdate(const Model::p_unit* owned);
    void JoinInfoUpdate(const Model::p_unit* owned);

    void Enhance(Object* button);
    void EnhanceResult(int result, const Model::r_unit& unit, const Owned& owned);
    void Join(Object* button);
    void LinkPopupOpen(Object* button);
    void UnitDetail(Object* target);

    void OnLink(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    Routine LinkEffect();
    void StopLinkEffect();

    Model::List<Model::p_option> p_get_option_list;
    Model::List<Model::p_option> p_join_option_list;

    WeakRef<LargeUnitCard> card;
    WeakRef<UnitEffectList> getEffects;
    WeakRef<UnitEffectList> joinEffects;
    UnitCostItem cost1, cost2;
    WeakRef<Object> goCost;
    WeakRef<TwoStateButton> buttonEnhance;
    WeakRef<TwoStateButton> buttonJoin;
    WeakRef<Object> buttonLink;
    WeakRef<UnitLinkCtr> unitLinkCtr;
    WeakRef<UnitDetailCtr> unitDetailCtr;

    AimedSparks sparks;
    WeakRef<Object> goLinkEffect;
    RoutineHandle linkEffect;
    Tween flip; // of the card
};
