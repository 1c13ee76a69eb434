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

/// All panels and popups of the guild's screen, by which they find each other. Each sends its own requests
/// and reacts to their answers.
class GuildPanels : public Component {
public:
    void OnCreate() override;
    void AllPanelClose();

    // ---- for a player without a guild
    Ref<GuildJoinSelectCtr> guildJoinSelectCtr;
    Ref<GuildListPanelCtr> guildListPanelCtr;
    Ref<WaitToJoinGuildListPanelCtr> waitToJoinGuildListPanel;
    Ref<GuildCreatePopupCtr> guildCreatePopupCtr;
    Ref<GuildSearchPopupCtr> guildSearchPopupCtr;
    Ref<GuildInfoPopupCtr> guildInfoPopupCtr;
    Ref<GuildJoinConfirmPopupCtr> guildJoinConfirmPopupCtr;
    Ref<GuildJoinCancelPopupCtr> guildJoinCancelPopupCtr;

    // ---- for members
    Ref<GuildMainPanelCtr> guildMainPanelCtr;
    Ref<GuildMainLobbyCtr> guildMainLobbyCtr;
    Ref<FoodGatheringPanelCtr> foodGatheringPanelCtr;
    Ref<RequestJoinUserListPanelCtr> requestJoinUserListPanelCtr;
    Ref<GuildLevelEffectPopupCtr> guildLevelEffectPopupCtr;
    Ref<GuildTreasurePopupCtr> guildTreasurePopupCtr;
    Ref<AttendanceCheckPopupCtr> attenddanceCheckPopupCtr;
    Ref<SpecialAttendancePopupCtr> specialAttendancePopupCtr;
    Ref<InitGatheringListPopupCtr> initGatheringListPopupCtr;
    Ref<GuildMemberPopupCtr> guildMemberPopupCtr;
    Ref<GuildSortPopupCtr> guildSortPopupCtr;
    Ref<GuildManagingConfirmPopupCtr> guildManagingConfirmPopupCtr;
    Ref<GuildLeaveConfirmPopupCtr> guildLeaveConfirmPopupCtr;

    // ---- for those who lead
    Ref<GuildManagementPopupCtr> guildManagementPopupCtr;
    Ref<GuildDismantlingConfirmPopupCtr> guildDismantlingConfirmPopupCtr;
    Ref<GuildJoinConditionPopupCtr> guildJoinConditionPopupCtr;
    Ref<ViceGuildMasterManagementPopupCtr> viceGuildMasterManagementPopupCtr;
    Ref<WriteNoticePopupCtr> writeNoticePopupCtr;
    Ref<WirteCommentPopupCtr> wirteCommentPopupCtr;
};
