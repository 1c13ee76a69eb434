/*
 * Shows a row for each costume of the player's character and keeps the stat options that owned
 * costumes give up to date. A bought or enhanced costume makes OnEvent redraw the rows, rebuild
 * the option lists and apply them; a changed balance only renews the offers on the buttons. The
 * chosen tab sets `step`, which BalanceUpdate hands to each row. Drawing is skipped while the tab
 * is hidden, as OnShow draws it anew, but the options are renewed even then.
 */
#include "gear/costume/CostumeCtr.h"

#include "core/state/CostumeRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/HeroFigure.h"
#include "shell/widgets/TableRows.h"

COMPONENT(CostumeCtr);

// The order must match the tab paths in OnCreate: tab 0 gives 100, tab 2 gives 1.
static constexpr int costumeSteps[] = {100, 10, 1}; // levels that a tap may buy, by tab
static constexpr float previewScale = 0.85f;

void CostumeCtr::OnCreate() {
    Bind(scrollView, "ScrollView");
    Bind(table, "ScrollView/Table");
    Bind(detail, "Detail");
    Bind(figure, "Detail/Figure");
    Bind(labelDetailName, "Detail/LabelName");
    for (const char* path : {"Figure", "BlackBG"}) BindClick(detail.Get(), path, &PopupCtr::ClickClose);
    tabs.Bind(*this, {"Top/LevelUpHundred", "Top/LevelUpTen", "Top/LevelUpOne"}, TabRow::gearLook,
              {this, &CostumeCtr::ClickTabButton});
    // Tab 2 stands for one level, which agrees with the initial value of `step`.
    tabs.Select(2);
}

void CostumeCtr::Init() {
    EventManager& events = EventManager::Ins();
    events.AddListener({COSTUME_ENHANCE, COSTUME_REFRESH, COSTUME_POPUP_OPEN}, {this, &CostumeCtr::OnEvent});
    // Wearing needs no new options, since these come from the owned costumes and their levels.
    events.AddListener(COSTUME_WEAR, {this, &CostumeCtr::InfoUpdate});
    events.AddListener({GET_ELIXIR, GET_HIGH_ELIXIR, GET_DIA, GET_ITEM, SET_RAID_COIN},
                       {this, &CostumeCtr::BalanceUpdate});
    CostumeOptionCal();
}

void CostumeCtr::Refresh() {
    CostumeOptionCal();
    OptionUpdate();
}

void CostumeCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    if (type == COSTUME_POPUP_OPEN) return OpenCostumeDetail(*parameters[0].Record<Model::r_costume>());
    InfoUpdate();
    if (type == COSTUME_REFRESH) {
        if (Showing()) scrollView->Reset();
        return;
    }
    // The lists must be rebuilt first, because OptionUpdate applies what they hold.
    CostumeOptionCal();
    OptionUpdate();
}

/// Applies the new option lists in the battle.
void CostumeCtr::OptionUpdate() {
    Data().AllOption();
    Post(COSTUME_CAL_COMPLETE, this);
}

// ---- the list

void CostumeCtr::InfoUpdate() {
    if (!Showing()) return;
    const auto costumes = CharacterCostumes();
    costumeInfoCtrList = MakeRows<CostumeInfoCtr>(table->object(), costumes.size());
    for (size_t i = 0; i < costumes.size(); ++i) costumeInfoCtrList[i]->InfoUpdate(costumes[i]);
    // Comes after the rows have their costumes, since offers depend on the level and prices set
    // there.
    BalanceUpdate();
    table->Reposition();
}

void CostumeCtr::BalanceUpdate() {
    if (!Showing()) return;
    for (const auto& row : costumeInfoCtrList) row->CostInfoUpdate(step);
}

void CostumeCtr::ClickTabButton(int tab) {
    step = costumeSteps[tab];
    BalanceUpdate();
}

// ---- the preview

void CostumeCtr::OpenCostumeDetail(const Model::r_costume& costume) {
    labelDetailName->SetText(Message::GetMessage(costume.costume_name_tk));
    figure->data = CostumeFigure(costume.costume_id, Data().p_account->gender);
    // Data and scale are set before Rebuild, so that the figure is built from them.
    figure->data.scale = previewScale;
    figure->Rebuild();
    figure->Play("Idle", true);
    detail->Open();
}
