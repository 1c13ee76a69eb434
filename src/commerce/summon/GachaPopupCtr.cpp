/*
 * Shows the offers of one origin at a time and plays the effect for a draw. OnCreate builds one
 * Tab for each origin, ClickTab picks the visible panel, and Refresh hands the current offers to
 * the GachaCtr rows. A row's successful draw comes back as a GACHA event; OnEvent chooses the
 * effect and passes on the `finish` callback that leads to the rewards.
 */
#include "commerce/summon/GachaPopupCtr.h"

#include "commerce/summon/GachaRates.h"
#include "commerce/summon/GachaRules.h"
#include "core/state/DataManager.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

COMPONENT(GachaPopupCtr);

void GachaPopupCtr::OnCreate() {
    tabButtons.Bind(*this, {"Button/ButtonAttacker", "Button/ButtonDeffender", "Button/ButtonAncient"},
                    TabRow::summonLook, {this, &GachaPopupCtr::ClickTab});
    tabButtons.Select(openTab);
    // These calls must follow the order of the buttons above, because ClickTab uses the button's
    // index for `tabs`.
    BindPanel(GachaOrigin::Attacker, "AttackerSummon", "AtkHelp", "UnitHelp");
    BindPanel(GachaOrigin::Defender, "DeffenderSummon", "DefHelp", "UnitHelp");
    BindPanel(GachaOrigin::Ancient, "AcientSummon", "ActHelp", "AncientHelp");
    Bind(goLockContentsObj, "Lock");
    Bind(goUnitGachaEffect, "UnitSummonEffect");
    Bind(goEquipGachaEffect, "AcientSummonEffect");
    BindClick(this, "Close", &GachaPopupCtr::ClickClose);
    EventManager::Ins().AddListener(GACHA, {this, &GachaPopupCtr::OnEvent});
}

void GachaPopupCtr::BindPanel(int origin, const std::string& name, const std::string& help,
                              const std::string& rates) {
    Tab& tab = tabs.emplace_back(Tab{.origin = origin});
    Bind(tab.panel, name);
    Bind(tab.mileage, name + "/Mileage");
    tab.mileage->Init(origin, {this, &GachaPopupCtr::Refresh});
    tab.rows = tab.panel->GetInChildren<GachaCtr>();

    BindClickWithSound(this, name + "/" + help, [origin, popup = Find<GachaRates>(rates)](Object*) {
        // Looks up the offers at the time of the click. The first one stands for the whole origin,
        // and at() throws if there is none.
        popup->PopupSummonProb(*GachasOf(origin).at(0));
    });
}

void GachaPopupCtr::Open() {
    PopupCtr::Open();
    SoundManager::Click();
    ClickTab(openTab);
}

/// Does nothing while the summon effect plays: closing would end it before it has handed over the rewards.
void GachaPopupCtr::ClickClose(Object* button) {
    if (!goUnitGachaEffect->Showing() && !goEquipGachaEffect->Showing()) PopupCtr::ClickClose(button);
}

void GachaPopupCtr::ClickTab(int tab) {
    openTab = tab;
    const bool isAncient = tabs[tab].origin == GachaOrigin::Ancient;
    const bool isLocked = isAncient && Data().contents_open_check->ancient_equip_open <= 0;
    // While the tab is locked no panel is shown, and the lock takes its place.
    for (const Tab& each : tabs) each.panel->SetActive(&each == &tabs[tab] && !isLocked);
    goLockContentsObj->SetActive(isLocked);
    Find("UnitTicket")->SetActive(!isAncient);
    Find("AncientTicket")->SetActive(isAncient);
    Refresh();
}

void GachaPopupCtr::Refresh() {
    if (!Showing()) return;
    const Tab& tab = tabs[openTab];
    tab.mileage->MileageInfoUpdate();
    const auto gachas = GachasOf(tab.origin);
    for (size_t i = 0; i < tab.rows.size(); ++i) {
        // The layout has a fixed set of rows. With 3 rows and 2 offers, the third is hidden and
        // not initialised; offers beyond the last row are not shown.
        tab.rows[i]->object().SetActive(i < gachas.size());
        if (i < gachas.size()) tab.rows[i]->init(gachas[i]);
    }
}

static int HighestRarity(const std::vector<int>& units) {
    // Stays 0 if no unit is found, which leads to the plainest effect.
    int highest = 0;
    for (const auto& unit : Data().r_unit_list)
        if (std::ranges::count(units, unit->unit_id)) highest = std::max(highest, unit->rare_type);
    return highest;
}

void GachaPopupCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    const auto& units = parameters[0].List<int>();
    const auto& equipment = parameters[1].List<std::shared_ptr<Model::p_ancient_equip>>();
    const Callback<> finish = parameters[2].Callback<>();
    // Brings prices and free draws up to date before the effect covers them.
    Refresh();
    // With no effect to play, `finish` has to be called here, or the rewards would not open and
    // taps would stay blocked.
    if (!Showing() || (units.empty() && equipment.empty())) // maybe closed during an advert
        finish();
    else if (!equipment.empty())
        goEquipGachaEffect->Play(finish);
    else
        goUnitGachaEffect->Play(HighestRarity(units), finish);
}
