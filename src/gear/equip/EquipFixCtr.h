#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/ui/Table.h"

/// The remodelings of the selected equipment.
class EquipFixCtr : public Component {
public:
    /// From here on the player's stats hold what the remodelings add.
    void Init();
    void EquipInfoSelectUpdate(const Model::r_equip& selected);

    void OnCreate() override { Bind(table, "ScrollView/Table"); }

private:
    void OptionUpdate();

    Ref<Table> table;
};
