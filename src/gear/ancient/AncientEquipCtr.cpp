/*
 * Fills the tab of the ancient equipment with the power bar and a row for each set, whose
 * callbacks open the set's details or the level-up of a piece. Events about summons and level-ups
 * redraw the tab while it's showing and renew the options in either case.
 */
#include "gear/ancient/AncientEquipCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "gear/ancient/AncientRules.h"
#include "gear/ancient/AncientSetRow.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(AncientEquipCtr);

void AncientEquipCtr::OnCreate() {
    Bind(labelPowerTitle, "Bottom/EquipBG/Name");
    Bind(progressPower, "Bottom/EquipBG/Progress Bar");
    Bind(labelPowerValue, "Bottom/EquipBG/Progress Bar/Label");
    Bind(sets, "Bottom/ScrollView/Grid");
    Bind(detail, "Detail");
    Bind(levelUp, "LevelUp");
    Bind(ancientPowerInfoCtr, "AncientPowerInfo");
    BindClickWithSound(this, "Bottom/EquipBG/InfoButton", &AncientEquipCtr::AncientPowerInfoOpen);
}

void AncientEquipCtr::Init() {
    levelUp->Init();
    EventManager::Ins().AddListener({GACHA, ANCIENT_EQUIP_POWER_REFRESH},
                                    {this, &AncientEquipCtr::OnPiecesChanged});
    // The options are worked out at the start, without waiting for the tab to be opened.
    AncientOptionCal();
}

void AncientEquipCtr::Open() {
    // OnPiecesChanged skips a hidden tab, so it may be out of date until here.
    Refresh();
    ScreenCtr::Open();
}

void AncientEquipCtr::OnPiecesChanged() {
    if (Showing()) Refresh();
    // Comes before the event, so that its listeners find the options already worked out.
    AncientOptionCal();
    Post(ANCIENT_EQUIP_SET_CAL_COMPLETE, this);
}

void AncientEquipCtr::Refresh() {
    SetAncientEquipPower();
    const auto& all = Data().r_ancient_equip_set_list;
    const auto rows = ShowRows<AncientSetRow>(*sets, all.size());
    for (size_t i = 0; i < all.size(); ++i)
        rows[i]->Show(*all[i], {detail.Get(), &AncientEquipDetailCtr::OpenSet},
                      {levelUp.Get(), &AncientEquipLevelupCtr::OpenPiece});
}

void AncientEquipCtr::SetAncientEquipPower() {
    const AncientPower power = CurrentAncientPower();
    labelPowerTitle->SetText(Message::GetMessage("ANCIENT_POWER_LV", {std::to_string(power.level)}));
    // Below the highest level this reads like "30 / 100", for 30 gathered of the 100 needed.
    labelPowerValue->SetText(power.isMax ? "Max"
                                         : std::to_string(power.exp) + " / " + std::to_string(power.goal));
    progressPower->SetValue(power.Progress());
}

void AncientEquipCtr::AncientPowerInfoOpen() { ancientPowerInfoCtr->Open(); }
