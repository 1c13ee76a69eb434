#include "guild/manage/GuildManagementPopupCtr.h"

#include "core/state/Message.h"
#include "core/state/Num.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "guild/lobby/GuildMainPanelCtr.h"
#include "guild/manage/GuildSettingPopups.h"
#include "guild/manage/RequestJoinUserListPanelCtr.h"
#include "guild/manage/WriteNoticePopupCtr.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildManagementPopupCtr);
COMPONENT(GuildDismantlingConfirmPopupCtr);

void GuildManagementPopupCtr::OnCreate() {
    using Self = GuildManagementPopupCtr;
    GuildPopup::OnCreate();
    BindOption(guildJoinConditionSetButtonSprite, "GuildJoinConditionSet",
               &Self::ClickGuildJoinConditionSetButton);
    BindOption(guildCommentSetButtonSprite, "GuildCommentSet", &Self::ClickGuildCommentSetButton);
    BindOption(memberManagementSetButtonSprite, "MemberManagement", &Self::ClickMemberManagementSetButton);
    BindOption(joinManagingSetButtonSprite, "JoinManaging", &Self::ClickJoinManagingSetButton);
    BindOption(disbandButtonSprite, "GuildDisband", &Self::ClickDisbandButton);
    BindOption(viceMasterAuthoritySetButtonSprite, "ViceMasterAuthoritySetting",
               &Self::ClickViceMasterAuthoritySetButton);
    Bind(guildJoinConditionLabel, "Panel/Main/OptionList/GuildJoinConditionSet/ConditionLabel");
    Bind(joinManagingConditionLabel, "Panel/Main/OptionList/JoinManaging/ConditionLabel");
}

void GuildManagementPopupCtr::BindOption(WeakRef<Sprite>& button, const std::string& option,
                                         void (GuildManagementPopupCtr::*click)()) {
    const std::string path = "Panel/Main/OptionList/" + option + "/SettingButton";
    Bind(button, path);
    BindClickWithSound(this, path, click);
}

void GuildManagementPopupCtr::Open() {
    guildJoinConditionLabel->SetText(Guilds::JoinConditionText(*Data().Guild));
    SetButtonStateByMemberState();
    LoadApplicants();
    GuildPopup::Open();
}

void GuildManagementPopupCtr::Refresh() {
    if (Showing()) Open();
    GuildUi().guildMainLobbyCtr->UpdateGuildInfo();
}

void GuildManagementPopupCtr::SetButtonStateByMemberState() {
    using Permission = Model::VICE_GUILD_MASTER_PERMISSION;
    const bool isMaster = Guilds::OwnTier() == Model::GUILD_TIER::MASTER;
    const bool leads = isMaster || Guilds::OwnTier() == Model::GUILD_TIER::VICE_MASTER;
    Guilds::SetEnabled(*guildJoinConditionSetButtonSprite,
                       Guilds::HasPermission(Permission::GUILD_JOIN_CONDITION_SET));
    Guilds::SetEnabled(*guildCommentSetButtonSprite, leads);
    Guilds::SetEnabled(*memberManagementSetButtonSprite, leads);
    Guilds::SetEnabled(*joinManagingSetButtonSprite,
                       Guilds::HasPermission(Permission::NEW_GUILD_MEMBER_JOIN));
    Guilds::SetEnabled(*disbandButtonSprite, isMaster);
    Guilds::SetEnabled(*viceMasterAuthoritySetButtonSprite, isMaster);
}

void GuildManagementPopupCtr::LoadApplicants() {
    applicants.reset();
    DataUpdateManager::Ins().GuildRequestUserList(
        Data().Guild->guild_uid, loading.Until(this, &GuildManagementPopupCtr::OnApplicantsLoaded));
}

void GuildManagementPopupCtr::OnApplicantsLoaded(std::optional<GuildApplicants> loaded) {
    applicants = std::move(loaded);
    joinManagingConditionLabel->SetText(
        applicants ? Message::GetMessageWith("GUILD_JOIN_MANAGING_INFO",
                                             Num::Grouped(std::to_string(applicants->requests.size())))
                   : Message::GetMessage("COMMON_REQUEST_FAILED"));
}

// ---- the options

void GuildManagementPopupCtr::ClickGuildJoinConditionSetButton() {
    GuildUi().guildJoinConditionPopupCtr->Open();
}
void GuildManagementPopupCtr::ClickGuildCommentSetButton() { GuildUi().wirteCommentPopupCtr->Open(); }
void GuildManagementPopupCtr::ClickDisbandButton() { GuildUi().guildDismantlingConfirmPopupCtr->Open(); }

void GuildManagementPopupCtr::ClickViceMasterAuthoritySetButton() {
    GuildUi().viceGuildMasterManagementPopupCtr->Open();
}

void GuildManagementPopupCtr::ClickMemberManagementSetButton() {
    Close();
    GuildUi().guildMemberPopupCtr->Open(true);
}

void GuildManagementPopupCtr::ClickJoinManagingSetButton() {
    if (loading) return;
    if (!applicants) return LoadApplicants(); // the list got lost
    Close();
    GuildUi().guildMainPanelCtr->Close();
    GuildUi().requestJoinUserListPanelCtr->Open(*applicants);
}

// ---- disbanding

void GuildDismantlingConfirmPopupCtr::Open() {
    Ask(Message::GetMessage("GUILD_DISMANTLING_INFO", {Data().Guild->guild_name}));
}

void GuildDismantlingConfirmPopupCtr::OnConfirm() {
    Close();
    DataUpdateManager::Ins().GuildDismantling(
        Data().Guild->guild_uid, request.Until(this, &GuildDismantlingConfirmPopupCtr::OnAnswered));
}

void GuildDismantlingConfirmPopupCtr::OnAnswered(int code) {
    if (code == 1) return GuildScreen().EndMembership();
    if (GuildScreen().CloseIfExpelled()) return;
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    GuildUi().guildManagementPopupCtr->Refresh();
    ShowMessage("GUILD_TEXT_DISMANTLING_FAIL_RAMAIN_MEMBER");
}
