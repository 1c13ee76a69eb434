/*
 * Fills the raid lobby's popups for the help, the boss's skills and the ticket, each from the
 * current records when it opens. Only the ticket involves the server: a click on the button asks a
 * question, a yes leads to Buy, and the answer arrives in OnAnswered. CanBuyTicket is asked at the
 * click and again before the request, since the records can change in between.
 */
#include "guild/raid/RaidPopups.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "engine/ui/ScrollView.h"
#include "guild/raid/RaidRules.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(RaidHelpPopup);
COMPONENT(GuildRaidBossSkillInfoListCtr);
COMPONENT(RaidSkillPopup);
COMPONENT(RaidTicketPopup);

// A subclass with its own OnCreate must call this one, or its close button stays unbound.
void RaidPopup::OnCreate() { BindClick(this, "Popup/CloseButton", &RaidPopup::ClickClose); }

void RaidHelpPopup::OnOpened() {
    std::string text;
    // The messages are joined with nothing between them, so any line breaks must come from their
    // own texts.
    for (int rule = 1; rule <= 6; ++rule)
        text += Message::GetMessage("GUILD_RAID_HELP_MESSAGE" + std::to_string(rule));
    Find<Label>("Popup/ScrollView/Label")->SetText(text);
    Find<ScrollView>("Popup/ScrollView")->Reset();
}

// ---- the boss's skills

void GuildRaidBossSkillInfoListCtr::SetGuildBossSkill(int skill_id) {
    const auto skill =
        FindFirst(Data().r_guild_raid_skill_list, &Model::r_guild_raid_skill::raid_boss_skill_id, skill_id);
    // Set both ways, so that a row hidden by an earlier id comes back for a valid one.
    object().SetActive(bool(skill));
    if (!skill) return;
    Find<Sprite>("Icon")->SetSprite(std::to_string(skill_id));
    Find<Label>("Name")->SetText(Message::GetMessage(skill->raid_skill_name_tk));
    Find<Label>("CoolTime")->SetText(Raid::CoolTimeText(*skill));
    Find<Label>("Text")->SetText(Raid::SkillText(*skill));
}

void RaidSkillPopup::OnOpened() {
    const auto boss = Raid::BossRow();
    // For an unknown boss the grid stays as it is.
    if (!boss) return;
    const int skills[] = {boss->skill_1, boss->skill_2, boss->skill_3, boss->skill_4};
    const WeakRef<Table> skillGrid = Find<Table>("Popup/Grid");
    const auto rows = MakeRows<GuildRaidBossSkillInfoListCtr>(skillGrid->object(), std::size(skills));
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetGuildBossSkill(skills[i]);
    // The layout comes after the rows are filled, since SetGuildBossSkill decides which of them
    // are visible.
    skillGrid->SetMiddle(true);
    skillGrid->Reposition();
}

// ---- the ticket

static bool HasPurchaseLeft() { return Data().p_info->guild_raid_ticket > 0; }
static bool CanAffordTicket() { return CanPay(Item::Dia, raidTicketPrice); }
// The field guild_raid_ticket counts the purchases left, while TicketCount gives the tickets held.
// With one in hand the sale is refused, even if a purchase is left and the Dia suffice.
static bool CanBuyTicket() { return HasPurchaseLeft() && CanAffordTicket() && Raid::TicketCount() < 1; }

void RaidTicketPopup::OnCreate() {
    RaidPopup::OnCreate();
    Bind(buyBtnSpr, "Popup/BuyBtn");
    Bind(buyBtnTxt, "Popup/BuyBtn/Label");
    Bind(amountTxt, "Popup/Amount");
    BindClick(this, "Popup/BuyBtn", &RaidTicketPopup::ClickTicketBuyBtn);
    // ClickTicketBuyBtn reads this label back for its question, so it must hold the bare price.
    buyBtnTxt->SetText(std::to_string(raidTicketPrice));
    // A new day posts this event, too, and brings a ticket.
    EventManager::Ins().AddListener(GET_ITEM, {this, &RaidTicketPopup::ShowPrice});
}

void RaidTicketPopup::ShowPrice() {
    // Red marks a price that the player can't pay while a purchase is left, even with a ticket in
    // hand. The other refusals turn the text grey.
    const bool isTooDear = HasPurchaseLeft() && !CanAffordTicket();
    buyBtnSpr->SetSprite(CanBuyTicket() ? "ok_btn2" : "ok_btn3");
    buyBtnTxt->SetColor(Color::Hex(CanBuyTicket() ? 0x643612 : isTooDear ? 0xdf4242 : 0x343434));
    amountTxt->SetText(Message::GetMessage("DAILY_BUY_COUNT") + " (" +
                       std::to_string(Data().p_info->guild_raid_ticket) + "/1)");
}

void RaidTicketPopup::ClickTicketBuyBtn() {
    if (!CanBuyTicket()) return;
    const auto ticket = FindItem(Item::RaidTicket);
    const std::string question = Message::GetMessage(
        "CONFIRM_USE_DIA_2", {buyBtnTxt->Text(), Message::GetMessage(ticket->item_name_tk)});
    PopupManager::Ins().PopupCommonYesNo(
        question, Message::GetMessage("EQUIP_BUY"),
        DisableButtonUntil(buyBtnSpr->object(), this, &RaidTicketPopup::Buy));
}

void RaidTicketPopup::Buy() {
    if (!CanBuyTicket()) return; // a new day has brought one
    DataUpdateManager::Ins().BuyGuildRaidTicket(
        DisableButtonUntil(buyBtnSpr->object(), this, &RaidTicketPopup::OnAnswered));
}

void RaidTicketPopup::OnAnswered(int result) {
    // The popup closes whatever the answer. Only result 1 counts as a purchase, which is then
    // reported as Dia spent and passed on through onBought.
    ClickClose(nullptr);
    if (result != 1) return;
    PostDiaSpent(this, raidTicketPrice);
    onBought();
}
