#include "growth/skill/OrvanSkillCtr.h"

#include "core/state/DataManager.h"
#include "shell/widgets/ItemBalance.h"
#include "shell/widgets/TableRows.h"

COMPONENT(OrvanSkillCtr);

void OrvanSkillCtr::Init() { SkillOptionCal(); }

void OrvanSkillCtr::UISetting() {
    Bind(filter, "Top/MaxButton");
    Bind(scrollView, "Bottom/ScrollView");
    Bind(grid, "Bottom/ScrollView/Grid");
    tabs.Bind(*this, {"Top/LevelUpOne", "Top/LevelUpTen", "Top/LevelUpHundred"}, TabRow::gearLook,
              {this, &OrvanSkillCtr::ClickTabButton});
    tabs.Select(0);
    filter->OnChange({this, &OrvanSkillCtr::MaxOnoff});

    const auto& skills = Data().r_orvan_skill_list;
    // All skills are paid for with the same item.
    Find<ItemBalance>("Top/Resource")->Show(skills.at(0)->cost_num);
    orvanSkillInfoListCtr = MakeRows<OrvanSkillInfoCtr>(grid->object(), skills.size());
    for (size_t i = 0; i < skills.size(); ++i) orvanSkillInfoListCtr[i]->init(skills[i]);

    EventManager::Ins().AddListener({GET_ITEM, GET_ELIXIR}, {this, &OrvanSkillCtr::OnBalance});
    EventManager::Ins().AddListener(ORVAN_SKILL_LEVEL_UP, {this, &OrvanSkillCtr::OnLevelUp});
    // Both may open a skill, and be answered only after this tab has been opened.
    EventManager::Ins().AddListener({ORVAN_LEVEL_UP, ORVAN_ENHANCE_UP}, {this, &OrvanSkillCtr::Refresh});
}

void OrvanSkillCtr::Open() {
    if (!filter) UISetting();
    for (const auto& row : orvanSkillInfoListCtr) row->Refresh();
    filter->Apply(orvanSkillInfoListCtr, *grid);
    ScreenCtr::Open();
}

void OrvanSkillCtr::Refresh() {
    if (Showing()) Open();
}

void OrvanSkillCtr::OnBalance() {
    if (!Showing()) return;
    for (const auto& row : orvanSkillInfoListCtr) row->CostInfoUpdate();
}

void OrvanSkillCtr::OnLevelUp(EVENT_TYPE, Component*, const Parameters& parameters) {
    SkillOptionCal();
    Post(ORVAN_SKILL_CAL_COMPLETE, this, parameters);
    // Upon that event the battle has added up the stats, from which rows get cool times and discounts.
    for (const auto& row : orvanSkillInfoListCtr) row->Refresh();
}

void OrvanSkillCtr::ClickTabButton(int tab) {
    constexpr int batches[] = {1, 10, 100};
    for (const auto& row : orvanSkillInfoListCtr) row->LevelUpInfoUpdate(batches[tab]);
    MaxOnoff();
}

void OrvanSkillCtr::MaxOnoff() {
    filter->Apply(orvanSkillInfoListCtr, *grid);
    scrollView->Reset();
}
