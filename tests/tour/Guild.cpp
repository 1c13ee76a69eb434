#include "GuildTest.h"
#include "Tour.h"

static const std::string longestGuildName = "Woodwarden", longestNickname = "月下の森の銀竜騎士団",
                         longestNotice = "Raid at eight. Bring waffles and your best partner";

// ---- without a guild

using GuildlessTour = Tour<GuildTest>;
IN_EACH_LANGUAGE(GuildlessTour);

TEST_P(GuildlessTour, Joining) {
    const std::string waiting = "WaitToJoinGuildListPanel/Scrollview/Grid/WaitToJoinItem/Buttons/";
    Tap("BottomUI/Button/ButtonContents");
    Open("Contents/List/Guild", "GuildWelcome");
    Open("JoinSelect/GuildJoinButton", "GuildList");
    Open("GuildListPanel/Buttons/WaitToJoinButton", "GuildRequestsEmpty");
    PressBack();
    Tap(*RowWith(guildRows, "Line/GuildName", "Tidewrights").Find("JoinButton"));
    CheckScreen("GuildInfo");
    Open("GuildInfoPopup/Panel/Main/JoinButton", "GuildJoinQuestion");
    Confirm("GuildJoinConfirmPopup");
    CheckScreen("GuildRequests");
    Open(waiting + "InfoButton", "GuildInfoAsked");
    PressBack();
    Open(waiting + "CancelButton", "GuildWithdraw");
    PressBack();
    PressBack();

    Open("GuildListPanel/Buttons/SearchButton", "GuildSearch");
    Type("GuildSearchPopup/Panel/Main/TextInput", "Nobody");
    Tap("GuildSearchPopup/Panel/Main/SearchButton");
    CheckScreen("GuildListEmpty");
}

TEST_P(GuildlessTour, Founding) {
    const std::string create = "GuildCreatePopup/Panel/Main/";
    OpenGuild();
    Open("JoinSelect/GuildCreateButton", "GuildCreate");
    SetBalance(Item::Dia, 499);
    PressBack();
    Tap("JoinSelect/GuildCreateButton");
    Type(create + "GuildNameInput/NameInput", "Owls!");
    Type(create + "JoinCondition/LimitLevel/LevelInput", "150");
    CheckScreen("GuildCreateRefused");
    PressBack();
    SetBalance(Item::Dia, 500);
    CreateGuild(longestGuildName);
    CheckScreen("GuildLobbyNew");

    OpenMembers();
    Tap(members + "GuildMasterButton/FireButton");
    CheckScreen("GuildMembersEmpty");
    PressBack();
    OpenManagement();
    Open(options + "JoinManaging/SettingButton", "GuildApplicants");
    while (RowCount(applicantRows) > 0) Tap(*Row(applicantRows, 0).Find("Buttons/CancelButton"));
    CheckScreen("GuildApplicantsEmpty");
    PressBack();
    PressBack();
    OpenFood();
    Tap("FoodGatheringPanel/TabButton/SupportButton");
    CheckScreen("GuildFoodEmpty");
}

// ---- in one

struct GuildTour : Tour<GuildMemberTest> {
    /// Fills the guild's history to the server's limit, with the longest kinds of lines at its top.
    void FillHistory() {
        ChangeGuild([](Server::Account& guild) {
            using enum Model::GUILD_HISTORY_EVENT;
            const int me = Data().p_account->player_uid;
            const int job = Server::Int(guild.content["r_guild_product"].at(0), "product_id");
            for (int i = 0; i < 50; ++i) Server::AddHistory(guild, me, ATTENDANCE_NORMAL);
            for (const auto event : {GUILD_GROUP_MISSION, VICE_GUILD_MASTER_DISMISSAL, ATTENDANCE_SPECIAL})
                Server::AddHistory(guild, me, event);
            Server::AddHistory(guild, me, EXPEDITION, job);
            Server::AddHistory(guild, me, EXPEDITION_SUPPORT, job);
            Server::AddHistory(guild, me, GUILD_MISSION, 7302);
            Server::AddHistory(guild, me, TREASURE_LEVEL_UP,
                               Server::Int(guild["p_guild_treasure"][0], "treasure_uid"), 12);
        });
    }
};
IN_EACH_LANGUAGE(GuildTour);

TEST_P(GuildTour, Lobby) {
    const std::string buttons = lobby + "Info/Bottom/Buttons/";
    AddMembers(20);
    FillHistory();
    ChangeGuild([](Server::Account& guild) {
        Server::Account& master = guild.accounts.Get(Server::Int(guild["p_guild"][0], "guild_master_uid"));
        master.SingleRow("p_account")["nickname"] = longestNickname;
    });
    Tap("BottomUI/Button/ButtonContents");
    Open("Contents/List/Guild", "GuildLobby");
    Open(buttons + "EffectButton", "GuildEffects");
    PressBack();
    Open(buttons + "AttendanceButton", "GuildAttendance");
    Open("AttendanceCheckPopup/Panel/Main/Buttons/SpecialAttendance", "GuildAttendanceQuestion");
    Confirm("SpecialAttendancePopup");
    CheckScreen("GuildAttendanceRewards");
    TakeRewards();
    Open(lobby + "Info/Bottom/MemberCount", "GuildMembers");
    Open(members + "SortButton", "GuildSort");
    PressBack();
    Open(members + "GuildMemberButton/Leave", "GuildLeave");
}

TEST_P(GuildTour, Work) {
    SetOwnTier(Model::GUILD_TIER::VICE_MASTER);
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild")["mission_clear_count"] = 34;
        guild["p_guild_mission"][0].update({{"current_count", 3}});
        guild["p_guild_mission"][1].update({{"current_count", 5}, {"get_reward", 1}});
        guild["p_guild_mission"][2].update({{"current_count", 5}, {"get_reward", 2}});
    });
    OpenGuild();
    OpenTabs({{"MainPanel/TabButton/MissionButton", "GuildMissions"}});
    Open("MainPanel/TabButton/FoodGatheringButton", "GuildFoodOffers");
    Open("FoodGatheringPanel/Time/ReflashButton", "GuildFoodRenew");
    PressBack();
    Tap(*Row(jobRows, 0).Find("Buttons/FoodGatheringButton"));
    OpenTabs({{"FoodGatheringPanel/TabButton/SupportButton", "GuildFoodOthers"}});
    Play(0.4);
    Tap(*Row(jobRows, 0).Find("Buttons/GatheringSupportButton"));
    CheckScreen("GuildFoodHelping");
    Skip(TimeSpan::FromHours(9));
    Tap("FoodGatheringPanel/TabButton/GatheringButton");
    CheckScreen("GuildFoodDone");
    PressBack();
    OpenMembers();
    CheckScreen("GuildMembersOfVice");
}

TEST_P(GuildTour, Leading) {
    SetOwnTier(Model::GUILD_TIER::MASTER);
    ChangeGuild([](Server::Account& guild) {
        guild["p_guild_treasure"][0].update({{"treasure_level", 12}, {"next_level_cost", 130}});
        guild["p_guild_treasure"][1].update({{"treasure_level", 49}, {"next_level_cost", 4900}});
        guild["p_guild_treasure"][3].update({{"treasure_level", 50}});
        guild.SingleRow("p_guild")["guild_flag"] = 150;
    });
    Data().b_guild_raid_data = std::make_shared<Model::b_guild_raid>(Model::b_guild_raid::Ended());
    OpenGuild();
    Open(lobby + "Info/Master/MasterButton/GuildNoticeButton", "GuildNotice");
    Type("WriteNoticePopup/Panel/Main/InputText", longestNotice);
    Confirm("WriteNoticePopup");
    CheckScreen("GuildLobbyOfMaster");
    Open(lobby + "Info/Bottom/Buttons/TreasureButton", "GuildTreasures");
    Open(treasureRows + "/TreasureItem/UseableButton", "GuildTreasureQuestion");
    PressBack();
    PressBack();

    Open(lobby + "Info/Master/MasterButton/GuildManagementButton", "GuildManagement");
    for (const auto& [option, name] : {std::pair("GuildJoinConditionSet", "GuildConditions"),
                                       {"GuildCommentSet", "GuildComment"},
                                       {"ViceMasterAuthoritySetting", "GuildRights"},
                                       {"GuildDisband", "GuildDisband"}}) {
        Open(options + option + "/SettingButton", name);
        PressBack();
    }
    Tap(options + "MemberManagement/SettingButton");
    for (const auto& [mode, name] : {std::pair("FireButton", "GuildExpel"),
                                     {"ViceMasterManaging", "GuildAppoint"},
                                     {"GuildMasterAbandonment", "GuildHandOver"}}) {
        Tap(members + "GuildMasterButton/" + mode);
        Tap(*Row(memberRows, 0).Find("SelectButton"));
        CheckScreen(name);
        PressBack();
    }
    CheckScreen("GuildMembersToChoose");
}
