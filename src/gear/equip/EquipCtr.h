#pragma once

#include "engine/ui/Table.h"
#include "gear/equip/EquipFixCtr.h"
#include "gear/equip/EquipInfoCtr.h"
#include "gear/equip/EquipSkillCtr.h"
#include "gear/equip/MemoryStoneCtr.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// The equipment's tab: all pieces, of which one is selected, and beside them its effects or its remodelings.
class EquipCtr : public ScreenCtr {
public:
    /// Adds the equipment's effects to the player's stats and keeps them up to date.
    void Init() override;

    void OnCreate() override;
    void OnShow() override { InfoUpdate(); }

private:
    enum Tab { Enhance, Fix };
    void ClickTabButton(int tab);
    void OnSelect(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    /// Shows the whole tab anew.
    void InfoUpdate();

    std::shared_ptr<Model::r_equip> selected;
    TabRow tabs;
    WeakRef<Table> tableEquip;
    WeakRef<EquipSkillCtr> equipSkillCtr;
    WeakRef<EquipFixCtr> equipFixCtr;
    WeakRef<MemoryStoneCtr> memoryStoneCtr;
};
