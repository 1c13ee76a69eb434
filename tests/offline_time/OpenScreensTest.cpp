#include "RewardsTest.h"

// Screens that are left open show what has changed meanwhile.

struct OpenScreensTest : RewardsTest {
    OpenScreensTest()
        : RewardsTest("member") {}

    void BeginNewDay() {
        Skip(Data().p_reset->reset_time - ServerNow() + TimeSpan::FromSeconds(1));
        Play(5);
        EXPECT_GT(Data().p_reset->reset_time, ServerNow());
    }
    /// Changes a balance without posting an event.
    void ChangeWithoutEvent(int item_id, int balance) {
        Data().item_list.Find(item_id)->SetBalance(balance);
        Play(0.1);
    }
};

TEST_F(OpenScreensTest, ANewDaysMissionsMailAndAttendanceShowAtOnce) {
    const std::pair<const char*, const char*> screens[] = {{"Mission", "api/Mission/MissionDataLoadEX"},
                                                           {"Mail", "api/Mail/LoadMailEX"},
                                                           {"Attendance", "api/User/ConfirmAttendanceEX"}};
    for (const auto& [name, call] : screens) {
        OpenFromMenu(name);
        const int asked = RequestCount(call);
        BeginNewDay();
        EXPECT_EQ(RequestCount(call), asked + 1) << name;
        EXPECT_TRUE(IsShown(std::string("UI/") + name)) << name;
        PressBack();
    }
}

TEST_F(OpenScreensTest, MembersOfAGuildMayCheckInAndDoTheirJobsAgainOnANewDay) {
    Tap("BottomUI/Button/ButtonContents");
    Tap("List/Guild");
    for (const auto& member : Data().p_guild_member_list) member->attendance_normal = 1;
    Tap("MainPanel/Lobby/Info/Bottom/Buttons/AttendanceButton");
    const std::string checkIn = "AttendanceCheckPopup/Panel/Main/Buttons/NormalAttendance";
    EXPECT_FALSE(CanTap(checkIn));
    BeginNewDay();
    EXPECT_TRUE(CanTap(checkIn));
    PressBack();

    Tap("MainPanel/TabButton/FoodGatheringButton");
    const std::string jobs = "FoodGatheringPanel/FoodGatheringCount/Counter", all = TextOf(jobs);
    Play(0.4);
    constexpr auto rows = "FoodGatheringPanel/Expedition/Scrollview/Grid";
    Tap(*Row(rows, 0).Find("Buttons/FoodGatheringButton"));
    EXPECT_NE(TextOf(jobs), all);
    BeginNewDay();
    EXPECT_EQ(TextOf(jobs), all);

    Tap("FoodGatheringPanel/TabButton/SupportButton");
    EXPECT_TRUE(CanTap(*Row(rows, 0).Find("Buttons/GatheringSupportButton")));
}

TEST_F(OpenScreensTest, BalancesShowWhoeverHasChangedThem) {
    SetBalance(Item::SoulStone, 1);
    SetBalance(Item::FrogCoin, 1);
    OpenFromMenu("FrogShop");
    ChangeWithoutEvent(Item::FrogCoin, 77);
    EXPECT_EQ(TextOf("FrogShopPanel/Waffle/Label"), "77");
    CloseAll();
    Tap("OrvanInfo/Button/Enhance");
    ChangeWithoutEvent(Item::SoulStone, 66);
    EXPECT_EQ(TextOf("OrvanInfo/Enhance/Goods/SoulStone/Label"), "66");
}

TEST_F(OpenScreensTest, TheModesOpenWithTheLevelThatIsReached) {
    Data().p_account->player_level = 1;
    Tap("BottomUI/Button/ButtonContents");
    EXPECT_TRUE(IsShown("List/Guild/Lock"));
    Data().p_account->player_level = 100;
    Play(1.1);
    EXPECT_FALSE(IsShown("List/Guild/Lock"));
}
