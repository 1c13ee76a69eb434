/*
 * Drives the settings, preferences and help screens by taps, and checks what is then shown, stored
 * in the preferences or requested from the server. The fixture's helpers for coupons, linking and
 * logout need the settings to be open already. Server trouble is staged with SetFault, which holds
 * for a path until it is set again, so a test can go from a failing answer to a working one in one
 * session. The account tests then sign in or restart to see which data has survived.
 */
#include "EventCount.h"
#include "GameTest.h"
#include "shell/ScreenCtr.h"

#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/Script.h"
#include "engine/draw/Fonts.h"
#include "engine/ui/ProgressBar.h"

using testing::HasSubstr;

struct SettingsTest : GameTest {
    static constexpr auto loginState = "ManagementBG/InfoBG/Label",
                          confirm = "ConfirmPopup/Popup/ConfirmButton";
    static constexpr auto coupon = "api/User/UseCouponEX", link = "api/Login/Account_LinkEX",
                          deletion = "api/User/AccountSecessionEX";

    void OpenSettings() {
        Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/Setting");
    }
    void OpenPreferences() {
        OpenSettings();
        Tap("Setting/Popup/Tap/Preference");
    }
    // Opens the popup anew for each code, so it can be called repeatedly while the settings stay
    // open. The result is empty if no message came up.
    std::string Redeem(const std::string& code) {
        Tap("ManagementBG/CouponButton");
        Type("CouponPopup/Popup/Input", code);
        Tap("CouponPopup/Popup/ConfirmButton");
        return TakeMessage();
    }
    std::string Link() {
        Tap("ManagementBG/AccountLinkBtn");
        Tap("LoginPopup/btnGoogle");
        // The sign-in and the requests after it need time to finish before their message can be
        // taken.
        Play(5);
        return TakeMessage();
    }
    // Both pictures must agree: a switch that shows On and Off together, or neither, doesn't count
    // as on.
    bool IsOn(const std::string& path) { return IsShown(path + "/On") && !IsShown(path + "/Off"); }
    void Logout() {
        Tap("ManagementBG/LogoutButton");
        Tap(confirm);
        PlayUntil([] { return Scenes::Current() == "StartScene"; }, 10);
    }
};

TEST_F(SettingsTest, EachChoiceIsStoredAtOnceAndEachGroupCanBeReset) {
    OpenPreferences();
    const EventCount chatRefreshes{CHAT_REFRESH};
    // A tap must store the chosen value, and the reset of the group the usual one: 45 and then 60
    // for the frame rate, 0 and then 1 for a switch.
    const struct {
        const char *button, *reset, *key;
        int chosen, usual;
    } choices[] = {
        {"Graphic/45", "Graphic", "SETTING_FPS", 45, 60},
        {"Voice/KR", "Voice", "SETTING_CHAR_VOICE", 0, 1},
        {"Direct/Damage/Button", "Direct", "SETTING_DIRECT_DAMAGE", 0, 1},
        {"Direct/Drop/Button", "Direct", "SETTING_DIRECT_DROP", 0, 1},
        {"Direct/Anima/Button", "Direct", "SETTING_DIRECT_ANIMA", 0, 1},
        {"Chatting/Normal/Button", "Chatting", "OptionChat", 0, 1},
        {"Chatting/Guild/Button", "Chatting", "OptionGuildChat", 0, 1},
    };
    for (const auto& each : choices) {
        const std::string button = std::string("Under/Preference/") + each.button;
        // Some rows start on and others off, so the test compares with the state before the tap.
        // That works because each row begins at its usual value, to which the reset of the row
        // before has returned its group.
        const bool wasOn = IsOn(button);
        Tap(button);
        // The fallback of -1 is in no row, so a value that was never stored fails the check.
        EXPECT_EQ(Preferences::GetInt(each.key, -1), each.chosen) << each.key;
        EXPECT_NE(IsOn(button), wasOn) << each.key;
        Tap(std::string("Under/Preference/") + each.reset + "/ReturnButton");
        EXPECT_EQ(Preferences::GetInt(each.key, -1), each.usual) << each.key;
        EXPECT_EQ(IsOn(button), wasOn) << each.key;
    }

    EXPECT_EQ(chatRefreshes(), 2); // the two switches, and not their resets

    const Object& slider = At("Sound/BGM/ProgressBar");
    // The bar's origin is its middle, which stands for 0.5. A press at -0.245 of the width
    // therefore gives 0.5 - 0.245 = 0.255, shown as 25.5.
    const Vec2 quarter = slider.WorldTransform() * Vec2{-0.245f * slider.Get<Widget>()->Width(), 0};
    Input::Press(quarter);
    Step();
    Input::Release(quarter);
    Step();
    EXPECT_FLOAT_EQ(Preferences::GetFloat("SETTING_SOUND_BGM"), 0.255f);
    EXPECT_EQ(TextOf("Sound/BGM/Label"), "25.5");
    Tap("Sound/ReturnButton");
    EXPECT_EQ(TextOf("Sound/BGM/Label") + " " + TextOf("Sound/Voice/Label"), "50 100");

    Input::Press(At("Sound/Voice/ProgressBar/Thumb").WorldPosition() + Vec2{24, 0}); // beyond the bar
    Step();
    // The reset left the thumb at 100, the right end. Letting go over the middle of the bar must
    // count as 50, even though the press began outside and no step follows the release.
    Input::Release(At("Sound/Voice/ProgressBar").WorldPosition());
    EXPECT_EQ(TextOf("Sound/Voice/Label"), "50");
}

TEST_F(SettingsTest, ASwitchFlipsWhatItShowsAlsoAfterTheTermsHaveChangedIt) {
    // The flag and the stored preference disagree on purpose. The switch shows the stored 0, so a
    // tap must turn it on and leave the flag true; flipping the flag instead would make it false.
    Data().optionWeeklyPush = true;
    Preferences::SetInt("OptionWeeklyPush", 0);
    OpenSettings();
    EXPECT_FALSE(IsOn("Support/DayPush/Button"));
    Tap("Support/DayPush/Button");
    EXPECT_TRUE(IsOn("Support/DayPush/Button"));
    EXPECT_TRUE(Data().optionWeeklyPush);

    Tap("Support/Night/Button");
    EXPECT_FALSE(Data().optionOfflineReward);
    Tap("Support/ReturnButton");
    EXPECT_TRUE(Data().optionOfflineReward);

    Tap("ManagementBG/TermsButton");
    for (int popup = 0; popup < 3; ++popup) PressBack(); // terms, settings, menu
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(SettingsTest, TheGameReturnsInTheChosenLanguage) {
    OpenPreferences();
    Tap("LangObj/TW");
    SayNo();
    EXPECT_EQ(Preferences::GetText("GameLang"), "en");
    // The order matters: the game starts in English, and each row differs from the one before, so
    // every tap is a real change of language. Ending on TW also gives the reset below something to
    // change.
    const std::tuple<const char*, std::string, const char*> languages[] = {{"KR", "ko", "계정"},
                                                                           {"JP", "ja", "アカウント"},
                                                                           {"CN", "zh-CN", "账号"},
                                                                           {"EN", "en", "Account"},
                                                                           {"TW", "zh-TW", "帳號"}};
    EXPECT_EQ(std::size(languages), Message::Languages().size()) << "each needs its button";
    for (const auto& [button, code, title] : languages) {
        Tap(std::string("LangObj/") + button);
        // Gold earned just before the change must still be there after signing in again, so the
        // return to the start may not lose recent progress.
        Data().AddGold(5'000'000, false);
        const BigInteger gold = Balance(Item::Gold);
        SayYes();
        EXPECT_EQ(Scenes::Current(), "StartScene");
        EXPECT_EQ(Preferences::GetText("GameLang"), code);
        SignIn();
        EXPECT_GE(Balance(Item::Gold), gold);
        OpenSettings();
        EXPECT_EQ(TextOf("Popup/Tap/Account/Label"), title);
        // The languages share the code point of this full stop, so only the font tells them apart.
        // Traditional Chinese puts it in the middle of its cell, the others at the lower left,
        // where its box starts at a small x.
        const bool isFullStopInTheMiddle = Fonts::Get(U'。', 100, true).box.x > 20;
        EXPECT_EQ(isFullStopInTheMiddle, code == "zh-TW") << code << " has another's letters";
        Tap("Setting/Popup/Tap/Preference");
        EXPECT_TRUE(IsOn(std::string("LangObj/") + button));
    }

    Tap("Language/ReturnButton");
    SayYes();
    EXPECT_EQ(Scenes::Current(), "StartScene");
    EXPECT_EQ(Preferences::GetText("GameLang"), "en"); // the desktop's language
}

TEST_F(SettingsTest, AConfirmedLogoutOutlastsTheSettings) {
    OpenSettings();
    // The logout saves first, and this fault keeps that save waiting. The settings are closed
    // meanwhile, and the logout must still finish as soon as the answer comes.
    SetFault("api/User/UpdateUserDataEX", late);
    Tap("ManagementBG/LogoutButton");
    Tap(confirm);
    EXPECT_TRUE(IsShown("SceneManager/ClickPrevention"));
    At("UI/Setting").Get<ScreenCtr>()->Close();
    EXPECT_EQ(Scenes::Current(), "MainScene");
    SetFault("api/User/UpdateUserDataEX", works);
    EXPECT_EQ(Scenes::Current(), "StartScene");
    // The fallback "none" tells a missing key from an empty one: a logout stores an empty id.
    EXPECT_EQ(Preferences::GetText("account_id", "none"), "");
}

TEST_F(SettingsTest, ALogoutWaitsOutAnOutageButNoRequestThatAlwaysFails) {
    OpenSettings();
    SetFault("api/User/UpdateUserDataEX", lost);
    Tap("ManagementBG/LogoutButton");
    At(confirm).Get<TouchArea>()->Click();
    // The save fails throughout. Time passes for 15, then 60 with the network check failing too,
    // then 19 with it working, and the game is still in the main scene. Within 5 more it must
    // leave without the save, so the long outage alone hasn't used up its patience.
    Play(15);
    SetFault("api/Common/verifyNetworkStateEX", lost);
    Play(60);
    SetFault("api/Common/verifyNetworkStateEX", works);
    Play(19);
    EXPECT_EQ(Scenes::Current(), "MainScene");
    PlayUntil([] { return Scenes::Current() == "StartScene"; }, 5);
}

TEST_F(SettingsTest, AConfirmedLogoutOutlastsAScreenThatTheServerEnds) {
    OpenSettings();
    Tap("ManagementBG/LogoutButton");
    // Set after the question has come up and before it is confirmed, so the changed answer meets
    // the logout on its way. Reaching the start scene isn't enough: the empty id below shows that
    // the logout itself was carried out.
    SetFault("api/Common/verifyNetworkStateEX", {.lists = {{"server_state", {{{"rt", 5}}}}}});
    Tap(confirm);
    EXPECT_EQ(Scenes::Current(), "StartScene");
    EXPECT_EQ(Preferences::GetText("account_id", "none"), "");
}

TEST_F(SettingsTest, ACouponCountsOnceAndALostOneCanBeTriedAgain) {
    OpenSettings();
    Tap("ManagementBG/CouponButton");
    // Confirming an empty input must send nothing. The popup stays open and has to be closed
    // before Redeem can open it again.
    Tap("CouponPopup/Popup/ConfirmButton");
    Screenshot("Coupon");
    EXPECT_EQ(RequestCount(coupon), 0);
    PressBack();

    SetFault(coupon, lost);
    EXPECT_EQ(Redeem("WELCOMEORVAN"), Message::GetMessage("COMMON_REQUEST_FAILED"));
    // A refusal with this code brings up no message, unlike a lost request. Neither may use up the
    // coupon, as the same code is accepted next and only then reported as used.
    SetFault(coupon, Refused(7));
    EXPECT_EQ(Redeem("WELCOMEORVAN"), "");
    SetFault(coupon, works);
    const size_t mails = Data().p_mail_list.size();
    EXPECT_EQ(Redeem("WELCOMEORVAN"), Message::GetMessage("COMMON_SEND_REWARD"));
    EXPECT_GT(Data().p_mail_list.size(), mails); // the mailbox has been loaded again
    EXPECT_EQ(Redeem("WELCOMEORVAN"), Message::GetMessage("COUPON_ALERT_02"));
    EXPECT_EQ(Redeem("SPRINGFAIR"), Message::GetMessage("COUPON_ALERT_03"));
    EXPECT_FALSE(IsShown("CouponPopup"));
}

TEST_F(SettingsTest, ALinkThatFailsLeavesAGuestWhoCanTryAgain) {
    OpenSettings();
    Tap("ManagementBG/AccountLinkBtn");
    Screenshot("Link");
    PressBack();
    SetPhoneAnswers(R"({"signIn": "cancelled"})");
    EXPECT_EQ(Link(), "");
    // From here on the phone's sign-in goes through, so the server's answer decides how the link
    // ends.
    SetPhoneAnswers("{}");
    SetFault(link, lost);
    EXPECT_EQ(Link(), Message::GetMessage("ACCOUNT_LINK_FAIL_TITLE"));
    SetFault(link, Refused(-2));
    EXPECT_EQ(Link(), Message::GetMessage("ACCOUNT_LINK_FAIL_2"));
    // The request arrives but its reply doesn't, so the game asks GetAnswerEX what became of it.
    // With that failing as well, the outcome stays unknown and the player must still be shown as a
    // guest.
    SetFault(link, replyLost);
    SetFault("api/Common/GetAnswerEX", {.status = 503});
    EXPECT_EQ(Link(), Message::GetMessage("ACCOUNT_LINK_FAIL_TITLE")) << "nobody knows that it is linked";
    EXPECT_EQ(TextOf(loginState), "Signed in: GUEST account");

    SetFault("api/Common/GetAnswerEX", works);
    SetFault(link, works);
    EXPECT_EQ(Link(), Message::GetMessage("ACCOUNT_LINK_SUCCESS"));
    EXPECT_EQ(TextOf(loginState), "Signed in: player@example.com");
    EXPECT_FALSE(IsShown("ManagementBG/AccountLinkBtn"));
    EXPECT_EQ(SpriteOf("ManagementBG/InfoBG/Icon"), "account_google");
    Screenshot("Linked");

    // After the next login, the missions of the same player go on counting.
    Play(3);
    Sync();
    Preferences::SetText("total_dia_get_count", "77");
    Restart();
    EXPECT_EQ(Preferences::GetText("total_dia_get_count"), "77");
}

TEST_F(SettingsTest, AGuestWhoseLinkIsInterruptedComesBackToTheSameAccount) {
    const int player = Data().p_account->player_uid;
    // Stops the link halfway: the game clicks, gets no reply and has just begun to ask for the
    // answer. The count is cumulative, hence the comparison with its value before the click. The
    // faults are lifted without playing on, so the caller can restart the game before the link is
    // settled.
    const auto interrupt = [this](const Server::Fault& fault) {
        OpenSettings();
        Tap("ManagementBG/AccountLinkBtn");
        SetFault(link, fault);
        SetFault("api/Common/GetAnswerEX", lost);
        const int asked = RequestCount("api/Common/GetAnswerEX");
        At("LoginPopup/btnGoogle").Get<TouchArea>()->Click();
        PlayUntil([&] { return RequestCount("api/Common/GetAnswerEX") > asked; }, 10);
        SetFault(link, works);
        SetFault("api/Common/GetAnswerEX", works);
    };
    // The request never reached the server, so the account is still a guest's after the restart.
    interrupt(lost);
    Restart();
    EXPECT_EQ(Data().p_account->player_uid, player);
    EXPECT_EQ(Preferences::GetText("loginType"), "guest");

    // Here the server has linked the account and only the device doesn't know. The next login has
    // to find that out before it can choose an account.
    interrupt(replyLost);
    Preferences::SetText("total_dia_get_count", "77");
    SetFault("api/Common/GetAnswerEX", {.status = 503});
    Relaunch();
    PlayUntil([&] { return CanTap("BoxCollider"); });
    Tap("BoxCollider");
    TakeMessage();
    PlayUntil([&] { return IsShown("ServerSelect"); }, 20); // no new account while nobody knows
    ExpectErrors(1);
    SetFault("api/Common/GetAnswerEX", works);
    SignIn();
    EXPECT_EQ(Data().p_account->player_uid, player);
    EXPECT_EQ(Preferences::GetText("total_dia_get_count"), "77");
    OpenSettings();
    EXPECT_EQ(TextOf(loginState), "Signed in: player@example.com");
}

TEST_F(SettingsTest, ALinkedAccountOutlastsALogoutAndNothingOutlastsItsDeletion) {
    const int player = Data().p_account->player_uid;
    OpenSettings();
    Link();
    // Turns the time reward off, so that the check after the logout can see it return to its
    // default of true.
    Tap("Support/Day/Button");
    Data().AddGold(5'000'000, false);
    Data().SetGuildMissionMonsterKill(40);
    Logout();
    EXPECT_EQ(Data().GuildMissionMonsterKill(), 0);
    EXPECT_TRUE(Data().optionTimeReward);
    EXPECT_EQ(Preferences::GetText("account_id", "none"), "");
    EXPECT_EQ(Preferences::GetInt("PrivacyTerm"), 1);

    Preferences::SetText("GameLang", "en");
    SignIn("btnGoogle");
    EXPECT_EQ(Data().p_account->player_uid, player);
    EXPECT_GE(Balance(Item::Gold), 5'000'000);

    OpenSettings();
    // The "OK" comes up at this point.
    const Vec2 ask = Script::ScrollToTouchPoint(At("ManagementBG/SecessButton")).value() - Vec2{120, 0};
    // The first touch brings up the question with its button under the same spot, where the second
    // touch then lands.
    for (int i = 0; i < 2; ++i) Touch(ask, 0.1), Play(0.3);
    EXPECT_EQ(RequestCount(deletion), 0) << "a double click doesn't answer the question";
    Screenshot("Deletion");
    // While the request is held, its outcome is open and input stays blocked. Changing the fault
    // to lost settles it as failed, and the player remains in the main scene and can try again.
    SetFault(deletion, {.isHeld = true, .isRequestLost = true});
    Tap(confirm);
    EXPECT_TRUE(IsShown("SceneManager/ClickPrevention"))
        << "nothing more is done with an account that may be gone";
    SetFault(deletion, lost);
    EXPECT_EQ(Scenes::Current(), "MainScene");
    SetFault(deletion, works);
    Data().AddGold(BigInteger(1'000'000'000'000'000), false);
    Data().AddGold(900'000, false); // too little beside that to become part of the balance yet
    Tap(confirm);
    EXPECT_EQ(Scenes::Current(), "StartScene");
    // A logout keeps the accepted terms, as checked above, but a deletion removes them.
    EXPECT_FALSE(Preferences::Has("PrivacyTerm"));

    SignIn("btnGoogle");
    EXPECT_NE(Data().p_account->player_uid, player);
    // Adding gold would also bring in any amount left waiting from the deleted account. The
    // 900,000 from before would lift the balance over 100,000, while 1,000 on a new account stays
    // below.
    Data().AddGold(1000, false);
    EXPECT_LT(Balance(Item::Gold), 100'000);
}

TEST_F(SettingsTest, EveryHelpTopicHasItsOwnTextAndTheBackKeyLeadsBackStepByStep) {
    constexpr auto topics = "Help/Popup/ScrollView/Table", page = "Help/Detail/Popup/ScrollView/Label";
    Tap("TopRightInfo/ButtonMenu");
    Tap("Menu/Popup/Help");
    Screenshot("Help");
    const char* subjects[] = {"Signing in", "Hideout",      "golems",  "summons",     "Costumes",  "Jewels",
                              "Duels",      "Three bosses", "profile", "Exploration", "Artifacts", "raid"};
    // Stops the test on a mismatch, since the loop below uses the row number as an index into the
    // subjects.
    ASSERT_EQ(RowCount(topics), std::ssize(subjects));
    // The numbers on the labels don't simply follow the rows: index 11 is the twelfth row, yet it
    // shows 13.
    EXPECT_EQ(TextIn(Row(topics, 11), "LabelNum"), "13");
    for (int i = 0; i < RowCount(topics); ++i) {
        Tap(*Row(topics, i).Find("BtnShortcut"));
        if (i == 0) Screenshot("HelpPage");
        EXPECT_THAT(TextOf(page), HasSubstr(subjects[i]));
        EXPECT_FALSE(IsShown(topics));
        // Leads back to the list only, which the next round needs in order to tap its row. The
        // press after the loop closes the help itself.
        PressBack();
    }
    PressBack();
    EXPECT_FALSE(IsShown("UI/Help"));
}
