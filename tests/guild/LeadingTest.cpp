#include "GuildTest.h"
#include "engine/Script.h"
#include "guild/GuildCtr.h"
#include "shell/popups/PopupManager.h"

using testing::ElementsAre;

/// Mira has founded the Nightjars, and two have joined her.
struct GuildLeadingTest : GuildTest {
    std::string first, second;

    GuildLeadingTest() {
        OpenGuild();
        CreateGuild();
        AddMembers(2);
        Reopen();
        first = Data().p_guild_member_list.at(1)->player_name;
        second = Data().p_guild_member_list.at(2)->player_name;
    }
    void Reopen() {
        CloseGuild();
        OpenGuild();
    }
    std::vector<std::string> Names() { return Column(memberRows, "Line/Top/NameLabel"); }
    std::vector<std::string> Ranks() { return Column(memberRows, "Line/Top/State"); }
};

TEST_F(GuildLeadingTest, TheMasterAppointsDismissesAndHandsOver) {
    OpenMembers();
    Manage("ViceMasterManaging", second);
    EXPECT_THAT(Names(), ElementsAre("Mira", second, first));
    EXPECT_THAT(Ranks(), ElementsAre("Master", "Vice master", "Member"));
    Manage("ViceMasterManaging", first);
    EXPECT_EQ(TakeMessage(), "The guild has no room for another vice master.");
    Manage("ViceMasterManaging", second);
    EXPECT_EQ(LastForm(Api("GuildAppointmentViceMaster")).at("flag"), 2);
    EXPECT_THAT(Ranks(), ElementsAre("Master", "Member", "Member"));

    Manage("GuildMasterAbandonment", first);
    EXPECT_THAT(Names(), ElementsAre(first, "Mira", second));
    EXPECT_TRUE(IsShown(members + "GuildMemberButton"));
    EXPECT_FALSE(IsShown(members + "GuildMasterButton"));
    EXPECT_EQ(TextOf(lobby + "Info/Master/MasterName/Label"), first);
    EXPECT_FALSE(IsShown(lobby + "Info/Master/MasterButton"));
}

TEST_F(GuildLeadingTest, WhatIsLostOrRefusedChangesNoMemberAndTheNextTryWorks) {
    OpenMembers();
    for (const auto& [mode, call] : {std::pair("ViceMasterManaging", "GuildAppointmentViceMaster"),
                                     std::pair("GuildMasterAbandonment", "GuildMasterAbandonment"),
                                     std::pair("FireButton", "GuildLeave")}) {
        SetFault(Api(call), lost);
        Manage(mode, first);
        EXPECT_EQ(TakeMessage(), failed) << mode;
        EXPECT_THAT(Names(), ElementsAre(first, second)) << "still to be chosen";
        Tap(members + "GuildMasterButton/" + mode);
        EXPECT_THAT(Ranks(), ElementsAre("Master", "Member", "Member"));
    }
    SetFault(Api("GuildLeave"), works);
    Expel(Data().p_guild_member_list.at(2)->player_uid);
    Manage("FireButton", second);
    EXPECT_EQ(TakeMessage(), "You can't expel this member.");

    SetFault(Api("GuildLeave"), late);
    Manage("FireButton", first);
    Screenshot("Managing");
    Confirm("GuildManagingConfirmPopup");
    Tap("GuildManagingConfirmPopup/Panel/CloseButton");
    EXPECT_TRUE(IsShown("GuildManagingConfirmPopup")) << "its buttons wait for the answer";
    SetFault(Api("GuildLeave"), works);
    EXPECT_EQ(RequestCount(Api("GuildLeave")), tries + 2);
    EXPECT_THAT(Names(), ElementsAre("Mira"));
    EXPECT_EQ(TextOf(lobby + "Info/Bottom/MemberCount/Label"), "Members 01/20");
}

TEST_F(GuildLeadingTest, ALateAnswerClosesOnlyWhatHasAsked) {
    const std::string question = "GuildManagingConfirmPopup";
    OpenMembers();
    SetFault(Api("GuildAppointmentViceMaster"), late);
    Manage("ViceMasterManaging", first);
    PressBack();
    Tap(*RowWith(memberRows, "Line/Top/NameLabel", second).Find("SelectButton"));
    SetFault(Api("GuildAppointmentViceMaster"), works);
    EXPECT_EQ(TextOf(question + "/Panel/Main/NameLabel"), second);
    EXPECT_TRUE(IsShown(question));
    PressBack();
    EXPECT_THAT(Ranks(), ElementsAre("Master", "Vice master", "Member"));
    SetFault(Api("GuildAppointmentViceMaster"), late);
    Manage("ViceMasterManaging", first);
    PressBack();
    PressBack();
    SetFault(Api("GuildAppointmentViceMaster"), works);
    EXPECT_FALSE(IsShown("GuildMemberPopup"));

    const std::string settings = "GuildJoinConditionPopup";
    for (const bool isOpenedAnew : {true, false}) {
        SCOPED_TRACE(isOpenedAnew);
        OpenManagement();
        Tap(options + "GuildJoinConditionSet/SettingButton");
        Tap(settings + "/Panel/Main/JoinCondition/Condition/CheckBox");
        SetFault(Api("GuildJoinConditionSet"), late);
        Confirm(settings);
        PressBack();
        if (isOpenedAnew)
            Tap(options + "GuildJoinConditionSet/SettingButton");
        else
            PressBack();
        SetFault(Api("GuildJoinConditionSet"), works);
        EXPECT_EQ(IsShown(settings), isOpenedAnew);
        EXPECT_EQ(IsShown("GuildManagementPopup"), isOpenedAnew);
        if (!isOpenedAnew) continue;
        PressBack();
        EXPECT_EQ(TextOf(options + "GuildJoinConditionSet/ConditionLabel"), "Any level\nOpen to all");
        PressBack();
    }
    EXPECT_EQ(TakeMessage(), "");
}

TEST_F(GuildMemberTest, WhoeverHasBecomeMasterSeesItWhenLeavingIsRefused) {
    OpenGuild();
    OpenMembers();
    SetOwnTier(Model::GUILD_TIER::MASTER);
    Tap(members + "GuildMemberButton/Leave");
    Confirm("GuildLeaveConfirmPopup");
    EXPECT_EQ(TakeMessage(), "A master can't leave the guild.");
    EXPECT_EQ(Column(memberRows, "Line/Top/NameLabel").front(), "Mira");
    EXPECT_TRUE(IsShown(members + "GuildMasterButton"));
    EXPECT_EQ(TextOf(lobby + "Info/Master/MasterName/Label"), "Mira");
}

TEST_F(GuildLeadingTest, ApplicantsAreAcceptedAndDeclined) {
    Skip(TimeSpan::FromDays(1)); // a new day brings two applicants
    Reopen();
    SetFault(Api("GuildRequestUserList"), lost);
    OpenManagement();
    EXPECT_EQ(TextOf(options + "JoinManaging/ConditionLabel"), failed);
    SetFault(Api("GuildRequestUserList"), works);
    Tap(options + "JoinManaging/SettingButton");
    EXPECT_EQ(TextOf(options + "JoinManaging/ConditionLabel"), "Waiting: 2");
    Screenshot("Management");
    Tap(options + "JoinManaging/SettingButton");
    Screenshot("Applicants");

    const auto applicants = Column(applicantRows, "Line/UserName");
    const Server::Json asBefore = {
        {"p_guild_request_remain",
         server.host->ReceivedBy(Api("GuildRequestUserList")).reply["p_guild_request"]}};
    const std::pair<Server::Fault, std::string> cases[] = {
        {lost, failed},
        {{.lists = asBefore, .refusal = -1}, "The guild is full."},
        {{.lists = asBefore, .refusal = -3}, "This player can't join during the raid."}};
    for (const auto& [fault, message] : cases) {
        SetFault(Api("GuildRequestConfirm"), fault);
        Tap(*Row(applicantRows, 0).Find("Buttons/ConfirmButton"));
        EXPECT_EQ(TakeMessage(), message);
        EXPECT_EQ(RowCount(applicantRows), 2);
    }
    SetFault(Api("GuildRequestConfirm"), works);
    Tap(*Row(applicantRows, 0).Find("Buttons/ConfirmButton"));
    Tap(*Row(applicantRows, 0).Find("Buttons/CancelButton"));
    EXPECT_TRUE(IsShown("RequestJoinUesrListPanel/Empty"));

    PressBack();
    Tap(options + "MemberManagement/SettingButton");
    EXPECT_THAT(Names(), ElementsAre("Mira", first, second, applicants[0]));
    CloseGuild();
}

TEST_F(GuildLeadingTest, ADoubleClickDecidesAboutOneApplicant) {
    Skip(TimeSpan::FromDays(1));
    Reopen();
    OpenApplicants();
    ASSERT_EQ(RowCount(applicantRows), 2);
    const Vec2 accept =
        Script::ScrollToTouchPoint(*Row(applicantRows, 0).Find("Buttons/ConfirmButton")).value();
    for (int i = 0; i < 2; ++i) Touch(accept, 0.1), Play(0.2);
    EXPECT_EQ(RowCount(applicantRows), 1);
}

TEST_F(GuildLeadingTest, ARequestThatWasWithdrawnMeanwhileIsNoLongerOpen) {
    Skip(TimeSpan::FromDays(1));
    Reopen();
    OpenApplicants();
    ChangeGuild([](Server::Account& guild) { guild["p_guild_request"].clear(); });
    Tap(*Row(applicantRows, 0).Find("Buttons/ConfirmButton"));
    EXPECT_EQ(TakeMessage(), "This request is no longer open.");
    EXPECT_TRUE(IsShown("RequestJoinUesrListPanel/Empty"));
}

TEST_F(GuildMemberTest, WhoeverHasLostTheRightToDecideAboutApplicantsIsTold) {
    const auto change = [&](int rights) {
        ChangeGuild([&](Server::Account& guild) {
            guild.SingleRow("p_guild")["vice_guild_master_permission"] = rights;
            if (guild["p_guild_request"].empty())
                Server::AskToJoin(
                    guild, guild.accounts.Get(Server::Int(guild.content["s_player"].back(), "player_uid")));
        });
    };
    SetOwnTier(Model::GUILD_TIER::VICE_MASTER);
    for (const char* decision : {"Buttons/ConfirmButton", "Buttons/CancelButton"}) {
        change(7);
        OpenGuild();
        OpenApplicants();
        change(0);
        Tap(*Row(applicantRows, 0).Find(decision));
        EXPECT_EQ(TakeMessage(), failed) << decision;
        EXPECT_FALSE(CanTap(options + "JoinManaging/SettingButton"));
        ChangeGuild([](Server::Account& guild) { EXPECT_EQ(guild["p_guild_request"].size(), 1u); });
        CloseGuild();
    }
}

TEST_F(GuildMemberTest, WhoeverDeclinesAnApplicantWhileLeavingHasNoGuildAfterwards) {
    SetOwnTier(Model::GUILD_TIER::VICE_MASTER);
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild")["vice_guild_master_permission"] = 7;
        Server::AskToJoin(guild,
                          guild.accounts.Get(Server::Int(guild.content["s_player"].back(), "player_uid")));
    });
    OpenGuild();
    OpenMembers();
    SetFault(Api("GuildLeave"), late);
    Tap(members + "GuildViceMasterButton/Leave");
    Confirm("GuildLeaveConfirmPopup");
    PressBack();
    OpenApplicants();
    Tap(*Row(applicantRows, 0).Find("Buttons/CancelButton"));
    SetFault(Api("GuildLeave"), works);
    EXPECT_EQ(RequestCount(Api("GuildRequestReject")), 1);
    EXPECT_EQ(TakeMessage(), "");
    EXPECT_TRUE(IsAllClosed());
    Tap("TopInfo/OrvanIconSprite");
    EXPECT_EQ(TextOf("UI/Profile/Account/Guild/Label"), "No guild");
}

TEST_F(GuildLeadingTest, WhoeverHasLostTheGuildCommandsNobodyAndKeepsTheOwnMissions) {
    const auto handOver = [&] {
        ChangeGuild([](Server::Account& guild) { Server::MakeMaster(guild, guild["p_guild_member"][1]); });
    };
    OpenMembers();
    handOver();
    Manage("ViceMasterManaging", second);
    EXPECT_EQ(TakeMessage(), failed);
    EXPECT_THAT(Ranks(), ElementsAre("Master", "Member", "Member"));
    EXPECT_FALSE(IsShown(members + "GuildMasterButton"));
    for (const auto& mission : Data().p_guild_mission_list)
        EXPECT_EQ(mission->player_uid, Data().p_account->player_uid);

    SetOwnTier(Model::GUILD_TIER::MASTER);
    Reopen();
    OpenMembers();
    handOver();
    Pause(TimeSpan::FromDays(8));
    Play(3);
    EXPECT_FALSE(IsShown(members + "GuildMasterButton"));
    EXPECT_FALSE(IsShown(lobby + "Info/Master/MasterButton"));
}

TEST_F(GuildLeadingTest, TextsConditionsAndRightsAreWrittenDown) {
    const std::string notice = "WriteNoticePopup/Panel/Main/", comment = "WriteCommentPopup/Panel/Main/";
    const std::string fifty = "[ff0000]Raid at eight. Bring waffles and good mood";
    Tap(lobby + "Info/Master/MasterButton/GuildNoticeButton");
    EXPECT_FALSE(CanTap(notice + "ConfirmButton"));
    Type(notice + "InputText", fifty + "!");
    Screenshot("Notice");
    Confirm("WriteNoticePopup");
    EXPECT_EQ(TextOf(lobby + "Info/Master/Notice"), fifty);
    Screenshot("LobbyOfMaster");

    OpenManagement();
    Tap(options + "GuildCommentSet/SettingButton");
    Type(comment + "InputText", "Owls");
    Confirm("WriteCommentPopup");
    Tap(options + "GuildCommentSet/SettingButton");
    EXPECT_FALSE(CanTap(comment + "ConfirmButton")) << "unchanged";
    Type(comment + "InputText", " welcome");
    Confirm("WriteCommentPopup");
    EXPECT_EQ(Data().Guild->guild_comment, "Owls welcome");

    Tap(options + "GuildJoinConditionSet/SettingButton");
    EXPECT_FALSE(MakesSound(
        [&] { Type("GuildJoinConditionPopup/Panel/Main/JoinCondition/LimitLevel/LevelInput", "150"); }));
    Tap("GuildJoinConditionPopup/Panel/Main/JoinCondition/Condition/CheckBox");
    Screenshot("Conditions");
    SetFault(Api("GuildJoinConditionSet"), late);
    Confirm("GuildJoinConditionPopup");
    EXPECT_TRUE(MakesSound([&] { SetFault(Api("GuildJoinConditionSet"), works); }))
        << "the options come back";
    EXPECT_EQ(TextOf(options + "GuildJoinConditionSet/ConditionLabel"), "From level 150\nOpen to all");

    Tap(options + "ViceMasterAuthoritySetting/SettingButton");
    for (const std::string right : {"JoinCondition", "JoinConfirm", "FireMember"})
        Tap("ViceGuildMasterManagementPopup/Panel/Main/JoinCondition/Condition/" + right + "/CheckBox");
    Screenshot("Rights");
    Confirm("ViceGuildMasterManagementPopup");
    EXPECT_EQ(int(Data().Guild->vice_guild_master_permission), 6);
    EXPECT_EQ(TakeMessage(), "");
}

TEST_F(GuildLeadingTest, ATextOrASettingThatDoesNotGetThroughIsTold) {
    const auto change = [&](const std::string& option, const std::string& popup, const std::string& widget) {
        Tap(options + option + "/SettingButton");
        const std::string path = popup + "/Panel/Main/" + widget;
        widget == "InputText" ? Type(path, "Owls") : Tap(path);
        Confirm(popup);
        return TakeMessage();
    };
    OpenManagement();
    for (const char* call : {"GuildTextUpload", "GuildJoinConditionSet", "GuildViceMasterPermission"})
        SetFault(Api(call), lost);
    EXPECT_EQ(change("GuildCommentSet", "WriteCommentPopup", "InputText"), failed);
    EXPECT_EQ(change("GuildJoinConditionSet", "GuildJoinConditionPopup", "JoinCondition/Condition/CheckBox"),
              failed);
    EXPECT_EQ(change("ViceMasterAuthoritySetting", "ViceGuildMasterManagementPopup",
                     "JoinCondition/Condition/FireMember/CheckBox"),
              failed);

    SetFault(Api("GuildTextUpload"), works);
    ChangeGuild([](Server::Account& guild) { Server::MakeMaster(guild, guild["p_guild_member"][1]); });
    EXPECT_EQ(change("GuildCommentSet", "WriteCommentPopup", "InputText"), failed)
        << "she has the right no more";
    EXPECT_FALSE(CanTap(options + "GuildCommentSet/SettingButton"));
}

TEST_F(GuildLeadingTest, OnlyAMasterWhoIsAloneDisbands) {
    OpenManagement();
    const auto disband = [&] {
        Tap(options + "GuildDisband/SettingButton");
        Confirm("GuildDismantlingConfirmPopup");
        return TakeMessage();
    };
    EXPECT_EQ(disband(), "A guild with other members can't be disbanded.");
    for (const int index : {1, 2}) Expel(Data().p_guild_member_list.at(index)->player_uid);
    SetFault(Api("GuildDismantling"), lost);
    EXPECT_EQ(disband(), failed);
    SetFault(Api("GuildDismantling"), works);
    EXPECT_EQ(disband(), "");
    EXPECT_TRUE(IsAllClosed());
    OpenGuild();
    EXPECT_TRUE(IsShown("JoinSelect"));
}

TEST_F(GuildMemberTest, AViceMasterHasTheRightsThatWereGranted) {
    SetOwnTier(Model::GUILD_TIER::VICE_MASTER);
    for (const int rights : {0, 3, 4}) {
        SCOPED_TRACE(rights);
        ChangeGuild([&](Server::Account& guild) {
            guild.SingleRow("p_guild")["vice_guild_master_permission"] = rights;
        });
        OpenGuild();
        OpenManagement();
        for (const auto& [option, isOffered] :
             std::map<std::string, bool>{{"GuildJoinConditionSet", rights == 3},
                                         {"JoinManaging", rights == 3},
                                         {"GuildCommentSet", true},
                                         {"GuildDisband", false},
                                         {"ViceMasterAuthoritySetting", false}})
            EXPECT_EQ(CanTap(options + option + "/SettingButton"), isOffered) << option;
        Tap(options + "MemberManagement/SettingButton");
        EXPECT_EQ(CanTap(members + "GuildViceMasterButton/FireButton"), rights == 4);
        if (rights != 4) CloseGuild();
    }
    Tap(members + "GuildViceMasterButton/FireButton");
    EXPECT_GT(RowCount(memberRows), 0);
    EXPECT_THAT(Column(memberRows, "Line/Top/State"), testing::Each("Member"));

    const std::string chosen = TextIn(Row(memberRows, 0), "Line/Top/NameLabel");
    ChangeGuild([&](Server::Account& guild) {
        for (Server::Json& member : guild["p_guild_member"])
            if (member["player_name"] == chosen) member["tier"] = int(Model::GUILD_TIER::VICE_MASTER);
    });
    Manage("FireButton", chosen);
    EXPECT_EQ(TakeMessage(), "You can't expel this member.") << "who has become her equal meanwhile";
}

TEST_F(GuildMemberTest, WhoeverHasMissedTheExpulsionIsToldOnceAtTheNextVisit) {
    const auto expel = [&] { Expel(Data().p_account->player_uid); };
    const auto expelWhileAway = [&] {
        expel();
        Restart();
    };
    const auto expelBehindAMessage = [&] {
        OpenGuild();
        expel();
        ShowMessage("COMMON_REQUEST_FAILED");
        GuildScreen().OnNewDay();
        Play(0.5);
        EXPECT_EQ(TakeMessage(), failed);
        EXPECT_TRUE(IsAllClosed());
    };
    for (const auto& miss : std::vector<std::function<void()>>{expel, expelWhileAway, expelBehindAMessage}) {
        const std::string name = Data().Guild->guild_name;
        miss();
        for (const std::string& message : {"You no longer belong to " + name + ".", std::string()}) {
            OpenGuild();
            EXPECT_EQ(TakeMessage(), message);
            EXPECT_TRUE(IsShown("JoinSelect"));
            CloseGuild();
        }
        ChangeAccount(
            [](Server::Account& player) { Server::Join(*Server::AllGuilds(player).at(0), player); });
        Restart();
    }
}

/// Each way on which a reply can tell that the player was expelled.
struct GuildLostTest : GuildMemberTest, testing::WithParamInterface<std::string> {
    /// Follows a way up to its last tap, and returns the button for that.
    Object& Prepare(const std::string& way) {
        const auto confirm = [&](const std::string& popup) -> Object& {
            return At(popup + "/Panel/Main/ConfirmButton");
        };
        if (way == "Jobs") return At("MainPanel/TabButton/FoodGatheringButton");
        if (way == "Raid") return At(lobby + "Raid/Banner");
        if (way == "Notice") {
            Tap(lobby + "Info/Master/MasterButton/GuildNoticeButton");
            Type("WriteNoticePopup/Panel/Main/InputText", "Hello");
            return confirm("WriteNoticePopup");
        }
        if (way == "Leave") {
            OpenMembers();
            Tap(members + "GuildViceMasterButton/Leave");
            return confirm("GuildLeaveConfirmPopup");
        }
        if (way == "CheckIn") {
            Tap(lobby + "Info/Bottom/Buttons/AttendanceButton");
            return At("AttendanceCheckPopup/Panel/Main/Buttons/NormalAttendance");
        }
        if (way == "Treasure") {
            Tap(lobby + "Info/Bottom/Buttons/TreasureButton");
            Tap(*Row(treasureRows, 0).Find("UseableButton"));
            return At("PF_CommonYesNo/Panel/YesButton");
        }
        OpenApplicants();
        return *Row(applicantRows, 0)
                    .Find(way == "Accept" ? "Buttons/ConfirmButton" : "Buttons/CancelButton");
    }
};

TEST_P(GuildLostTest, ThePlayerIsToldAndTheScreenCloses) {
    SetOwnTier(Model::GUILD_TIER::VICE_MASTER);
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild").update({{"vice_guild_master_permission", 7}, {"guild_flag", 1000}});
        Server::AskToJoin(guild,
                          guild.accounts.Get(Server::Int(guild.content["s_player"].back(), "player_uid")));
    });
    OpenGuild();
    const std::string name = Data().Guild->guild_name;
    Object& button = Prepare(GetParam());
    Expel(Data().p_account->player_uid);
    Tap(button);
    EXPECT_EQ(TakeMessage(), "You no longer belong to " + name + ".");
    EXPECT_FALSE(Data().Guild);
    EXPECT_FALSE(IsShown("UI/Guild"));
    EXPECT_TRUE(IsAllClosed());
    EXPECT_THAT(TakeRewards(), ElementsAre());

    // Nothing of that is left at the next visit.
    ChangeAccount([](Server::Account& player) { Server::Join(*Server::AllGuilds(player).at(0), player); });
    OpenGuild();
    EXPECT_TRUE(CanTap("MainPanel/TabButton/MissionButton"));
    Tap("BasePanel/Title/CloseButton");
    EXPECT_TRUE(IsAllClosed());
}

INSTANTIATE_TEST_SUITE_P(By, GuildLostTest,
                         testing::Values("Jobs", "Raid", "Notice", "Leave", "CheckIn", "Treasure", "Accept",
                                         "Reject"),
                         [](const auto& way) { return way.param; });
