#include "Tour.h"

#include "boot/settings/SettingCtr.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/popups/Rewards.h"

struct StartTour : Tour<GameTest> {
    /// Starts as on a device that has never run the game.
    void StartAnew() {
        Preferences::DeleteAll();
        At("UI/Setting").Get<SettingCtr>()->BackToStart();
    }
    void Await(const std::string& path, const std::string& name) {
        PlayUntil([&] { return IsShown(path); }, 30);
        CheckScreen(name);
    }
};
IN_EACH_LANGUAGE(StartTour);

TEST_P(StartTour, FromTheTermsToTheName) {
    StartAnew();
    Await("TouchToPlay", "Start");
    Tap("BoxCollider");
    CheckScreen("Terms");
    Tap("PF_TermPopup/BG/Terms/PrivacyAndService/Privacy/View");
    CheckScreen("Privacy");
    Tap("PF_Long_Text_Popup/BG/CloseBtn");
    SetPhoneAnswers(R"({"permission": "asking"})");
    Tap("PF_TermPopup/BG/All_Agree/Box");
    Tap("PF_TermPopup/BG/OKBtn");
    CheckScreen("Permission");
    SetPhoneAnswers(R"({"permission": "allow"})");
    Await("ServerSelect", "Servers");
    Tap("ServerSelect/Table/1");
    CheckScreen("SignIn");
    Tap("LoginAndroid/btnGuest");
    CheckScreen("GuestCaution");
    SayNo();
    Tap("LoginAndroid/btnGoogle");

    PlayUntil([&] { return IsShown("ChangeCharPopup"); }, 30);
    Tap("ChangeCharPopup/CharRight");
    CheckScreen("FirstCharacter");
    Tap("ChangeCharPopup/BtnSelect");
    CheckScreen("FirstName");
    Type("ChangeNickPopup/Input", "WandererOfTheDawn");
    CheckScreen("FirstNameTooLong");
    Tap("ChangeNickPopup/CloseButton");
    Tap("ChangeCharPopup/BtnSelect");
    Type("ChangeNickPopup/Input", "Wanderer12");
    CheckScreen("FirstNameFree");
    Tap("ChangeNickPopup/BtnNext");
    CheckScreen("FirstNameConfirm");
}

TEST_P(StartTour, Notices) {
    constexpr auto version = "api/Start/GetClientVersionEX";
    const Server::Json newer = {
        {"major_no", 1}, {"minor_no", 2}, {"sqlite_ver", 1}, {"emergency_refdata_load", 0}};
    SetFault(version, {.lists = {{"bl_client_version", Server::Json::array({newer})}}});
    StartAnew();
    Await("PopUp_Update", "NewVersion");
    SetFault(version, {.lists = {{"isPass", {{{"rt", 2}}}}}});
    Scenes::Load("StartScene");
    Await("PopUp_GameCheck", "Maintenance");
}

struct AccountTour : Tour<> {
    void OpenFromMenu(const std::string& entry, const std::string& name) {
        if (!IsShown("UI/Menu")) Tap("TopRightInfo/ButtonMenu");
        Open("Menu/Popup/" + entry, name);
    }
    /// Opens a popup, looks at it, and closes it again.
    void Visit(const std::string& path, const std::string& name) {
        Open(path, name);
        PressBack();
    }
};
IN_EACH_LANGUAGE(AccountTour);

TEST_P(AccountTour, Settings) {
    const std::string account = "Setting/Popup/Under/Account/", buttons = account + "ManagementBG/";
    OpenFromMenu("Setting", "Settings");
    Visit(buttons + "AccountLinkBtn", "AccountLink");
    Visit(buttons + "TermsButton", "TermsOfUse");
    Visit(buttons + "LogoutButton", "Logout");
    Visit(buttons + "SecessButton", "DeleteAccount");
    Visit(buttons + "QuitButton", "Quit");
    Open(buttons + "CouponButton", "Coupon");
    Type(account + "CouponPopup/Popup/Input", "WELCOMEORVAN");
    Tap(account + "CouponPopup/Popup/ConfirmButton");
    CheckScreen("CouponRedeemed");
    TakeMessage();
    OpenTabs({{"Setting/Popup/Tap/Account", "Settings"}, {"Setting/Popup/Tap/Preference", "Preferences"}});
    Tap("Preference/Language/LangObj/EN");
    CheckScreen("LanguageQuestion");
}

TEST_P(AccountTour, Help) {
    constexpr auto topics = "UI/Help/Popup/ScrollView/Table";
    OpenFromMenu("Help", "Help");
    for (int topic = 0; topic < RowCount(topics); ++topic) {
        Tap(*Row(topics, topic).Find("BtnShortcut"));
        CheckScreen("HelpTopic" + std::to_string(topic + 1));
        PressBack();
    }
}

TEST_P(AccountTour, Profile) {
    const std::string account = "UI/Profile/Account/";
    Open("TopInfo/OrvanIconSprite", "Profile");
    Visit(account + "SpriteProfile/ChangeBtn", "ProfileIcons");
    Open(account + "NickNameChangeButton", "NewName");
    Type("ChangeNickPopup/Input", "Wanderer12");
    Tap("ChangeNickPopup/BtnChange");
    CheckScreen("NewNameConfirm");
    Tap("ChangeNickConfirmPopup/BtnChangeComplete");
    Open(account + "GenderChangeBtn", "NewCharacter");
    Tap("ChangeCharPopup/CharRight");
    Tap("ChangeCharPopup/BtnChange");
    CheckScreen("NewCharacterConfirm");
    Tap("ChangeCharConfirmPopup/BtnComplete");
    EXPECT_EQ(SpriteOf(account + "Gender/Icon"), "icon_girl");

    Open(account + "Intro/Icon", "IntroductionEmpty");
    Type("IntroPopup/NickBG/Input", "Well met! I wander from dawn to dusk with two pals");
    CheckScreen("IntroductionRefused");
    PressBack();
    ASSERT_TRUE(CanTap("UI/Profile/ScrollView/Option/Contents/OpenOff/Open")); // scrolls down to it
    CheckScreen("ProfileOtherStats");
    PressBack();

    constexpr int samplePlayer = 900001;
    DataUpdateManager::Ins().GetTestInfo(samplePlayer,
                                         {&Data(), [](int, auto account, auto info, auto options) {
                                              Ui().OtherUserPopupOpen(account, info, options);
                                          }});
    PlayUntil([&] { return IsShown("OtherUserProfile"); }, 10);
    CheckScreen("OtherProfile");
}

TEST_P(AccountTour, Chapters) {
    constexpr auto chapters = "Stage/ChapterScroll/Grid";
    Tap("TopInfo/OrvanIconSprite");
    OpenTabs({{"Profile/Button/StatButton", "Profile"}, {"Profile/Button/StageButton", "Chapters"}});
    Open("Stage/ButtonChange", "Continents");
    Tap(Row("Stage/ContinentScroll/Grid", 0));
    Tap(*Row(chapters, 0).Find("BackButton"));
    CheckScreen("ChaptersCleared");
    Tap(*Row(chapters, 0).Find("BackButton"));
    CheckScreen("TravelQuestion");
}

TEST_P(AccountTour, StoryAndRanking) {
    OpenFromMenu("Story", "Story");
    Visit("Story/Select/Side", "SideStories");
    Open("Story/Select/Main", "MainStory");
    Tap(Row("StoryList/ScrollView/Grid", 0));
    CheckScreen("Episode");
    PressBack();
    CheckScreen("MainStoryRead");
    while (IsShown("UI/Story")) PressBack();
    OpenFromMenu("Ranking", "Ranking");
    PressBack();

    Server::Json hundred = Server::Json::array();
    for (int rank = 1; rank <= 100; ++rank)
        hundred.push_back({{"rank", rank},
                           {"nickname", "WWWWWWWWWW"},
                           {"player_level", 300},
                           {"char_icon", 1000011},
                           {"gender", rank % 2},
                           {"guild_name", "Lantern Watch"},
                           {"continent_id", 310102},
                           {"chapter", 31010205},
                           {"stage", 13}});
    SetFault("api/Ranking/LoadStageRankingEX", {.lists = {{"p_stage_ranking", hundred}}});
    OpenFromMenu("Ranking", "FullRanking");
}

TEST_P(AccountTour, Rewards) {
    constexpr int buff = Item::GoldBuff, partner = 114001, ancientPiece = 741101;
    ShowRewards({Reward(Item::Gold, 12345), Reward(buff, 1), Reward(partner, 1), Reward(ancientPiece, 1)});
    Play(0.6);
    CheckScreen("Rewards");
    ShowRewards({Reward(Item::Dia, 30)}, {.isRewardAD = true});
    CheckScreen("AdvertReward");
    Model::List<Model::reward_item> partners;
    for (const auto& unit : Data().r_unit_list) partners.push_back(Reward(unit->unit_id, 1));
    ShowRewards(partners, {.title = TITLE_TYPE::UNIT_GET});
    Play(0.15 * double(partners.size()));
    CheckScreen("ManyRewards");
    PressBack();
}
