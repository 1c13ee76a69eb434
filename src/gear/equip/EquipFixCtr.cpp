/*
 * Lists the remodelings of the selected equipment and renews the stats when one is bought or
 * raised.
 */
#include "gear/equip/EquipFixCtr.h"

#include "core/state/DataManager.h"
#include "gear/equip/EquipFixInfoCtr.h"
#include "gear/equip/EquipRules.h"
#include "shell/widgets/TableRows.h"

COMPONENT(EquipFixCtr);

void EquipFixCtr::Init() {
    // Equipment from the store may come with remodelings.
    EventManager::Ins().AddListener({EQUIP_REMODELINMG_LEVEL_UP, EQUIP_BUY_REMODELINMG, EQUIP_BUY},
                                    {this, &EquipFixCtr::OptionUpdate});
    RemodelingOptionCal();
}

void EquipFixCtr::OptionUpdate() {
    // Must run before AllOption, so that the totals include the new values.
    RemodelingOptionCal();
    Data().AllOption();
    Post(EQUIP_REMODELING_CAL_COMPLETE, this);
}

void EquipFixCtr::EquipInfoSelectUpdate(const Model::r_equip& selected) {
    const auto& all = Data().r_equip_remodeling_list;
    const auto rows = MakeRows<EquipFixInfoCtr>(table->object(), all.size());
    // Each remodeling gets a row, and rows of other equipment hide themselves, so the table is
    // laid out afterwards.
    for (size_t i = 0; i < all.size(); ++i) rows[i]->Open(all[i], selected);
    table->Reposition();
}
