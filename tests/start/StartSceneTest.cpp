#include "StartFixture.h"

using testing::HasSubstr;

TEST_F(StartTest, ANewPlayerComesToTheMainSceneAndTheNextStartNeedsTwoTaps) {
    AcceptTerms();
    SignInAsGuest();
    ASSERT_TRUE(IsInMainScene());
    EXPECT_FALSE(DataManager::Ins().item_list.empty());
    EXPECT_EQ(Preferences::GetText("loginType"), "guest");
    EXPECT_EQ(Preferences::GetInt("OptionNightPush", 7), 0);

    TapWhenThere("ChangeCharPopup/CharRight");
    TapWhenThere("ChangeCharPopup/BtnSelect");
    TapWhenThere("ChangeNickPopup/Input");
    Input::Type("Mira");
    Input::Key(TextInput::Key::Return);
    TapWhenThere("ChangeNickPopup/BtnNext");
    TapWhenThere("ChangeNickConfirmPopup/BtnCreatComplete");
    Tap("ChangeNickConfirmPopup/BtnCreatComplete"); // an impatient finger
    EXPECT_TRUE(Becomes([] { return DataManager::Ins().p_account->nickname == "Mira"; }));
    EXPECT_EQ(DataManager::Ins().p_account->gender, 1);
    EXPECT_EQ(ReceivedBy("api/User/SetNicknameGenderEX").count, 1);

    BeginAgain();
    TapWhenThere("BoxCollider");
    TapWhenThere("PF_CommonMsg/Panel/CloseButton");
    ASSERT_TRUE(IsInMainScene());
    EXPECT_EQ(DataManager::Ins().p_account->nickname, "Mira");
    EXPECT_FALSE(Shown("ChangeCharPopup"));
}

TEST_F(StartTest, AClosedOrNewerServerSaysSoAndLetsNobodyIn) {
    struct Case {
        Server::Json lists;
        const char* notice;
        const char* other;
    };
    const Server::Json closed = {{"isPass", {{{"rt", 2}}}}};
    const Server::Json newer = {
        {"bl_client_version",
         {{{"major_no", 1}, {"minor_no", 2}, {"sqlite_ver", 1}, {"emergency_refdata_load", 0}}}}};
    Server::Json both = newer;
    both.update(closed);
    for (const auto& [lists, notice, other] :
         {Case{closed, "PopUp_GameCheck", "PopUp_Update"}, Case{newer, "PopUp_Update", "PopUp_GameCheck"},
          Case{both, "PopUp_GameCheck", "PopUp_Update"}}) {
        Fail("api/Start/GetClientVersionEX", {.lists = lists});
        BeginAgain();
        EXPECT_TRUE(Appears(notice)) << lists;
        Frames(120);
        EXPECT_FALSE(Shown(other)) << lists;
        EXPECT_FALSE(Shown("TouchToPlay")) << lists;
    }
}

TEST_F(StartTest, TheStartGoesOnWhereverTheServerWasGone) {
    const Server::Fault gone{.broken = true}, garbage{.garbage = true};
    const Server::Fault unlisted{.missingTable = "bl_server_state"};
    const std::pair<const char*, Server::Fault> faults[] = {
        {"api/Common/verifyNetworkStateEX", gone},
        {"api/Start/GetClientVersionEX", gone},
        {"api/Start/GetClientVersionEX", garbage},
        {"api/Start/GetClientVersionEX", unlisted},
        {"QZ_LocalDB.sqlite", gone},
    };
    for (const auto& [endpoint, fault] : faults) {
        std::filesystem::remove(device.path / "QZ_LocalDB.sqlite");
        Fail(endpoint, fault);
        BeginAgain();
        EXPECT_FALSE(Becomes([&] { return Shown("TouchToPlay"); }, 300)) << endpoint;
        Fail(endpoint, {});
        if (Shown("PF_CommonMsg")) TapWhenThere("PF_CommonMsg/Panel/CloseButton");
        EXPECT_TRUE(Appears("TouchToPlay")) << endpoint;
    }
}

TEST_F(StartTest, ADamagedReferenceDatabaseIsReplacedByTheDocument) {
    ASSERT_TRUE(Appears("TouchToPlay"));
    const auto file = device.path / "QZ_LocalDB.sqlite";
    Database(file, Database::Use::Write).Run("UPDATE r_data SET ref_data = 'damaged'");
    const int before = ReceivedBy("api/Start/UpdateInitDataEX").count;
    BeginAgain();
    TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // tells the players that something was wrong
    ASSERT_TRUE(Appears("TouchToPlay"));
    EXPECT_EQ(ReceivedBy("api/Start/UpdateInitDataEX").count, before + 1);
    EXPECT_FALSE(DataManager::Ins().r_account_level_list.empty());
}

TEST_F(StartTest, WhoeverIsNotLetInMayChooseAgain) {
    const Server::Json noInfo = {{"p_info", Server::Json::array()}};
    const std::pair<const char*, Server::Fault> faults[] = {{"refused", {.refusal = -1}},
                                                            {"unknown result", {.refusal = 4}},
                                                            {"missing table", {.missingTable = "p_buff"}},
                                                            {"empty record", {.lists = noInfo}},
                                                            {"unreadable", {.garbage = true}}};
    const auto signIn = [this] {
        TapWhenThere("ServerSelect/Table/1");
        TapWhenThere("LoginAndroid/btnGuest");
        TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // the caution
    };
    Preferences::SetText("account_id", "somebody"); // has played before
    AcceptTerms();
    for (const auto& [name, fault] : faults) {
        Fail("api/Start/CheckPlayerLoginEX", fault);
        signIn();
        TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // why not
        EXPECT_TRUE(DataManager::Ins().item_list.empty()) << name;
    }
    Fail("api/Start/CheckPlayerLoginEX", {});
    signIn();
    EXPECT_TRUE(IsInMainScene());
}

TEST_F(StartTest, TheLoginWaitsForAServerThatIsGone) {
    AcceptTerms();
    TapWhenThere("ServerSelect/Table/1");
    for (const char* endpoint : {"api/Common/verifyNetworkStateEX", "api/Start/CheckPlayerLoginEX"})
        Fail(endpoint, {.status = 503});
    TapWhenThere("LoginAndroid/btnGuest");
    TapWhenThere("PF_CommonYesNo/Panel/YesButton");
    EXPECT_TRUE(Appears("PF_CommonMsg"));
    EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), Message::GetMessage("CONECT_ERROR"));
    Fail("api/Common/verifyNetworkStateEX", {});
    EXPECT_FALSE(Becomes([] { return Scenes::Current() == "MainScene"; }, 300));
    Fail("api/Start/CheckPlayerLoginEX", {});
    EXPECT_TRUE(IsInMainScene());
}

TEST_F(StartTest, AGoogleAccountStaysTheSameAndACancelledSignInMayBeRepeated) {
    AcceptTerms();
    TapWhenThere("ServerSelect/Table/1");
    WriteFile(device.path / "phone.json", R"({"signIn": "cancelled"})");
    TapWhenThere("LoginAndroid/btnGoogle");
    Frames(60);
    WriteFile(device.path / "phone.json", "{}");
    TapWhenThere("LoginAndroid/btnGoogle");
    ASSERT_TRUE(IsInMainScene());
    const std::string account = Preferences::GetText("account_id");
    EXPECT_NE(account, Device::Account());

    BeginAgain(); // signs in by itself
    TapWhenThere("BoxCollider");
    ASSERT_TRUE(IsInMainScene());
    EXPECT_EQ(ReceivedBy("api/Start/CheckPlayerLoginEX").form["account_id"], account);
}

TEST_F(StartTest, AReturnToTheStartTellsWhy) {
    const std::pair<int, const char*> notices[] = {
        {-1, "MULTYDEVICE_GO_START"}, {5, "BANUSER_GO_START"}, {0, "MIANTENANCE_GO_START"}, {2, nullptr}};
    ASSERT_TRUE(Appears("TouchToPlay"));
    for (const auto& [state, key] : notices) {
        hooks.serviceState = state;
        Scenes::Load("StartScene");
        Frames(2);
        EXPECT_EQ(Shown("PF_CommonMsg"), key != nullptr) << state;
        if (key) {
            EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), Message::GetMessage(key));
            TapWhenThere("PF_CommonMsg/Panel/CloseButton");
        }
        EXPECT_EQ(hooks.serviceState, 1);
    }
    EXPECT_TRUE(Appears("TouchToPlay"));
}

TEST_F(StartTest, OnlyTheOpenServersOfTheEditionAreOffered) {
    const Server::Json servers = {
        {"bl_server_state",
         {{{"server1_active", 1}, {"server2_active", 0}, {"server3_active", 2}, {"server4_active", 1}}}}};
    Fail("api/Start/GetClientVersionEX", {.lists = servers});
    BeginAgain();
    AcceptTerms();
    ASSERT_TRUE(Appears("ServerSelect"));
    const Object& table = *World::Find("ServerSelect/Table");
    ASSERT_EQ(table.ChildCount(), 2);
    EXPECT_EQ(table.Child(0)->name, "1");
    EXPECT_EQ(table.Child(1)->name, "4");
    EXPECT_EQ(World::Find("ServerSelect")->Get<Widget>()->Height(), 400);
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
        for (const auto& box : boxes) marks += Shown("PF_TermPopup/BG/" + box + "/Box/Check") ? 'x' : '-';
        return marks;
    };
    const std::pair<int, const char*> taps[] = {{2, "--x---"}, {3, "-xxx--"}, {4, "-xxxx-"}, {5, "xxxxxx"},
                                                {2, "---xxx"}, {1, "xxxxxx"}, {1, "----xx"}, {0, "xxxxxx"},
                                                {4, "-xxx-x"}, {0, "xxxxxx"}, {0, "------"}};
    for (const auto& [box, marks] : taps) {
        TapWhenThere("PF_TermPopup/BG/" + boxes[box] + "/Box");
        EXPECT_EQ(ticked(), marks) << boxes[box];
    }
    TapWhenThere("PF_TermPopup/BG/OKBtn"); // not without the terms
    EXPECT_TRUE(Shown("PF_TermPopup"));

    TapWhenThere("PF_TermPopup/BG/All_Agree/Box");
    TapWhenThere("PF_TermPopup/BG/CloseBtn");
    TapWhenThere("BoxCollider");
    EXPECT_EQ(ticked(), "------");
}

TEST_F(StartTest, WithoutThePermissionTheGameWaitsForIt) {
    WriteFile(device.path / "phone.json", R"({"permission": "asking"})");
    AcceptTerms();
    EXPECT_TRUE(Appears("Permission"));
    Frames(120);
    EXPECT_TRUE(Shown("Permission"));
    WriteFile(device.path / "phone.json", R"({"permission": "allow"})");
    EXPECT_TRUE(Appears("ServerSelect"));
    EXPECT_EQ(Preferences::GetInt("PrivacyTerm"), 1);
}
