/*
 * Lets the player fill an attacker slot and a defender slot, then joins the raid and starts the
 * battle. The member state says which slot the cards serve: ClickPos switches it and rebuilds the
 * list, while ClickCard fills or empties that slot. The start leads from ClickStartBtn through a
 * question to Join, which sends both unit ids, and the answer arrives in OnJoined, which begins
 * the battle or closes the popup. The slots hold the choice throughout, and StartBattle reads the
 * units from them.
 */
#include "guild/raid/GuildRaidUnitSelectPopupCtr.h"

#include "battle/FriendCtr.h"
#include "battle/raid/RaidFight.h"
#include "core/Lookup.h"
#include "core/state/Message.h"
#include "engine/motion/Particles.h"
#include "engine/ui/TouchArea.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/raid/GuildRaidCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/HeroFigure.h"
#include "shell/widgets/Waiting.h"

COMPONENT(RaidUnitSlot);
COMPONENT(GuildRaidUnitSelectPopupCtr);

void RaidUnitSlot::SetFriend(std::shared_ptr<Model::p_unit> chosen) {
    unit = std::move(chosen);
    Find("Empty")->SetActive(!unit);
    Find("Unit")->SetActive(bool(unit));
    // An emptied slot stops here, since the figure and the voice below need a unit.
    if (!unit) return;
    Guilds::SetFriend(*Find<Skeleton>("Unit"), unit->unit_id, unit->link);
    FriendCtr& voice = *Find<FriendCtr>("Unit");
    voice.Init(unit->unit_id);
    voice.PlayVoice(SoundManager::ETC);
    Find<Particles>("SelectEffect")->Play();
    SoundManager::Instance().PlaySFX(SoundManager::SFX_UNIT_SELECT);
}

void GuildRaidUnitSelectPopupCtr::OnCreate() {
    Bind(slots[ATK], "OrvanInfo/AtkUnit");
    Bind(slots[DEF], "OrvanInfo/DefUnit");
    Bind(cards, "ScrollView");
    Bind(bossBox, "BossInfo");
    for (const UnitState slot : {ATK, DEF})
        SetClick(slots[slot]->object(), {this, [this, slot](Object*) { ClickPos(slot); }});
    BindClick(this, "Title/CloseButton", &GuildRaidUnitSelectPopupCtr::ClickClose);
    BindClickWithSound(this, "StartBtn", &GuildRaidUnitSelectPopupCtr::ClickStartBtn);
}

void GuildRaidUnitSelectPopupCtr::Open() {
    SetPlayer();
    bossBox->SetBossInfo();
    ShowRaidBackground(*Find<Sprite>("OrvanInfo/Background"));
    // The state and the slots are reset before ShowList, which reads both to pick the class and to
    // mark the cards.
    state = ATK;
    for (const auto& slot : slots) slot->SetFriend(nullptr);
    ShowList();
    PopupCtr::Open();
}

void GuildRaidUnitSelectPopupCtr::SetPlayer() {
    Skeleton& playerUnit = *Find<Skeleton>("OrvanInfo/Orvan");
    playerUnit.data = HeroFigure();
    playerUnit.data.scale = 0.53f;
    playerUnit.Rebuild();
    playerUnit.Play("Idle", true);
}

// ---- the choice

/// The player's units of a class, the rarest first.
static Model::List<Model::r_unit> OwnedUnitsOfClass(int unit_class) {
    Model::List<Model::r_unit> units;
    for (const auto& unit : Data().r_unit_list)
        if (unit->unit_class == unit_class && Data().p_unit_list.Has(unit->unit_id)) units.push_back(unit);
    // Both parts of the pair sort downwards: rare_type 5 with id 101 comes before rare_type 4 with
    // id 900, and among equals the higher id comes first.
    std::ranges::sort(units, std::greater(),
                      [](const auto& unit) { return std::pair(unit->rare_type, unit->unit_id); });
    return units;
}

// A unit counts as used if it took either role in a listed battle, whichever slot is being filled
// now.
static bool HasRaidedToday(int unit_id) {
    return std::ranges::any_of(Data().p_guild_raid_attack_list, [=](const auto& battle) {
        return battle->attack_unit_id == unit_id || battle->defender_unit_id == unit_id;
    });
}

void GuildRaidUnitSelectPopupCtr::ClickPos(UnitState tapped) {
    // The list already serves this slot, so a rebuild would only show the same cards.
    if (tapped == state) return;
    SoundManager::Click();
    state = tapped;
    ShowList();
}

void GuildRaidUnitSelectPopupCtr::ShowList() {
    // These are values of unit_class. As each slot lists a different class, one unit can't fill
    // both.
    constexpr int attackers = 1, defenders = 2;
    const auto units = OwnedUnitsOfClass(state == ATK ? attackers : defenders);
    cards->Reset();
    // Replaced together with the rows, because MarkChosenCard goes through this vector and must
    // not meet cards of the previous list.
    unitCtrList = cards->Show<ExploreUnitInfoCtr>(units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        ExploreUnitInfoCtr& card = *unitCtrList[i];
        card.SetClickAction({this, &GuildRaidUnitSelectPopupCtr::ClickCard});
        card.init(units[i], Data().p_unit_list.Find(units[i]->unit_id));
        card.SetDisabledSpr(HasRaidedToday(units[i]->unit_id)); // it can be chosen all the same
    }
    MarkChosenCard();
    for (const UnitState slot : {ATK, DEF}) slots[slot]->SetSelected(slot == state);
    Find<Label>("ListTitle")
        ->SetText(Message::GetMessage(state == ATK ? "RAID_PICK_ATTACKER" : "RAID_PICK_DEFENDER"));
    Find("None")->SetActive(units.empty());
}

void GuildRaidUnitSelectPopupCtr::ClickCard(std::shared_ptr<Model::r_unit>,
                                            std::shared_ptr<Model::p_unit> unit, ExploreUnitInfoCtr*) {
    // A click on the card of the unit in the slot takes it out again, and any other card replaces
    // it. The other slot keeps its unit.
    RaidUnitSlot& slot = *slots[state];
    slot.SetFriend(slot.Holds(unit->unit_id) ? nullptr : unit);
    MarkChosenCard();
}

void GuildRaidUnitSelectPopupCtr::MarkChosenCard() {
    // Goes through all the cards, so that the mark of the former choice goes out as the new one
    // lights up.
    for (const auto& card : unitCtrList) card->SetSelectSpr(slots[state]->Holds(card->r_unit->unit_id));
}

// ---- the start

static bool CheckSeason() {
    const bool isOpen = Model::b_guild_raid::CheckGuildRaidTime();
    if (!isOpen) ShowMessage("GUILD_RAID_END_TXT");
    return isOpen;
}

void GuildRaidUnitSelectPopupCtr::ClickStartBtn() {
    if (!slots[ATK]->unit || !slots[DEF]->unit) {
        ShowMessage("EMPTY_ANIMA_TXT");
        return;
    }
    if (!CheckSeason()) return;
    PopupManager::Ins().PopupCommonYesNo(Message::GetMessage("NETWORK_WARNING_TXT"),
                                         Message::GetMessage("GAME_QUIT_TITLE"),
                                         {this, [this](Object*) { Start(Join()); }});
}

Routine GuildRaidUnitSelectPopupCtr::Join() {
    co_await EndOfFrame(); // a message can't open before the question has closed
    // Asked a second time, as the season may have ended while the question stood open.
    if (!CheckSeason()) co_return;
    // Relies on ClickStartBtn, which goes no further unless both slots hold a unit.
    DataUpdateManager::Ins().GuildRaidJoin(slots[ATK]->unit->unit_id, slots[DEF]->unit->unit_id,
                                           BlockClicksUntil(this, &GuildRaidUnitSelectPopupCtr::OnJoined));
}

// A result above 0 is the id of the new battle. Anything else closes this popup and refreshes the
// lobby; -1, -5 and -6 also bring a message, while another value, such as 0, brings none.
void GuildRaidUnitSelectPopupCtr::OnJoined(int result) {
    constexpr int noTicket = -1, bossIsDead = -5, noMember = -6;
    if (result > 0) return StartBattle(result);
    Close();
    ScreenCtr& lobby = *GuildScreen().guildRaidMainPopupCtr;
    lobby.Refresh();
    if (result == noTicket) ShowMessage("GUILDRAIDBOSS_TICKET_LAKE");
    if (result == noMember) ShowMessage("GUILD_FIRE_MESSAGE");
    if (result != bossIsDead) return;
    lobby.Open(); // shows the next boss
    ShowMessage("GUILDRAIDBOSS_ALREADY_DEAD");
}

void GuildRaidUnitSelectPopupCtr::StartBattle(int battle_uid) {
    // The row has to match both the boss's id and number 1; the id alone isn't enough here, unlike
    // in Raid::BossRow.
    const auto boss = FindOne(Data().r_guild_raid_boss_list, [](const Model::r_guild_raid_boss& each) {
        return each.raid_boss_id == Data().p_guild_raid_boss->raid_boss_id && each.number == 1;
    });
    SceneManager::Ins().BackButtonList.Clear();
    // The battle id and the units are stored before GUILDRAID_JOIN is posted, so that its
    // listeners can already read them.
    Data().guildRaidBattleUid = battle_uid;
    RaidFight::Ins().SetUnits(*slots[ATK]->unit, *slots[DEF]->unit);
    Post(GUILDRAID_JOIN, this, {boss});
    ShowMenusAroundRaid(false);
}
