#include "StartTest.h"

#include "engine/motion/Skeleton.h"
#include "engine/ui/Panel.h"
#include "shell/services/AdsManager.h"
#include "shell/widgets/LabelTranslationCtr.h"

using testing::HasSubstr;
using testing::Not;

namespace fs = std::filesystem;

/// The lists of a start-up payload with other numbers than the server's own.
static Server::Json Version(int major, int minor, int database, int emergency) {
    const Server::Json row = {{"major_no", major},
                              {"minor_no", minor},
                              {"sqlite_ver", database},
                              {"emergency_refdata_load", emergency}};
    return {{"bl_client_version", Server::Json::array({row})}};
}

TEST_F(StartTest, ANewPlayerComesToTheMainSceneAndTheNextStartNeedsTwoTaps) {
    AcceptTerms();
    SignInAsGuest();
    ASSERT_TRUE(IsInMainScene());
    EXPECT_FALSE(Data().item_list.empty());
    EXPECT_EQ(Preferences::GetText("loginType"), "guest");
    EXPECT_EQ(Preferences::GetInt("OptionNightPush", 7), 0);

    TapWhenThere("ChangeCharPopup/CharRight");
    TapWhenThere("ChangeCharPopup/BtnSelect");
    TapWhenThere("ChangeNickPopup/Input");
    Input::Type("Mira");
    Input::Key(TextInput::Key::Return);
    TapWhenThere("ChangeNickPopup/BtnNext");
    TapWhenThere("ChangeNickConfirmPopup/BtnCreatComplete");
    Tap("ChangeNickConfirmPopup/BtnCreatComplete"); // a second tap sends nothing more
    EXPECT_TRUE(WaitUntil([] { return Data().p_account->nickname == "Mira"; }));
    EXPECT_EQ(Data().p_account->gender, 1);
    EXPECT_EQ(ReceivedBy("api/User/SetNicknameGenderEX").count, 1);

    BeginAgain();
    SignInAgain();
    ASSERT_TRUE(IsInMainScene());
    EXPECT_EQ(Data().p_account->nickname, "Mira");
    EXPECT_FALSE(IsShown("ChangeCharPopup"));
    EXPECT_EQ(ReceivedBy("QZ_LocalDB.sqlite").count, 1);
    EXPECT_EQ(LoggedErrors(), errors);
}

TEST_F(StartTest, TheGameRunsWithoutBundles) {
    SetFault("api/Start/GetClientVersionEX", {.lists = {{"bl_assetbundle", Server::Json::array()}}});
    AcceptTerms();
    SignInAsGuest();
    TapWhenThere("ChangeCharPopup/CharLeft");
    EXPECT_TRUE(World::Find("CharLeft")->GetInChildren<Skeleton>().at(0)->data.HasSkeleton());
    Data().p_account->nickname = "Mira"; // the battle begins
    Frames(300);
    EXPECT_FALSE(fs::exists(device.path / "bundles"));
    EXPECT_EQ(LoggedErrors(), errors);
}

TEST_F(StartTest, WhatOpensTheAccountStaysSecret) {
    testing::internal::CaptureStderr();
    AcceptTerms();
    SetFault("api/Start/CheckPlayerLoginEX", {.missingTable = "p_buff"}); // a failure is logged
    SignInAsGuest();
    WaitUntilShown("ServerSelect");
    EXPECT_THAT(testing::internal::GetCapturedStderr(), Not(HasSubstr(Device::ShortId())));
    EXPECT_EQ(ReceivedBy("api/Start/CheckPlayerLoginEX").form["pw"], Device::ShortId());

    Preferences::Save();
    for (const char* file : {"device-id", "preferences.json"})
        EXPECT_EQ(fs::status(device.path / file).permissions(), fs::perms(0600)) << file;
}

// ---- up to the tap

TEST_F(StartTest, AClosedOrNewerServerSaysSoAndLetsNobodyIn) {
    struct Case {
        Server::Json lists;
        const char* notice;
        const char* other;
    };
    const Server::Json closed = {{"isPass", {{{"rt", 2}}}}};
    const Server::Json newer = Version(1, 2, 1, 0);
    Server::Json both = newer;
    both.update(closed);
    for (const auto& [lists, notice, other] :
         {Case{closed, "PopUp_GameCheck", "PopUp_Update"}, Case{newer, "PopUp_Update", "PopUp_GameCheck"},
          Case{both, "PopUp_GameCheck", "PopUp_Update"}}) {
        SetFault("api/Start/GetClientVersionEX", {.lists = lists});
        BeginAgain();
        EXPECT_TRUE(WaitUntilShown(notice)) << lists;
        Frames(120);
        EXPECT_FALSE(IsShown(other)) << lists;
        EXPECT_FALSE(IsShown("TouchToPlay")) << lists;
        EXPECT_NE(TextOf(notice + std::string("/LabelMessage")), "") << lists;
    }
    SetFault("api/Start/GetClientVersionEX",
             {.lists = Version(9, 1, 1, 0)}); // the major number doesn't count
    BeginAgain();
    EXPECT_TRUE(WaitUntilShown("TouchToPlay"));
}

TEST_F(StartTest, OnlyALiveEditionMovesToTheAddressesThatTheServerNames) {
    const std::string own = Define::Ins().webServerPath, other = "http://127.0.0.1:1/";
    const Server::Json row = {{"version", "1"}, {"state", 2}, {"url", other}, {"cdn", other + "cdn/"}};
    SetFault("api/ClientState/ClientServiceStateEX",
             {.lists = {{"b_client_service_state", Server::Json::array({row})}}});
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    EXPECT_EQ(Define::Ins().webServerPath, own);

    BeginAgain();
    Define::Ins().server_type = State::SERVER_TYPE::LIVE;
    EXPECT_TRUE(WaitUntil([&] { return Define::Ins().webServerPath == other; }));
    EXPECT_EQ(Define::Ins().cdnPath, other + "cdn/");
}

TEST_F(StartTest, TheStartGoesOnWhereverTheServerWasGone) {
    const Server::Fault gone{.isRequestLost = true}, garbage{.garbage = true};
    const Server::Fault unlisted{.missingTable = "bl_server_state"};
    const std::pair<const char*, Server::Fault> faults[] = {
        {"api/Common/verifyNetworkStateEX", gone},
        {"api/Start/GetClientVersionEX", gone},
        {"api/Start/GetClientVersionEX", garbage},
        {"api/Start/GetClientVersionEX", unlisted},
        {"QZ_LocalDB.sqlite", gone},
    };
    for (const auto& [endpoint, fault] : faults) {
        fs::remove(device.path / "QZ_LocalDB.sqlite");
        SetFault(endpoint, fault);
        BeginAgain();
        EXPECT_FALSE(WaitUntil([&] { return IsShown("TouchToPlay"); }, 300)) << endpoint;
        SetFault(endpoint, {});
        if (IsShown("PF_CommonMsg")) TapWhenThere("PF_CommonMsg/Panel/CloseButton");
        EXPECT_TRUE(WaitUntilShown("TouchToPlay")) << endpoint;
    }
    SetFault("api/ClientState/ClientServiceStateEX", gone); // the game starts without this answer
    BeginAgain();
    EXPECT_TRUE(WaitUntilShown("TouchToPlay"));
}

TEST_F(StartTest, InAnEmergencyTheDocumentIsAskedForUntilItCanBeRead) {
    const std::string endpoint = "api/Start/UpdateInitDataEX";
    SetFault("api/Start/GetClientVersionEX", {.lists = Version(1, 1, 1, 1)});
    SetFault(endpoint, {.isRequestLost = true});
    ASSERT_TRUE(WaitUntil([&] { return ReceivedBy(endpoint).count == 1; }));
    WaitUntil([] { return false; }, 150);
    EXPECT_LE(ReceivedBy(endpoint).count, 3); // a second apart
    EXPECT_FALSE(IsShown("PF_CommonMsg"));

    playsTheGame = false; // this label shows before the texts have come
    Label& label = World::Scene().NewChild("label")->Add<Label>();
    label.object().Add<LabelTranslationCtr>().SetTranslation("START_TOUCH");
    SetFault(endpoint, {.garbage = true});
    ASSERT_TRUE(WaitUntilShown("PF_CommonMsg"));
    EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), Message::GetMessage("CONECT_ERROR"));
    SetFault(endpoint, {});
    TapWhenThere("PF_CommonMsg/Panel/CloseButton");
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    EXPECT_EQ(TextOf("TouchToPlay/Label"), "Touch to start"); // both were made before their text came
    EXPECT_EQ(label.Text(), "Touch to start");
    EXPECT_EQ(ReceivedBy("QZ_LocalDB.sqlite").count, 0);
}

TEST_F(StartTest, AnUnfitReferenceDatabaseStaysUntilAWholeOneHasCome) {
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    const auto file = device.path / "QZ_LocalDB.sqlite";
    const std::string good = *ReadFile(file);
    Database(file, Database::Use::Write).Run("UPDATE bl_sqlite_ver SET sqlite_ver = 7");
    const std::string outdated = *ReadFile(file), cut = good.substr(0, 19999), noDatabase(30000, 'x');

    for (const std::string& unfit : {outdated, cut, noDatabase}) {
        WriteFile(file, unfit);
        server->host->StartOver();
        SetFault("QZ_LocalDB.sqlite", {.status = 503});
        BeginAgain();
        ASSERT_TRUE(WaitUntil([&] { return ReceivedBy("QZ_LocalDB.sqlite").count == 2; }));
        EXPECT_TRUE(ReadFile(file) == unfit);
        SetFault("QZ_LocalDB.sqlite", {});
        ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
        EXPECT_EQ(ReceivedBy("api/Start/UpdateInitDataEX").count, 0); // the new file is used
    }
}

TEST_F(StartTest, ADamagedReferenceDatabaseIsReplacedByTheDocument) {
    playsTheGame = false; // the report for testers looks like a key
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    const auto file = device.path / "QZ_LocalDB.sqlite";
    Database(file, Database::Use::Write).Run("UPDATE r_data SET ref_data = 'damaged'");
    BeginAgain();
    TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // tells the players that something was wrong
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    EXPECT_EQ(ReceivedBy("api/Start/UpdateInitDataEX").count, 1);
    EXPECT_FALSE(Data().r_account_level_list.empty());
    BeginAgain();
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    EXPECT_EQ(ReceivedBy("api/Start/UpdateInitDataEX").count, 1) << "a new file serves";
}

TEST_F(StartTest, WithoutRoomForTheReferenceDatabaseTheDocumentServes) {
    playsTheGame = false; // the report for testers looks like a key
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    const auto file = device.path / "QZ_LocalDB.sqlite";
    Database(file, Database::Use::Write).Run("UPDATE bl_sqlite_ver SET sqlite_ver = 7");
    std::filesystem::create_directory(file.string() + ".new"); // so that the file can't be written
    server->host->StartOver();
    BeginAgain();
    TapWhenThere("PF_CommonMsg/Panel/CloseButton");
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    EXPECT_EQ(ReceivedBy("QZ_LocalDB.sqlite").count, 1);
    EXPECT_EQ(ReceivedBy("api/Start/UpdateInitDataEX").count, 1);
}

// ---- signing in

TEST_F(StartTest, WhoeverIsNotLetInMayChooseAgain) {
    const Server::Json noInfo = {{"p_info", Server::Json::array()}};
    const Server::Json idleBuilder = {{"p_builder", {{{"builder_id", 541001}, {"enhance_lv", 1}}}}};
    const auto at = [](int chapter, int stage) {
        const Server::Json row = {{"continent_id", 310101},
                                  {"chapter", chapter},
                                  {"cur_stage", stage},
                                  {"boss_kill", 1},
                                  {"player_uid", 1}};
        return Server::Json{{"p_stage", Server::Json::array({row})}};
    };
    const std::pair<const char*, Server::Fault> faults[] = {{"refused", {.refusal = -1}},
                                                            {"unknown chapter", {.lists = at(77, 1)}},
                                                            {"unknown stage", {.lists = at(1, 11)}},
                                                            {"unknown result", {.refusal = 4}},
                                                            {"missing table", {.missingTable = "p_buff"}},
                                                            {"empty record", {.lists = noInfo}},
                                                            {"builder without a job", {.lists = idleBuilder}},
                                                            {"unreadable", {.garbage = true}}};
    const auto signIn = [this] {
        TapWhenThere("ServerSelect/Table/1");
        TapWhenThere("LoginAndroid/btnGuest");
        TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // the caution
    };
    Preferences::SetText("account_id", "somebody"); // has played before
    AcceptTerms();
    for (const auto& [name, fault] : faults) {
        SetFault("api/Start/CheckPlayerLoginEX", fault);
        signIn();
        TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // the reason for the refusal
        EXPECT_TRUE(Data().item_list.empty()) << name;
    }
    SetFault("api/Start/CheckPlayerLoginEX", {.lists = at(1, 10)});
    signIn();
    EXPECT_TRUE(IsInMainScene());
}

TEST_F(StartTest, DuringMaintenanceOnlyThoseWithAPassGetIn) {
    SetFault("api/Start/CheckPlayerLoginEX", {.refusal = -2});
    AcceptTerms();
    SignInAsGuest();
    EXPECT_TRUE(WaitUntilShown("PopUp_GameCheck"));
    Frames(30);
    EXPECT_EQ(World::Find("AdsManager/Loading")->Get<Panel>()->GetColor().a, 0);

    for (const auto& [result, pass] : {std::pair{3, 1}, {0, 0}}) {
        SetFault("api/Start/CheckPlayerLoginEX", {.lists = {{"rt_type", Server::Json::array({result})}}});
        BeginAgain();
        SignInAgain();
        ASSERT_TRUE(IsInMainScene()) << result;
        EXPECT_EQ(Data().isPass, pass);
    }
}

TEST_F(StartTest, WhatAPlayerCanDoWithoutDoesNotHoldUpTheLogin) {
    Server::Json empty;
    for (const char* table : {"b_guild_raid", "p_equip_memorystone", "p_gift", "p_reset", "p_special_gift",
                              "p_expedition", "p_buff", "p_attendance"})
        empty[table] = Server::Json::array();
    SetFault("api/Start/CheckPlayerLoginEX", {.lists = empty});
    SetFault("api/Guild/GuildDataGetEX", {.isRequestLost = true});
    AcceptTerms();
    SignInAsGuest();
    ASSERT_TRUE(IsInMainScene());
    EXPECT_EQ(ReceivedBy("api/Guild/GuildDataGetEX").count, 4);
    Data().p_account->nickname = "Mira"; // the battle begins
    Frames(120);
    EXPECT_EQ(LoggedErrors(), errors);
}

TEST_F(StartTest, TheLoginWaitsForAServerThatIsGone) {
    AcceptTerms();
    TapWhenThere("ServerSelect/Table/1");
    for (const char* endpoint : {"api/Common/verifyNetworkStateEX", "api/Start/CheckPlayerLoginEX"})
        SetFault(endpoint, {.status = 503});
    TapWhenThere("LoginAndroid/btnGuest");
    TapWhenThere("PF_CommonYesNo/Panel/YesButton");
    EXPECT_TRUE(WaitUntilShown("PF_CommonMsg"));
    EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), Message::GetMessage("CONECT_ERROR"));
    SetFault("api/Common/verifyNetworkStateEX", {});
    EXPECT_FALSE(WaitUntil([] { return Scenes::Current() == "MainScene"; }, 300));
    SetFault("api/Start/CheckPlayerLoginEX", {});
    EXPECT_TRUE(IsInMainScene());
}

TEST_F(StartTest, AGoogleAccountStaysTheSameAndACancelledSignInMayBeRepeated) {
    AcceptTerms();
    TapWhenThere("ServerSelect/Table/1");
    WriteFile(device.path / "phone.json", R"({"signIn": "cancelled"})");
    TapWhenThere("LoginAndroid/btnGoogle");
    Frames(60);
    TapWhenThere("LoginAndroid/btnGuest");
    TapWhenThere("PF_CommonYesNo/Panel/NoButton");
    EXPECT_FALSE(Preferences::Has("account_id"));
    WriteFile(device.path / "phone.json", "{}");
    TapWhenThere("LoginAndroid/btnGoogle");
    ASSERT_TRUE(IsInMainScene());
    const std::string account = Preferences::GetText("account_id");
    EXPECT_NE(account, Device::ShortId());

    BeginAgain(); // signs in by itself
    TapWhenThere("BoxCollider");
    ASSERT_TRUE(IsInMainScene());
    EXPECT_EQ(ReceivedBy("api/Start/CheckPlayerLoginEX").form["account_id"], account);
}

TEST_F(StartTest, AReturnToTheStartTellsWhy) {
    const std::pair<int, const char*> notices[] = {
        {-1, "MULTYDEVICE_GO_START"}, {5, "BANUSER_GO_START"}, {0, "MIANTENANCE_GO_START"}, {2, nullptr}};
    ASSERT_TRUE(WaitUntilShown("TouchToPlay"));
    for (const auto& [state, key] : notices) {
        Data().serviceState = state;
        Scenes::Load("StartScene");
        Frames(2);
        EXPECT_EQ(IsShown("PF_CommonMsg"), key != nullptr) << state;
        if (key) {
            EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), Message::GetMessage(key));
            TapWhenThere("PF_CommonMsg/Panel/CloseButton");
        }
        EXPECT_EQ(Data().serviceState, 1);
    }
    EXPECT_TRUE(WaitUntilShown("TouchToPlay"));
}

TEST_F(StartTest, AfterAReturnTheMissionCountersGoOnForTheSamePlayerOnly) {
    AcceptTerms();
    SignInAsGuest();
    ASSERT_TRUE(IsInMainScene());
    server->host->Change(Data().p_account->player_uid,
                         [](Server::Account& account) { account.SingleRow("p_info")["play_time"] = 60; });
    for (const auto& [before, count] : {std::pair{Device::ShortId(), "7"}, {"somebody else", "0"}}) {
        Scenes::Load("StartScene");
        Frames(2);
        Preferences::SetText("old_account_id", before);
        Preferences::SetText("total_dia_get_count", "7");
        SignInAgain();
        ASSERT_TRUE(IsInMainScene());
        EXPECT_EQ(Preferences::GetText("total_dia_get_count"), count);
    }
    EXPECT_EQ(LoggedErrors(), errors);
}

TEST_F(StartTest, OnlyTheOpenServersOfTheEditionAreOffered) {
    const Server::Json servers = {
        {"bl_server_state",
         {{{"server1_active", 1}, {"server2_active", 0}, {"server3_active", 2}, {"server4_active", 1}}}}};
    SetFault("api/Start/GetClientVersionEX", {.lists = servers});
    BeginAgain();
    AcceptTerms();
    ASSERT_TRUE(WaitUntilShown("ServerSelect"));
    const Object& table = *World::Find("ServerSelect/Table");
    ASSERT_EQ(table.ChildCount(), 2);
    EXPECT_EQ(table.Child(0)->name, "1");
    EXPECT_EQ(table.Child(1)->name, "4");
    EXPECT_EQ(World::Find("ServerSelect")->Get<Widget>()->Height(), 400);
}

TEST_F(StartTest, NoAdvertGoesOnOverTheStartScene) {
    AcceptTerms();
    SignInAsGuest();
    ASSERT_TRUE(IsInMainScene());
    const auto watch = [this] {
        AdsManager::Ins().Ads_Play(State::ADS_TYPE::SHOP_DIA, {});
        Frames(2);
    };
    watch();
    ASSERT_TRUE(RewardedAd::IsOnScreen());
    Scenes::Load("StartScene");
    Frames(2);
    EXPECT_FALSE(RewardedAd::IsOnScreen());

    SignInAgain();
    ASSERT_TRUE(IsInMainScene());
    watch();
    Frames(4 * 60);
    watch(); // has to load another one
    ASSERT_FALSE(RewardedAd::IsOnScreen());
    Scenes::Load("StartScene");
    Frames(60);
    EXPECT_FALSE(RewardedAd::IsOnScreen());
    SignInAgain(); // nothing blocks the taps
    EXPECT_TRUE(IsInMainScene());
}

// ---- terms

TEST_F(StartTest, TheBoxesOfTheTermsFollowEachOther) {
    TapWhenThere("BoxCollider");
    const std::string boxes[] = {"All_Agree",
                                 "Terms/PrivacyAndService",
                                 "Terms/PrivacyAndService/TermOfService",
                                 "Terms/PrivacyAndService/Privacy",
                                 "Terms/Notification",
                                 "Terms/Nighttime"};
    const auto ticked = [&] {
        std::string marks;
        for (const auto& box : boxes) marks += IsShown("PF_TermPopup/BG/" + box + "/Box/Check") ? 'x' : '-';
        return marks;
    };
    const std::pair<int, const char*> taps[] = {{2, "--x---"}, {3, "-xxx--"}, {4, "-xxxx-"}, {5, "xxxxxx"},
                                                {2, "---xxx"}, {1, "xxxxxx"}, {1, "----xx"}, {0, "xxxxxx"},
                                                {4, "-xxx-x"}, {0, "xxxxxx"}, {0, "------"}};
    for (const auto& [box, marks] : taps) {
        TapWhenThere("PF_TermPopup/BG/" + boxes[box] + "/Box");
        EXPECT_EQ(ticked(), marks) << boxes[box];
    }
    TapWhenThere("PF_TermPopup/BG/OKBtn"); // does nothing without consent to the terms
    EXPECT_TRUE(IsShown("PF_TermPopup"));

    TapWhenThere("PF_TermPopup/BG/All_Agree/Box");
    TapWhenThere("PF_TermPopup/BG/CloseBtn");
    TapWhenThere("BoxCollider");
    EXPECT_EQ(ticked(), "------");
}

TEST_F(StartTest, TheTermsAndThePrivacyPolicyCanBeRead) {
    TapWhenThere("BoxCollider");
    for (const auto& [row, title] :
         {std::pair{"TermOfService", "SUPPORT_TERMS"}, {"Privacy", "SUPPORT_PRIVACY"}}) {
        TapWhenThere("PrivacyAndService/" + std::string(row) + "/View");
        EXPECT_EQ(TextOf("PF_Long_Text_Popup/BG/Title"), Message::GetMessage(title));
        EXPECT_EQ(IsShown("Scroll/Privacy"), row == std::string("Privacy"));
        EXPECT_NE(IsShown("Scroll/Term"), IsShown("Scroll/Privacy"));
        Input::Back(); // does nothing in this scene
        Frames(1);
        TapWhenThere("PF_Long_Text_Popup/BG/CloseBtn");
    }
}

TEST_F(StartTest, WithoutThePermissionTheGameWaitsForIt) {
    WriteFile(device.path / "phone.json", R"({"permission": "asking"})");
    AcceptTerms();
    EXPECT_TRUE(WaitUntilShown("Permission"));
    Frames(120);
    EXPECT_TRUE(IsShown("Permission"));
    WriteFile(device.path / "phone.json", R"({"permission": "allow"})");
    EXPECT_TRUE(WaitUntilShown("ServerSelect"));
    EXPECT_EQ(Preferences::GetInt("PrivacyTerm"), 1);
}
