#include "growth/unit/UnitListCtr.h"

#include "battle/BattleSceneManager.h"
#include "core/state/DataManager.h"
#include "growth/unit/UnitOptions.h"
#include "shell/widgets/TableRows.h"

COMPONENT(UnitListCtr);

void UnitListCtr::Init() {
    UnitOptionCal();
    for (EVENT_TYPE type :
         {UNIT_POPUP_OPEN, UNIT_POPUP_CLOSE, UNIT_ENHANCE, UNIT_JOIN, UNIT_LINK, UNIT_CHANGE, UNIT_GOODBYE,
          GACHA, GACHA_SUMMON, EXPLORE_START, EXPLORE_CANCEL, EXPLORE_END, GET_ITEM})
        EventManager::Ins().AddListener(type, {this, &UnitListCtr::OnEvent});
}

void UnitListCtr::Open() {
    if (unitCtrList.empty()) UISetting();
    for (const auto& card : unitCtrList) card->Refresh();
    ScreenCtr::Open();
}

void UnitListCtr::UISetting() {
    tabs.Bind(*this, {"Button/ButtonAttack", "Button/ButtonDeffence"}, TabRow::listLook,
              {this, &UnitListCtr::TabClick});
    tabs.Select(0);
    Bind(table, "ScrollView/Table");
    Bind(unitPopupCtr, "UnitPopup");
    unitPopupCtr->Init();
    const auto& units = Data().r_unit_list;
    unitCtrList = MakeRows<UnitInfoCtr>(table->object(), units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        unitCtrList[i]->init(units[i]);
        unitCtrList[i]->ClassFilter(true);
    }
    table->Reposition();
}

void UnitListCtr::TabClick(int tab) {
    if (tab == openTab) return;
    openTab = tab;
    for (const auto& card : unitCtrList) card->ClassFilter(tab == 0);
    table->Reposition();
}

void UnitListCtr::OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    if (type == UNIT_POPUP_OPEN || type == UNIT_POPUP_CLOSE) {
        for (const auto& card : unitCtrList) card->Select(type == UNIT_POPUP_OPEN && card.Get() == sender);
        return;
    }
    for (const auto& card : unitCtrList) card->Refresh();
    switch (type) {
    case UNIT_ENHANCE:
    case UNIT_LINK:
        UnitChanged(parameters);
        break;
    case UNIT_JOIN:
    case UNIT_CHANGE:
    case GACHA:
    case GACHA_SUMMON:
        UnitOptionCal();
        Post(UNIT_OPTION_CAL_COMPLETE, this);
        break;
    default:
        break;
    }
    if (type == UNIT_JOIN || type == UNIT_LINK) BattleSceneManager::Ins().SetJoinUnits();
}

/// Called when one unit has become stronger: the battle works out only the stats that this unit affects, and
/// its popup is updated if it's still open.
void UnitListCtr::UnitChanged(const Parameters& parameters) {
    UnitOptionCal();
    Post(UNIT_OPTION_CAL_COMPLETE_LIST, this, {parameters[1]});
    const int unit = parameters[0].Record<Model::p_unit>()->unit_id;
    for (const auto& card : unitCtrList)
        if (card->r_unit->unit_id == unit && unitPopupCtr->Shows(unit)) card->ShowPopup();
}
