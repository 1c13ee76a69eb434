/*
 * Gives each exploration record a row of its own and lends the rows this window's popups. Open
 * hands out the records, and Refresh and SelectUnit then go through the same rows.
 */
#include "modes/explore/ExploreCtr.h"

#include "core/state/DataManager.h"
#include "shell/UIManager.h"
#include "shell/widgets/TableRows.h"

#include <algorithm>

COMPONENT(ExploreCtr);

void ExploreCtr::OnCreate() {
    ModeWindow::OnCreate();
    Bind(table, "List/Table");
    Bind(exploreUnitListCtr, "UnitList");
    Bind(exploreTimeSelectCtr, "Popup/TimeSelect");
    Bind(exploreAddRewardPopupCtr, "Popup/RewardPopup_Add");
    Bind(exploreCancelPopupCtr, "Popup/ExploreCancel");
    Bind(helpPopup, "Popup/Help");
    BindClick(helpPopup.Get(), "CloseButton", &PopupCtr::ClickClose);
}

void ExploreCtr::Open() {
    ModeWindow::Open(); // first, since the slots' animations start only while they show
    auto& slots = Data().p_explore_list;
    // This reorders the player's own list, as slots is a reference to it. Code that needs a
    // certain record has to look it up by type, not by position.
    std::ranges::stable_sort(slots, {}, [](const auto& slot) { return slot->explore_type; });
    exploreInfoCtrList = MakeRows<ExploreInfoCtr>(table->object(), slots.size());
    for (size_t i = 0; i < slots.size(); ++i) exploreInfoCtrList[i]->init(*this, slots[i]);
    table->Reposition();
}

void ExploreCtr::ClickClose(Object* button) {
    ModeWindow::ClickClose(button);
    Ui().ContentsOpen();
}

std::vector<int> ExploreCtr::SelectUnit() const {
    std::vector<int> units;
    // Slots without a unit add nothing, so the result can be empty or shorter than the list of
    // slots.
    for (const auto& slot : exploreInfoCtrList)
        if (slot->p_unit) units.push_back(slot->p_unit->unit_id);
    return units;
}

void ExploreCtr::Refresh() {
    for (const auto& slot : exploreInfoCtrList) slot->ShowPrice();
}
