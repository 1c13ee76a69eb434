/*
 * Fills the lobby from the guild data and opens the popups that its buttons lead to. Open shows it
 * at once, or first has the server check an overdue master and leaves the rest to OnMasterChecked.
 * UpdateGuildInfo redraws everything, including the room and the history, while UpdateButtons
 * redraws only what depends on the player's own tier and attendance.
 */
#include "guild/lobby/GuildMainLobbyCtr.h"

#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/attendance/AttendanceCheckPopupCtr.h"
#include "guild/lobby/GuildLevelEffectPopupCtr.h"
#include "guild/lobby/GuildMainPanelCtr.h"
#include "guild/manage/GuildManagementPopupCtr.h"
#include "guild/manage/WriteNoticePopupCtr.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "guild/treasure/GuildTreasurePopupCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildMainLobbyCtr);

void GuildMainLobbyCtr::OnCreate() {
    Bind(guildNameLabel, "Info/GuildName/NameLabel");
    Bind(guildLevelLabel, "Info/Level/Label");
    Bind(expProgressBar, "Info/Level/ProgressBar");
    Bind(masterNameLabel, "Info/Master/MasterName/Label");
    Bind(noticeLabel, "Info/Master/Notice");
    Bind(goNoNotice, "Info/Master/NoNotice");
    Bind(goMasterButtons, "Info/Master/MasterButton");
    Bind(memberCountLabel, "Info/Bottom/MemberCount/Label");
    Bind(attendanceButton, "Info/Bottom/Buttons/AttendanceButton");
    Bind(room, "Room");
    Bind(feed, "EventLog");
    BindClick(this, "Info/Master/MasterButton/GuildManagementButton",
              &GuildMainLobbyCtr::ClikcGuildManagementButton);
    BindClick(this, "Info/Master/MasterButton/GuildNoticeButton", &GuildMainLobbyCtr::ClickNoticeButton);
    BindClickWithSound(this, "Info/Bottom/MemberCount", &GuildMainLobbyCtr::ClickGuildMemberButton);
    BindClick(this, "Info/Bottom/Buttons/AttendanceButton", &GuildMainLobbyCtr::ClickAttendanceButton);
    BindClick(this, "Info/Bottom/Buttons/TreasureButton", &GuildMainLobbyCtr::ClickTreasureButton);
    BindClick(this, "Info/Bottom/Buttons/EffectButton", &GuildMainLobbyCtr::ClickEffectButton);
}

void GuildMainLobbyCtr::Open() {
    // While the check is under way nothing is shown; the lobby appears only with the answer.
    if (!Guilds::IsMasterOverdue()) return Show();
    const auto own = Guilds::OwnMember();
    DataUpdateManager::Ins().GuildMasterValidityCheck(own->guild_uid, own->member_uid,
                                                      {this, &GuildMainLobbyCtr::OnMasterChecked});
}

void GuildMainLobbyCtr::OnMasterChecked(int code) {
    // Code -1 is passed on as an expulsion. If CloseIfExpelled returns true, the lobby must not be
    // opened any more.
    if (GuildScreen().CloseIfExpelled(code == -1)) return;
    // The player may have gone to another tab while the server was answering, and the lobby would
    // then open on top of it.
    if (GuildUi().guildMainPanelCtr->state == GuildMainPanelCtr::LOBBY) Show();
}

void GuildMainLobbyCtr::Show() {
    // Comes first because UpdateGuildInfo asks for the history only if the lobby is showing.
    ScreenCtr::Open();
    UpdateGuildInfo();
}

void GuildMainLobbyCtr::UpdateGuildInfo() {
    // Without a membership the old texts stay. The check also protects UpdateButtons, which
    // dereferences the player's own member entry.
    if (!Guilds::OwnMember()) return;
    const Model::p_guild& guild = *Data().Guild;
    guildNameLabel->SetText(guild.guild_name);
    guildLevelLabel->SetText(Guilds::LevelText(guild.guild_level));
    expProgressBar->SetValue(Guilds::LevelProgress(guild));
    memberCountLabel->SetText(Guilds::MemberCountText("GUILD_MAIN_PANEL_MEMBER_COUNT"));
    // If the master is not among the members, the label keeps its former name.
    if (const auto master = Guilds::FindMember(guild.guild_master_uid))
        masterNameLabel->SetText(master->player_name);
    noticeLabel->SetText(guild.guild_notice);
    goNoNotice->SetActive(guild.guild_notice.empty());
    UpdateButtons();
    // Without raid results the room picks members at random, so a refresh can change who stands
    // there.
    room->GuildMemberSpineModelUpdate();
    // This is a request to the server, so a refresh of the hidden lobby does without it.
    if (Showing()) feed->HistoryUpdate(guild.guild_uid);
}

// May be called by itself, but only while the player is a member of a guild.
void GuildMainLobbyCtr::UpdateButtons() {
    const auto own = Guilds::OwnMember();
    // Every tier except MEMBER gets these buttons, not just the master.
    goMasterButtons->SetActive(own->tier != Model::GUILD_TIER::MEMBER);
    // The button stays enabled until all three kinds of attendance are done; two of three are not
    // enough to disable it.
    const bool isAllDone = own->attendance_normal && own->attendance_special && own->attendance_ad;
    attendanceButton->SetEnabled(!isAllDone);
}

// ---- buttons

static void OpenFromLobby(ScreenCtr& popup) {
    SoundManager::Click();
    popup.Open();
}

void GuildMainLobbyCtr::ClickGuildMemberButton() { GuildUi().guildMemberPopupCtr->Open(true); }

void GuildMainLobbyCtr::ClikcGuildManagementButton() { OpenFromLobby(*GuildUi().guildManagementPopupCtr); }
void GuildMainLobbyCtr::ClickNoticeButton() { OpenFromLobby(*GuildUi().writeNoticePopupCtr); }
void GuildMainLobbyCtr::ClickEffectButton() { OpenFromLobby(*GuildUi().guildLevelEffectPopupCtr); }
void GuildMainLobbyCtr::ClickAttendanceButton() { OpenFromLobby(*GuildUi().attenddanceCheckPopupCtr); }
void GuildMainLobbyCtr::ClickTreasureButton() { OpenFromLobby(*GuildUi().guildTreasurePopupCtr); }
