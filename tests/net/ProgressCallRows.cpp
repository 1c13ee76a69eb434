#include "AllCalls.h"
#include "core/Lookup.h"
#include "server/Calls.h"

static void PrepareProgress(Server::Account& account) {
    account.SingleRow("p_info")["last_chapter_id"] = 31010103;
    Server::GetRow(account["p_mission"], "mission_id", 810101)["get_reward"] = 1;
    Server::GetRow(account["p_tutorial_mission"], "tutorial_mission_id", 891001)["complete"] = 1;
    Server::GetRow(account["p_story"], "story_id", 820102)["reward_type"] = 1;
    account.FindOrAddRow("p_option", {{"option_id", 271001}, {"value", "5000000"}});
    RaiseEventCount(account, "r_event_level", 1); // as the first sync does
}

static std::shared_ptr<Model::p_mission> Mission() {
    return FindOne(Data().p_mission_list, &Model::p_mission::mission_id, 810101);
}

static const CallRows progress(
    "Progress", PrepareProgress,
    {
        CallRow("api/User/UpdateUserDataEX", CALL(UpdateUserData(end)))
            .Changes("serverTime")
            .AlsoIfRefused()
            .Repeats(),
        CallRow("api/Profile/SaveMoveStageEX", CALL(SaveMoveStage(Data().r_stage_list[1], end)))
            .Changes("p_stage")
            .Commits(),
        CallRow("api/Value/GetStageHpEX", CALL(GetStageHp(end)))
            .CallsBackWith("", "")
            .Concurrent()
            .Changes("r_stage_hp")
            .Repeats(),
        CallRow("api/Value/GetSaveStatInfoEX", CALL(GetSaveStatInfo(end)))
            .CallsBackWith("", "")
            .Concurrent()
            .Repeats(),
        CallRow("api/Common/SaveOptionInfoEX", CALL(SaveOptionInfo(70)))
            .CallsBackWith("silence", "silence")
            .Changes("p_account")
            .Repeats(),
        CallRow("api/Profile/GetStageRewardEX", CALL(GetStageReward(310101, 1, end)))
            .Changes("p_item p_stage_reward"),
        CallRow("api/Ranking/LoadStageRankingEX", CALL(LoadStageRanking(end)))
            .CallsBackWith("1", "0")
            .Concurrent()
            .Changes("p_stage_my_rank p_stage_ranking"),
        CallRow("api/Story/CheckStoryOpenEX", CALL(CheckStoryOpen(31010304, end)))
            .Changes("p_story")
            .Repeats(),
        CallRow("api/Story/StoryRewardEX", CALL(StoryReward(820102, Item::Dia, 5, end)))
            .Changes("p_item p_story"),

        CallRow("api/Mission/MissionCheckEX", CALL(MissionCheck(810102, 5, end)))
            .CallsBackWith("1", "0")
            .Commits(),
        CallRow("api/Mission/MissionCheckPlusEX", CALL(MissionCheckPlus(810102, 5, end)))
            .CallsBackWith("1", "0"),
        CallRow("api/FrogShop/MissionFrogCheckEX", CALL(MissionFrogCheck(810101, 5, end)))
            .CallsBackWith("1", "0"),
        CallRow("api/Mission/MissionDataLoadEX", CALL(MissionDataLoad(end)))
            .CallsBackWith("1", "0")
            .Changes("p_mission"),
        CallRow("api/Mission/MissionRewardGetEX", CALL(MissionRewardGet(Mission(), end)))
            .CallsBackWith("1 record", "-7 record", "-1 none")
            .Changes("p_item p_mission"),
        CallRow("api/Mission/TutorialMissionCountEX", CALL(TutorialMissionCount(891001, 5, 0, end)))
            .CallsBackWith("", "")
            .Repeats(),
        CallRow("api/Mission/TutorialRewardEX", CALL(TutorialReward(891001, Item::Dia, 5, end)))
            .Changes("p_item p_tutorial_mission")
            .Repeats()
            .AlsoIfRefused(),

        CallRow("api/Profile/GetOfflineTimeEX", CALL(GetOfflineTime(end)))
            .CallsBackWith("1", "0")
            .Changes("serverTime")
            .Repeats(),
        CallRow("api/Start/GetServerTimeEX", CALL(CoGetServerTime()))
            .CallsBackWith("silence", "silence")
            .Concurrent()
            .Changes("serverTime"),
        CallRow("api/Common/AdsLoadFailEX", CALL(AdsLoadFail("no advert")))
            .CallsBackWith("silence", "silence"),
        CallRow("api/User/UserDayResetEX", CALL(CoNextDay(end)))
            .HoursLater(24)
            .CallsBackWith("", "")
            .Changes("p_artifact_store p_attendance p_event p_reset serverTime")
            .IfLost("p_event serverTime")
            .Refills(),
        CallRow("api/User/ConfirmAttendanceEX", CALL(ConfirmAttendance(end))).CallsBackWith("1", "0"),

        CallRow("api/User/UseCouponEX", CALL(UseCoupon("WELCOMEORVAN", end))),
        CallRow("api/User/AccountSecessionEX", CALL(AccountSecession(end))),
        CallRow("api/Login/Account_LinkEX", CALL(AccountLink("another id", end)))
            .Changes("serverTime")
            .IfRefused("serverTime"),

        CallRow("api/User/CheckNicknameEX", CALL(CheckNickname("Aria", end))),
        CallRow("api/User/SetNicknameGenderEX", CALL(SetNicknameGender(1, "Aria", end))).Changes("p_account"),
        CallRow("api/User/UpdateGenderEX", CALL(UpdateGender(300, 1, end))).Changes("p_account"),
        CallRow("api/User/UpdateNicknameEX", CALL(UpdateNickname(300, "Aria", end))).Changes("p_account"),
        CallRow("api/Profile/SetIntroEX", CALL(SetIntro("Hello", end))).Changes("p_account"),
        CallRow("api/Profile/OpenProfileStateEX", CALL(SetOpenProfileState(0, end))).Changes("p_account"),
        CallRow("api/Profile/ChangeIconEX", CALL(EquipCharIcon(1000012, end))).Changes("p_account"),
        CallRow("api/Profile/GetOtherPlayerInfoEX", CALL(GetTestInfo(Data().p_account->player_uid, end)))
            .CallsBackWith("1 record record list", "0 none none none"),

        CallRow("api/Profile/ChatUserReportEX", CALL(ChatUserReport(900001, end))).Changes("p_info"),
        CallRow("api/Profile/ChatUserBanEX", CALL(ChatUserBan(900001, end)))
            .Changes("p_chat_blacklist")
            .Commits(),
        CallRow("api/Profile/ChatUserBanCancelEX", CALL(ChatUserBanCancel(900001, end)))
            .Changes("p_chat_blacklist"),
    });
