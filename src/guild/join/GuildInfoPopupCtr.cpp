#include "guild/join/GuildInfoPopupCtr.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/join/GuildListPanelCtr.h"
#include "guild/join/WaitToJoinGuildListPanelCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildInfoPopupCtr);
COMPONENT(GuildJoinConfirmPopupCtr);

void GuildInfoPopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    const std::string info = "Panel/Main/GuildInfo/";
    Bind(portrait, info + "GuildMaster/Portrait");
    Bind(masterNameLabel, info + "GuildMaster/Info/MasterName/Label");
    Bind(currentMemberCount, info + "GuildMaster/Info/MemberCount/Current");
    Bind(maxMemberCount, info + "GuildMaster/Info/MemberCount/Max");
    Bind(guildLevelLabel, info + "NameAndLevel/LevelLabel");
    Bind(guildNameLabel, info + "NameAndLevel/NameLabel");
    Bind(guildAboutLabel, "Panel/Main/AboutGuild/AboutLabel");
    Bind(JoinConditionLabel, "Panel/Main/JoinCondition/ConditionLabel");
    Bind(goConfirmButton, "Panel/Main/JoinButton");
    Bind(confirmLabel, "Panel/Main/JoinButton/Label");
    Bind(goAsked, "Panel/Main/Asked");
    BindClickWithSound(this, "Panel/Main/JoinButton", &GuildInfoPopupCtr::ClickConfirmButton);
}

void GuildInfoPopupCtr::Show(const ListedGuild& listed, bool mayJoin) {
    guildInfo = listed.guild;
    goConfirmButton->SetActive(mayJoin);
    confirmLabel->SetText(Guilds::JoinButtonText(*guildInfo));
    goAsked->SetActive(!mayJoin);
    Guilds::UpdateProfileIcon(*portrait, listed.master);
    masterNameLabel->SetText(listed.master ? listed.master->nickname : "");
    guildLevelLabel->SetText(Guilds::LevelText(guildInfo->guild_level));
    guildNameLabel->SetText(guildInfo->guild_name);
    currentMemberCount->SetText(std::to_string(guildInfo->current_member_count));
    maxMemberCount->SetText("/" + Num::TwoDigits(listed.maxMemberCount));
    guildAboutLabel->SetText(guildInfo->guild_comment);
    JoinConditionLabel->SetText(Guilds::JoinConditionText(*guildInfo));
    Open();
}

void GuildInfoPopupCtr::ClickConfirmButton() { GuildUi().guildJoinConfirmPopupCtr->Open(guildInfo); }

// ---- joining

void GuildJoinConfirmPopupCtr::Open(std::shared_ptr<Model::p_guild> guild) {
    guildInfo = std::move(guild);
    Find<Label>("Panel/Main/ConfirmButton/Label")->SetText(Guilds::JoinButtonText(*guildInfo));
    Ask(Message::GetMessage("GUILD_JOIN_TEXT", {guildInfo->guild_name}));
}

void GuildJoinConfirmPopupCtr::OnConfirm() {
    Close();
    GuildUi().guildInfoPopupCtr->Close();
    const auto answered = [this, guild = guildInfo](int code, std::optional<GuildList> asked) {
        OnAnswered(*guild, code, asked);
    };
    DataUpdateManager::Ins().GuildRequest(guildInfo->guild_uid, {this, answered});
}

void GuildJoinConfirmPopupCtr::OnAnswered(const Model::p_guild& guild, int code,
                                          const std::optional<GuildList>& asked) {
    if (code == 1) return GuildScreen().OpenIfJoined();
    if (!asked) return Guilds::ShowRequestLost();
    switch (code) {
    case 2:
        if (!GuildUi().guildListPanelCtr->IsInFront()) break; // the player has moved on to another panel
        GuildUi().AllPanelClose();
        GuildUi().waitToJoinGuildListPanel->Open(*asked);
        break;
    case 3: // a guild has accepted the player meanwhile, and this reply doesn't say which
        ShowMessage("GUILD_AREADY_JOINED_A_GUILD");
        DataUpdateManager::Ins().GuildDataGet({&GuildScreen(), &GuildCtr::OpenIfJoined});
        break;
    case -1:
        ShowMessage("GUILD_MEMBER_FULL");
        break;
    case -2:
        ShowRequiredLevel(guild);
        break;
    case -3:
        ShowMessage("GUILD_TEXT_JOIN_FAIL_TIME_REMAIN");
        break;
    case -4:
        ShowMessage("GUILD_TEXT_JOIN_FAIL_GUILD_RAID_SEASON");
        break;
    }
}

/// Tells the level that the guild asks for now, since the list may be older.
void GuildJoinConfirmPopupCtr::ShowRequiredLevel(const Model::p_guild& refused) {
    const auto found = [uid = refused.guild_uid](std::optional<GuildList> list) {
        const auto guild = list ? FindFirst(list->guilds, &Model::p_guild::guild_uid, uid) : nullptr;
        if (!guild) return Guilds::ShowRequestLost();
        PopupManager::Ins().PopupCommonMsg(Message::GetMessageWith("GUILD_TEXT_REQUEST_FAIL_LEVEL_LOW",
                                                                   std::to_string(guild->join_level_type)));
    };
    DataUpdateManager::Ins().GuildRecommendList(refused.guild_name, {this, found});
}
