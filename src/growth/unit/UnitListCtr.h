#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "growth/unit/UnitInfoCtr.h"
#include "growth/unit/UnitPopupCtr.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// The partners' tab: a card for each unit of the game. From the start of the main scene on, it also adds up
/// what the player's units bring to the stats.
class UnitListCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;

private:
    void UISetting();
    void TabClick(int tab);
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void UnitChanged(const Parameters& parameters);

    std::vector<WeakRef<UnitInfoCtr>> unitCtrList; // empty until the tab is opened for the first time
    TabRow tabs;
    int openTab = 0; // 0: attackers, 1: defenders
    WeakRef<Table> table;
    WeakRef<UnitPopupCtr> unitPopupCtr;
};
