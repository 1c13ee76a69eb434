#include "modes/explore/ExploreUnitCard.h"

#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

COMPONENT(ExploreUnitInfoCtr);

void ExploreUnitInfoCtr::OnCreate() {
    Bind(card, "");
    Bind(goWear, "SpriteWear");
    Bind(goExplore, "Explore");
    Bind(labelAmount, "Amount/Label");
    Bind(spriteForeGauge, "Amount/ForeGround");
    selectObj = Find("SpriteSelect");
    disabledObj = Find("DisabledBG");
    SetClick(object(), {this, &ExploreUnitInfoCtr::UnitSelect});
}

void ExploreUnitInfoCtr::init(Unit unit, Owned owned, Callback<Unit, Owned> action) {
    const bool inParty = owned->is_join == Model::UnitJoined;
    actionUnitSelect = std::move(action);
    Show(std::move(unit), std::move(owned), inParty);
}

void ExploreUnitInfoCtr::init(Unit unit, Owned owned) {
    Show(std::move(unit), std::move(owned), goWear->Active());
    SetSelectSpr(false);
}

void ExploreUnitInfoCtr::Show(Unit unit, Owned owned, bool inParty) {
    r_unit = std::move(unit);
    p_unit = std::move(owned);
    card->Show(*r_unit, p_unit.get());
    goWear->SetActive(inParty);
    goExplore->SetActive(false);

    constexpr int fullGauge = 5; // copies, whatever the rarity
    labelAmount->SetText(std::to_string(p_unit->amount) + "/" + std::to_string(fullGauge));
    spriteForeGauge->SetFill(float(p_unit->amount) / fullGauge);
    object().SetActive(true);
}

void ExploreUnitInfoCtr::SetClickAction(Callback<Unit, Owned, ExploreUnitInfoCtr*> action) {
    actionUnitSelect2 = std::move(action);
}

void ExploreUnitInfoCtr::SetSelectSpr(bool selected) {
    if (selectObj) selectObj->SetActive(selected);
}

void ExploreUnitInfoCtr::SetDisabledSpr(bool disabled) {
    if (disabledObj) disabledObj->SetActive(disabled);
}

void ExploreUnitInfoCtr::UnitSelect() {
    if (!actionUnitSelect && !actionUnitSelect2) return;
    SoundManager::Click();
    if (actionUnitSelect) return actionUnitSelect(r_unit, p_unit);
    actionUnitSelect2(r_unit, p_unit, this);
}
