#include "guild/GuildPanels.h"

#include "guild/attendance/AttendanceCheckPopupCtr.h"
#include "guild/food/FoodGatheringPanelCtr.h"
#include "guild/join/GuildCreatePopupCtr.h"
#include "guild/join/GuildInfoPopupCtr.h"
#include "guild/join/GuildJoinSelectCtr.h"
#include "guild/join/GuildListPanelCtr.h"
#include "guild/join/WaitToJoinGuildListPanelCtr.h"
#include "guild/lobby/GuildLevelEffectPopupCtr.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "guild/lobby/GuildMainPanelCtr.h"
#include "guild/manage/GuildManagementPopupCtr.h"
#include "guild/manage/GuildSettingPopups.h"
#include "guild/manage/RequestJoinUserListPanelCtr.h"
#include "guild/manage/WriteNoticePopupCtr.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "guild/members/GuildSortPopupCtr.h"
#include "guild/members/MemberDialogs.h"
#include "guild/treasure/GuildTreasurePopupCtr.h"

COMPONENT(GuildPanels);

void GuildPanels::OnCreate() {
    Bind(guildJoinSelectCtr, "JoinSelect");
    Bind(guildListPanelCtr, "GuildListPanel");
    Bind(waitToJoinGuildListPanel, "WaitToJoinGuildListPanel");
    Bind(guildCreatePopupCtr, "AnchorCenter/GuildCreatePopup");
    Bind(guildSearchPopupCtr, "AnchorCenter/GuildSearchPopup");
    Bind(guildInfoPopupCtr, "AnchorCenter/GuildInfoPopup");
    Bind(guildJoinConfirmPopupCtr, "AnchorCenter/GuildJoinConfirmPopup");
    Bind(guildJoinCancelPopupCtr, "AnchorCenter/GuildJoinCancelPopup");
    Bind(guildMainPanelCtr, "MainPanel");
    Bind(guildMainLobbyCtr, "MainPanel/Lobby");
    Bind(foodGatheringPanelCtr, "FoodGatheringPanel");
    Bind(requestJoinUserListPanelCtr, "RequestJoinUesrListPanel");
    Bind(guildLevelEffectPopupCtr, "AnchorCenter/GuildLevelEffectPopup");
    Bind(guildTreasurePopupCtr, "AnchorCenter/GuildTreasurePopup");
    Bind(attenddanceCheckPopupCtr, "AnchorCenter/AttendanceCheckPopup");
    Bind(specialAttendancePopupCtr, "AnchorCenter/SpecialAttendancePopup");
    Bind(initGatheringListPopupCtr, "AnchorCenter/InitGatheringListPopup");
    Bind(guildMemberPopupCtr, "AnchorCenter/GuildMemberPopup");
    Bind(guildSortPopupCtr, "AnchorCenter/GuildSortPopup");
    Bind(guildManagingConfirmPopupCtr, "AnchorCenter/GuildManagingConfirmPopup");
    Bind(guildLeaveConfirmPopupCtr, "AnchorCenter/GuildLeaveConfirmPopup");
    Bind(guildManagementPopupCtr, "AnchorCenter/GuildManagementPopup");
    Bind(guildDismantlingConfirmPopupCtr, "AnchorCenter/GuildDismantlingConfirmPopup");
    Bind(guildJoinConditionPopupCtr, "AnchorCenter/GuildJoinConditionPopup");
    Bind(viceGuildMasterManagementPopupCtr, "AnchorCenter/ViceGuildMasterManagementPopup");
    Bind(writeNoticePopupCtr, "AnchorCenter/WriteNoticePopup");
    Bind(wirteCommentPopupCtr, "AnchorCenter/WriteCommentPopup");
}

void GuildPanels::AllPanelClose() {
    for (ScreenCtr* panel : object().GetInChildren<ScreenCtr>()) panel->Close();
}
