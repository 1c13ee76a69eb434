#pragma once

#include "engine/Object.h"

class AttendanceCheckPopupCtr;
class FoodGatheringPanelCtr;
class GuildCreatePopupCtr;
class GuildDismantlingConfirmPopupCtr;
class GuildInfoPopupCtr;
class GuildJoinCancelPopupCtr;
class GuildJoinConditionPopupCtr;
class GuildJoinConfirmPopupCtr;
class GuildJoinSelectCtr;
class GuildLeaveConfirmPopupCtr;
class GuildLevelEffectPopupCtr;
class GuildListPanelCtr;
class GuildMainLobbyCtr;
class GuildMainPanelCtr;
class GuildManagementPopupCtr;
class GuildManagingConfirmPopupCtr;
class GuildMemberPopupCtr;
class GuildSearchPopupCtr;
class GuildSortPopupCtr;
class GuildTreasurePopupCtr;
class InitGatheringListPopupCtr;
class RequestJoinUserListPanelCtr;
class SpecialAttendancePopupCtr;
class ViceGuildMasterManagementPopupCtr;
class WaitToJoinGuildListPanelCtr;
class WirteCommentPopupCtr;
class WriteNoticePopupCtr;

/// All panels and popups of the guild's screen, which reach each other through this. Each sends its own
/// requests and reacts to their answers.
class GuildPanels : public Component {
public:
    void OnCreate() override;
    void AllPanelClose();

    // ---- for a player without a guild
    WeakRef<GuildJoinSelectCtr> guildJoinSelectCtr;
    WeakRef<GuildListPanelCtr> guildListPanelCtr;
    WeakRef<WaitToJoinGuildListPanelCtr> waitToJoinGuildListPanel;
    WeakRef<GuildCreatePopupCtr> guildCreatePopupCtr;
    WeakRef<GuildSearchPopupCtr> guildSearchPopupCtr;
    WeakRef<GuildInfoPopupCtr> guildInfoPopupCtr;
    WeakRef<GuildJoinConfirmPopupCtr> guildJoinConfirmPopupCtr;
    WeakRef<GuildJoinCancelPopupCtr> guildJoinCancelPopupCtr;

    // ---- for members
    WeakRef<GuildMainPanelCtr> guildMainPanelCtr;
    WeakRef<GuildMainLobbyCtr> guildMainLobbyCtr;
    WeakRef<FoodGatheringPanelCtr> foodGatheringPanelCtr;
    WeakRef<RequestJoinUserListPanelCtr> requestJoinUserListPanelCtr;
    WeakRef<GuildLevelEffectPopupCtr> guildLevelEffectPopupCtr;
    WeakRef<GuildTreasurePopupCtr> guildTreasurePopupCtr;
    WeakRef<AttendanceCheckPopupCtr> attenddanceCheckPopupCtr;
    WeakRef<SpecialAttendancePopupCtr> specialAttendancePopupCtr;
    WeakRef<InitGatheringListPopupCtr> initGatheringListPopupCtr;
    WeakRef<GuildMemberPopupCtr> guildMemberPopupCtr;
    WeakRef<GuildSortPopupCtr> guildSortPopupCtr;
    WeakRef<GuildManagingConfirmPopupCtr> guildManagingConfirmPopupCtr;
    WeakRef<GuildLeaveConfirmPopupCtr> guildLeaveConfirmPopupCtr;

    // ---- for those who lead
    WeakRef<GuildManagementPopupCtr> guildManagementPopupCtr;
    WeakRef<GuildDismantlingConfirmPopupCtr> guildDismantlingConfirmPopupCtr;
    WeakRef<GuildJoinConditionPopupCtr> guildJoinConditionPopupCtr;
    WeakRef<ViceGuildMasterManagementPopupCtr> viceGuildMasterManagementPopupCtr;
    WeakRef<WriteNoticePopupCtr> writeNoticePopupCtr;
    WeakRef<WirteCommentPopupCtr> wirteCommentPopupCtr;
};
