#include "GameTest.h"

#include "boot/profile/ProfileStatsCtr.h"
#include "core/Lookup.h"
#include "core/state/Message.h"
#include "core/state/OptionSums.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"

struct ProfileTest : GameTest {
    static constexpr auto icons = "ChangeProfileIconPopup/Popup/ScrollView/Grid",
                          introButton = "IntroPopup/NickBG/ConfirmButton";

    void OpenProfile() { Tap("TopInfo/OrvanIconSprite"); }
};

TEST_F(ProfileTest, IntroductionIconAndSwitchesOutlastARestartAndHideWhatIsPrivateFromOthers) {
    ChangeAccount([](Server::Account& account) {
        for (const int costume : {100012, 110012})
            account["p_costume"].push_back(
                {{"player_uid", account.uid}, {"costume_id", costume}, {"costume_level", 1}, {"wear", 0}});
    });
    Restart();
    OpenProfile();
    EXPECT_EQ(TextOf("UI/Profile/Account/Guild/Label"), "No guild");
    EXPECT_EQ(TextOf("UI/Profile/ScrollView/Option/Info/MaxStage/Label"), "Fennmoor 1-1");

    Tap("UI/Profile/Account/Intro/Icon");
    Type("IntroPopup/NickBG/Input", "Well met traveller");
    Tap(introButton);
    Tap("UI/Profile/Account/SpriteProfile/ChangeBtn");
    Screenshot("ProfileIcons");
    EXPECT_EQ(TextIn(Row(icons, 0), "ButtonText"), "In use");
    EXPECT_EQ(TextIn(Row(icons, 2), "ButtonText"), "Not owned");
    EXPECT_FALSE(Row(icons, 2).Find("Button")->Active());
    Tap(*Row(icons, 1).Find("Button"));
    EXPECT_FALSE(IsShown(icons));
    EXPECT_EQ(SpriteOf("TopInfo/OrvanIconSprite/Sprite"), "100012_S");
    for (const std::string section : {"Info", "Battle", "Contents", "Contents"})
        Tap("UI/Profile/ScrollView/Option/" + section + "/OpenOff/Open");

    Restart();
    OpenProfile();
    Screenshot("Profile");
    EXPECT_EQ(TextOf("UI/Profile/Account/Intro/Txt"), "Well met traveller");
    EXPECT_EQ(SpriteOf("UI/Profile/Account/SpriteProfile/Sprite"), "100012_S");
    EXPECT_EQ(TextOf("UI/Profile/ScrollView/Option/Info/OpenOff/On/Label"), "OFF");
    EXPECT_EQ(TextOf("UI/Profile/ScrollView/Option/Battle/OpenOff/On/Label"), "OFF");
    EXPECT_EQ(TextOf("UI/Profile/ScrollView/Option/Contents/OpenOff/On/Label"), "ON");
    EXPECT_NE(TextIn(Row("UI/Profile/ScrollView/Option/Battle/Table", 0), "Label"), "Private");

    // Another player looks at the profile.
    const int player = Data().p_account->player_uid;
    Preferences::DeleteAll();
    Preferences::SetText("GameLang", "en");
    Restart({}, "btnGoogle");
    ASSERT_NE(Data().p_account->player_uid, player);
    DataUpdateManager::Ins().GetTestInfo(player, {&Data(), [](int, auto account, auto info, auto options) {
                                                      Ui().OtherUserPopupOpen(account, info, options);
                                                  }});
    Play(1);
    Screenshot("OtherProfile");
    EXPECT_EQ(TextOf("OtherUserProfile/Account/Intro/Txt"), "Well met traveller");
    EXPECT_EQ(SpriteOf("OtherUserProfile/Account/SpriteProfile/Sprite"), "100012_S");
    EXPECT_FALSE(IsShown("OtherUserProfile/Account/Intro/Icon"));
    EXPECT_EQ(TextOf("OtherUserProfile/ScrollView/Option/Info/PlayTime/Label"), "Private");
    EXPECT_EQ(TextIn(Row("OtherUserProfile/ScrollView/Option/Battle/Table", 3), "Label"), "Private");
    EXPECT_NE(TextIn(Row("OtherUserProfile/ScrollView/Option/Contents/Table", 3), "Label"), "Private");
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ProfileTest, OnlyAnAcceptedIntroductionIsSentAndThePopupWaitsForItsAnswer) {
    constexpr auto setIntro = "api/Profile/SetIntroEX", input = "IntroPopup/NickBG/Input";
    OpenProfile();
    Tap("UI/Profile/Account/Intro/Icon");
    Tap(introButton); // nothing has been typed
    Type(input, "Hello!");
    Screenshot("Intro");
    EXPECT_EQ(TextOf("IntroPopup/NickBG/BadTxt"), Message::GetMessage("CHECK_WORD_BAN"));
    EXPECT_FALSE(CanTap(introButton));
    EXPECT_EQ(RequestCount(setIntro), 0);

    Tap(input);
    Input::Key(TextInput::Key::End);
    Input::Key(TextInput::Key::Backspace);
    SetFault(setIntro, late);
    Tap(introButton);
    Tap(introButton);
    PressBack();
    EXPECT_TRUE(IsShown(input));
    SetFault(setIntro, works);
    EXPECT_EQ(RequestCount(setIntro), 1);
    EXPECT_EQ(TextOf("UI/Profile/Account/Intro/Txt"), "Hello");

    SetFault(setIntro, Refused(0));
    Tap("UI/Profile/Account/Intro/Icon");
    Type(input, " again");
    Tap(introButton);
    EXPECT_FALSE(IsShown(input));
    EXPECT_EQ(TextOf("UI/Profile/Account/Intro/Txt"), "Hello");
}

TEST_F(ProfileTest, ANewNameShowsInTheProfile) {
    OpenProfile();
    Tap("UI/Profile/Account/NickNameChangeButton");
    Type("ChangeNickPopup/Input", "Mirabel7");
    Tap("ChangeNickPopup/BtnChange");
    Tap("ChangeNickConfirmPopup/BtnChangeComplete");
    EXPECT_EQ(TextOf("UI/Profile/Account/NickName/Label"), "Mirabel7");
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ProfileTest, AChangeThatComesLateLeavesWhatThePlayerHasGoneTo) {
    constexpr auto changeName = "api/User/UpdateNicknameEX", changeCharacter = "api/User/UpdateGenderEX";
    const auto leave = [&] { // the question, the choice and the profile
        for (int screens = 3; screens > 0; --screens) PressBack();
    };
    SetBalance(Item::Dia, 900);
    OpenProfile();
    Tap("UI/Profile/Account/NickNameChangeButton");
    Type("ChangeNickPopup/Input", "Mirabel7");
    Tap("ChangeNickPopup/BtnChange");
    SetFault(changeName, late);
    Tap("ChangeNickConfirmPopup/BtnChangeComplete");
    leave();
    SetFault(changeName, works);
    EXPECT_EQ(TextOf("TopInfo/LabelNickname"), "Mirabel7");
    EXPECT_TRUE(IsAllClosed());

    OpenProfile();
    Tap("UI/Profile/Account/GenderChangeBtn");
    Tap(Data().p_account->gender == 1 ? "ChangeCharPopup/CharLeft" : "ChangeCharPopup/CharRight");
    Tap("ChangeCharPopup/BtnChange");
    SetFault(changeCharacter, late);
    Tap("ChangeCharConfirmPopup/BtnComplete");
    leave();
    OpenProfile();
    Tap("UI/Profile/Account/NickNameChangeButton");
    SetFault(changeCharacter, works);
    EXPECT_EQ(Balance(Item::Dia), 300);
    EXPECT_TRUE(IsShown("ChangeNickPopup/Input"));
}

TEST_F(ProfileTest, StatsShowDecimalsOnlyWhereTheyHaveThemAndBelowTenThousand) {
    const auto text = [](bool hasDecimals, int isPercent, long millionths) {
        Model::r_option option = *FindFirst(Data().r_option_list, [&](const Model::r_option& each) {
            return Common::isOptionFloatMark(each.option_id) == hasDecimals &&
                   !Common::isOptionTimeMark(each.option_id);
        });
        option.option_value = isPercent;
        return ProfileStatText(option, millionths);
    };
    EXPECT_EQ(text(true, 1, 12'500'900), "12.5%");
    EXPECT_EQ(text(true, 0, 3'000'000), "3");
    EXPECT_EQ(text(false, 1, 12'500'000), "12%");
    EXPECT_EQ(text(true, 0, 9'999'500'000), "9999.5");
    EXPECT_EQ(text(true, 1, 10'000'000'000), "10.00a%");
}
