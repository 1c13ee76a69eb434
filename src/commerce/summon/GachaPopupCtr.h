#pragma once

#include "commerce/summon/GachaCtr.h"
#include "commerce/summon/GachaEffects.h"
#include "commerce/summon/MileageBar.h"
#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// The summon screen: a tab each for attackers, defenders and ancient equipment.
class GachaPopupCtr : public PopupCtr {
public:
    void Open() override;
    /// Updates prices and free draws; the main scene calls it every second.
    void Refresh() override;
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void BindPanel(int origin, const std::string& name, const std::string& help, const std::string& rates);
    void ClickTab(int tab);
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    struct Tab {
        int origin;
        WeakRef<Object> panel;
        WeakRef<MileageBar> mileage;
        std::vector<GachaCtr*> rows;
    };
    std::vector<Tab> tabs;
    int openTab = 0;
    TabRow tabButtons;

    WeakRef<Object> goLockContentsObj;
    WeakRef<UnitGachaEffect> goUnitGachaEffect;
    WeakRef<EquipGachaEffect> goEquipGachaEffect;
};
