#include "guild/members/MemberDialogs.h"

#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"

COMPONENT(GuildManagingConfirmPopupCtr);
COMPONENT(GuildLeaveConfirmPopupCtr);

// ---- about another member

void GuildManagingConfirmPopupCtr::OnCreate() {
    GuildDialog::OnCreate();
    Bind(title, "Panel/Title");
    Bind(nameLabel, "Panel/Main/NameLabel");
}

void GuildManagingConfirmPopupCtr::Open(POPUP_TYPE aPopupType,
                                        std::shared_ptr<Model::p_guild_member> aTargetMember) {
    type = aPopupType;
    memberInfo = std::move(aTargetMember);
    nameLabel->SetText(memberInfo->player_name);
    if (type == FIRE_MEMEBER) return Ask("GUILD_FIRE_BUTTON", "GUILD_MAMAGING_TEXT_FIRE_MEMBER");
    if (type == MASTER_ABANDONMENT)
        return Ask("GUILD_MASTER_ABANDONMENT", "GUILD_MAMAGING_TEXT_MASTER_ABANDONMENT");
    if (memberInfo->tier == Model::GUILD_TIER::VICE_MASTER)
        return Ask("GUILD_VICE_MASTER_MANAGING_2", "GUILD_MAMAGING_TEXT_VICE_MASTER_2");
    Ask("GUILD_VICE_MASTER_MANAGING_1", "GUILD_MAMAGING_TEXT_VICE_MASTER_1");
}

void GuildManagingConfirmPopupCtr::Ask(std::string_view titleKey, std::string_view questionKey) {
    title->SetText(Message::GetMessage(titleKey));
    GuildDialog::Ask(Message::GetMessage(questionKey));
}

void GuildManagingConfirmPopupCtr::OnConfirm() {
    constexpr int appoint = 1, dismiss = 2;
    DataUpdateManager& calls = DataUpdateManager::Ins();
    const int member = memberInfo->member_uid;
    const Callback<int> end =
        request.Until(this, [this, asked = type](int code) { OnAnswered(asked, code); });
    if (type == FIRE_MEMEBER) return calls.GuildLeave(memberInfo->guild_uid, member, true, end);
    if (type == MASTER_ABANDONMENT) return calls.GuildMasterAbandonment(member, end);
    calls.GuildAppointmentViceMaster(member,
                                     memberInfo->tier == Model::GUILD_TIER::MEMBER ? appoint : dismiss, end);
}

/// Redraws what shows the members. Also needed after a refusal, since its reply brings the current members.
static void UpdateMembers() {
    GuildUi().guildMemberPopupCtr->Refresh();
    GuildUi().guildMainLobbyCtr->UpdateGuildInfo();
}

void GuildManagingConfirmPopupCtr::OnAnswered(POPUP_TYPE asked, int code) {
    if (isSent) Close();
    if (GuildScreen().CloseIfExpelled()) return;
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    UpdateMembers();
    if (code == 0)
        ShowMessage(asked == FIRE_MEMEBER ? "GUILD_TEXT_FIRE_FAIL_FOR_TARGET_MEMEBER_TIRE"
                    : Guilds::OwnTier() == Model::GUILD_TIER::MASTER ? "GUILD_TEXT_FAIL_FOR_LEAVE_MEMBER"
                                                                     : "COMMON_REQUEST_FAILED");
    else if (code != 1 && asked == VICE_MASTER)
        ShowMessage("GUILD_TEXT_FAIL_VICE_GUILD_MASTER_EXCESS_CAPACITY");
}

// ---- about leaving

void GuildLeaveConfirmPopupCtr::Open() {
    Ask(Message::GetMessage("GUILD_LEAVE_INFO", {Data().Guild->guild_name}));
}

void GuildLeaveConfirmPopupCtr::OnConfirm() {
    Close();
    const auto own = Guilds::OwnMember();
    DataUpdateManager::Ins().GuildLeave(own->guild_uid, own->member_uid, false,
                                        request.Until(this, &GuildLeaveConfirmPopupCtr::OnAnswered));
}

void GuildLeaveConfirmPopupCtr::OnAnswered(int code) {
    if (code == 1) return GuildScreen().EndMembership();
    if (GuildScreen().CloseIfExpelled()) return;
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    UpdateMembers();
    ShowMessage("GUILD_TEXT_LEAVE_FAIL_FOR_GUILD_MASTER");
}
