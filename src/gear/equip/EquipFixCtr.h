#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/ui/Table.h"

/// The remodelings of the selected equipment.
class EquipFixCtr : public Component {
public:
    /// Adds the remodelings' effects to the player's stats and keeps them up to date.
    void Init();
    void EquipInfoSelectUpdate(const Model::r_equip& selected);

    void OnCreate() override { Bind(table, "ScrollView/Table"); }

private:
    void OptionUpdate();

    WeakRef<Table> table;
};
