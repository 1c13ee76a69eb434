/*
 * Keeps one piece of equipment selected and shows it in the list, the skill panel and the
 * remodeling panel. Selections, purchases, level-ups and balance changes all end in InfoUpdate,
 * which redraws everything from the current data.
 */
#include "gear/equip/EquipCtr.h"

#include "core/state/DataManager.h"
#include "gear/equip/EquipRules.h"
#include "shell/widgets/TableRows.h"

COMPONENT(EquipCtr);

void EquipCtr::OnCreate() {
    Bind(memoryStoneCtr, "Top/Get");
    Bind(tableEquip, "Equip/ScrollView/Table");
    Bind(equipSkillCtr, "Skill");
    Bind(equipFixCtr, "Fix");
    tabs.Bind(*this, {"Top/ButtonEnhance", "Top/ButtonFix"}, TabRow::gearLook,
              {this, &EquipCtr::ClickTabButton});
    tabs.Select(Enhance);
}

void EquipCtr::Init() {
    // InfoUpdate draws nothing without a selection, so one is made before the events can arrive.
    selected = FirstEquip();
    equipSkillCtr->Init();
    equipFixCtr->Init();
    memoryStoneCtr->Init();
    EventManager& events = EventManager::Ins();
    events.AddListener(EQUIP_SELECT, {this, &EquipCtr::OnSelect});
    events.AddListener({EQUIP_BUY, EQUIP_LIMITBREAK, EQUIP_EFFECT_LEVEL_UP, EQUIP_BUY_REMODELINMG,
                        EQUIP_REMODELINMG_LEVEL_UP, EQUIP_RESOURCE_REFRESH, SET_EQUIP_RESOURCE, SHOP_BUY_END,
                        GET_ITEM, GET_DIA},
                       {this, &EquipCtr::InfoUpdate});
}

void EquipCtr::ClickTabButton(int tab) {
    equipSkillCtr->ShowEffects(tab == Enhance);
    // The panel must be switched before InfoUpdate, which fills it only while it is active.
    equipFixCtr->object().SetActive(tab == Fix);
    InfoUpdate();
}

void EquipCtr::OnSelect(EVENT_TYPE, Component*, const Parameters& parameters) {
    selected = parameters[0].Record<Model::r_equip>();
    // For a piece that isn't owned the tab goes back to Enhance; an owned one keeps the current
    // tab.
    if (OwnedEquip(selected->equip_id)) return InfoUpdate();
    tabs.Select(Enhance);
    ClickTabButton(Enhance);
}

void EquipCtr::InfoUpdate() {
    if (!selected || !Showing()) return;
    const auto& all = Data().r_equip_list;
    const auto cells = ShowRows<EquipInfoCtr>(*tableEquip, all.size());
    // Cells follow the order of the equipment list, and ids decide which one is marked.
    for (size_t i = 0; i < all.size(); ++i)
        cells[i]->GetInfoUpdate(all[i], all[i]->equip_id == selected->equip_id);

    equipSkillCtr->EquipInfoSelectUpdate(selected);
    if (equipFixCtr->object().Active()) equipFixCtr->EquipInfoSelectUpdate(*selected);
}
