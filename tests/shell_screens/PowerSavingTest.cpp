#include "GameTest.h"

#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"

struct PowerSavingTest : GameTest {
    void TurnOn() {
        Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/Saving");
    }
    static bool MusicPlays() { return bool(World::Find("PLAY_BGM")); }
    bool IsReady(const std::string& reward) { return IsShown("Saving/Ads/AdsBG/Table/" + reward + "/Check"); }
};

TEST_F(PowerSavingTest, TheBattleGoesOnInTheDarkAndTheMusicReturns) {
    SetBalance(Item::Gold, BigInteger(1'000'000'000));
    Tap("LevelUp/LevelUpButton_Max");
    TurnOn();
    EXPECT_FALSE(SceneManager::Ins().camera->On());
    PressBack();
    EXPECT_TRUE(mainScene.isSavingOn);

    frameRate = 5;
    Play(600);
    Screenshot("Saving");
    const Model::p_stage& now = *Data().p_stage;
    EXPECT_GT(now.chapter, 1);
    EXPECT_THAT(TextOf("UI/Saving/Stage"),
                testing::StartsWith("Fennmoor - " + std::to_string(now.chapter) + "\n"));
    EXPECT_THAT(TextOf("UI/Saving/Time"), testing::AnyOf("12:09", "12:10"));
    EXPECT_FALSE(MusicPlays());

    Tap("UI/Saving/Button");
    EXPECT_TRUE(MusicPlays());
    EXPECT_TRUE(SceneManager::Ins().camera->On() && !SceneManager::Ins().savingCamera->On());
    EXPECT_TRUE(CanTap("TopRightInfo/ButtonMenu"));
}

TEST_F(PowerSavingTest, ARewardsMarkLightsWhenItsTimeHasCome) {
    SetFault("api/User/UpdateUserDataEX", lost); // a sync would bring the server's records back
    const auto drawn = std::make_shared<Model::p_gacha>();
    drawn->gacha_id = 9004;
    drawn->last_buy_time = ServerNow().AddMinutes(-179);
    Data().p_gacha_list = {drawn};
    Data().p_special_gift->reward_time = ServerNow().AddSeconds(90);
    Data().contents_open_check->ancient_equip_open = 0;
    TurnOn();
    EXPECT_FALSE(IsReady("Gift") || IsReady("AttackerDraw") || IsReady("AncientDraw"));
    EXPECT_TRUE(IsReady("AdvertItem") && IsReady("DefenderDraw"));
    Skip(TimeSpan::FromSeconds(62));
    EXPECT_TRUE(IsReady("AttackerDraw"));
    EXPECT_FALSE(IsReady("Gift"));
    Skip(TimeSpan::FromSeconds(30));
    EXPECT_TRUE(IsReady("Gift"));
}

TEST_F(PowerSavingTest, WhatIsSoldOutIsNotPromised) {
    SetFault("api/User/UpdateUserDataEX", lost);
    const auto bought = std::make_shared<Model::p_shop>();
    bought->shop_id = 7811001;
    bought->buyTime = ServerNow().AddHours(-2);
    Data().p_shop_list = {bought};
    for (const int left : {1, 0}) {
        bought->remaining = left;
        TurnOn();
        EXPECT_EQ(IsReady("AdvertItem"), left == 1);
        Tap("UI/Saving/Button");
    }
}

TEST_F(PowerSavingTest, OnlyALongTimeInTheBackgroundEndsIt) {
    TurnOn();
    for (const auto& [seconds, staysOn] : {std::pair{60, true}, {200, false}}) {
        App::NotifyPause(true);
        Play(0.5);
        Clock::SetDeviceTime(Clock::DeviceTime() + seconds);
        App::NotifyPause(false);
        Play(1);
        EXPECT_EQ(IsShown("UI/Saving"), staysOn) << seconds;
        EXPECT_EQ(IsShown("PF_OfflinePopup"), !staysOn) << seconds;
    }
}
