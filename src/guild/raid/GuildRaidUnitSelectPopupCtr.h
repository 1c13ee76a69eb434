#pragma once

#include "guild/GuildRows.h"
#include "guild/raid/RaidBossBox.h"
#include "modes/explore/ExploreUnitCard.h"
#include "shell/popups/PopupCtr.h"

#include <array>

/// One of the two slots for units beside the Orvan: the style <RaidSlot>.
class RaidUnitSlot : public Component {
public:
    /// Puts a unit into the slot, where it says one of its lines. None empties the slot.
    void SetFriend(std::shared_ptr<Model::p_unit> chosen);
    bool Holds(int unit_id) const { return unit && unit->unit_id == unit_id; }
    /// Marks the slot for which the cards below choose a unit.
    void SetSelected(bool isSelected) { Find("Lit")->SetActive(isSelected); }

    std::shared_ptr<Model::p_unit> unit;
};

/// The choice of an attacker and a defender, from which the battle begins.
class GuildRaidUnitSelectPopupCtr : public QuietPopupCtr {
public:
    void OnCreate() override;
    /// Opens with no unit chosen.
    void Open() override;

private:
    enum UnitState { ATK, DEF };

    void SetPlayer();
    void ClickPos(UnitState tapped);
    void ShowList();
    void ClickCard(std::shared_ptr<Model::r_unit>, std::shared_ptr<Model::p_unit> unit, ExploreUnitInfoCtr*);
    void MarkChosenCard();
    void ClickStartBtn();
    Routine Join();
    void OnJoined(int result);
    void StartBattle(int battle_uid);

    UnitState state = ATK;
    std::array<WeakRef<RaidUnitSlot>, 2> slots; // by state
    std::vector<WeakRef<ExploreUnitInfoCtr>> unitCtrList;
    WeakRef<GuildRows> cards;
    WeakRef<RaidBossBox> bossBox;
};
