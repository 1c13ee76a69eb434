/*
 * Checks how long bought buffs, an equipment's extra strike and the hot time last, as the player
 * sees them. A test changes the records in data, has the screens take note through an event or by
 * opening the popup, and then reads the labels. The end of a buff is set relative to the server's
 * clock.
 */
#include "BattleScene.h"

#include "shell/ScreenCtr.h"

/// The strip of icons that tells the player of boosts, and the popup of the hot time.
struct BuffTest : BattleScene {
    DateTime In(double seconds) { return data.serverTime->reset_time.AddSeconds(seconds); }
};

TEST_F(BuffTest, TheStripTellsTheTimeLeftOfBoughtBuffs) {
    Enter("MainScene");
    // Half a minute still shows as 00:01, while 90 and a half minutes aren't rounded up. The case
    // after the expired one proves that an emptied label fills again.
    const std::pair<int, const char*> cases[] = {
        {25 * 3600, "1d"}, {24 * 3600, "1d"}, {90 * 60 + 30, "01:30"}, {-1, ""}, {30, "00:01"}};
    for (const auto& [seconds, text] : cases) {
        data.p_buff->speed_up = In(seconds);
        Post(GET_GIFT);
        EXPECT_EQ(TextOf("TopInfo/Buff/MoveSpeedUp/Label"), text);
    }
    data.p_buff->speed_up_unlimit = 1;
    Post(GET_GIFT);
    EXPECT_EQ(TextOf("TopInfo/Buff/MoveSpeedUp/Label"), "");
    EXPECT_TRUE(IsShown("TopInfo/Buff/MoveSpeedUp/UnLimitSprite"));
    EXPECT_FALSE(IsShown("TopInfo/Buff/AttackUp/UnLimitSprite"));
}

TEST_F(BuffTest, TheEquipmentsExtraStrikeRestsBetweenTwoUses) {
    // This equipment strikes every 20 seconds.
    data.p_equip_list = {std::make_shared<Model::p_equip>(Model::p_equip{.equip_id = 752101})};
    Enter("MainScene");
    int strikes = 0;
    EventManager::Ins().AddListener(ORVAN_DPS_ATTACK,
                                    {&data, [&](EVENT_TYPE, Component*, const Parameters&) { ++strikes; }});
    // Strikes fall due at about 20 and 40 seconds, so the checks at 19, 39 and 54 find none, one
    // and two.
    Play(19);
    EXPECT_EQ(strikes, 0);
    Play(20);
    EXPECT_EQ(strikes, 1);
    Play(15);
    EXPECT_EQ(strikes, 2);
}

TEST_F(BuffTest, TheHotTimesPopupOpensOnlyWhileOneRuns) {
    data.r_hot_time_list.clear();
    Enter("MainScene");
    const WeakRef<ScreenCtr> popup = World::Find("UI/BuffInfo")->Get<ScreenCtr>();
    popup->Open();
    EXPECT_FALSE(popup->Showing());

    data.r_hot_time_list = {std::make_shared<Model::r_hot_time>(Model::r_hot_time{
        .increase_value1 = 1.5f, .increase_value2 = 2, .open_time = In(-60), .close_time = In(60)})};
    popup->Open();
    Frames(1);
    EXPECT_EQ(TextOf("BuffInfo/Popup/Buff/Text"), "Gold + 50%\nElixir + 100%");
    Tap("BuffInfo/Popup/CloseButton");
    Frames(1);
    EXPECT_FALSE(popup->Showing());
}
