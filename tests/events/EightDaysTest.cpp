#include "EventsTest.h"

#include "core/Lookup.h"
#include "core/state/EventManager.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/Rewards.h"

/// A new player comes every day, from a Friday in February into March, and collects all there is.
struct EightDaysTest : EventsTest {
    EightDaysTest()
        : EventsTest("new", {2027, 2, 26, 12}) {
        frameRate = 10;
        for (const auto& rate : Data().r_drop_rate_list) rate->drop_rate = 0;
        Data().StageBossKillChage(0); // else the first defeat would open the event shop
    }

    void NextDay() {
        Skip(TimeSpan::FromDays(1));
        PlayUntil([] { return Data().p_reset->reset_time > ServerNow(); }, 90);
        Play(1);
        TakeMessage();
        CloseAll();
    }

    /// Counts what a busy day brings in the battle, the summons, the dungeon and the bag.
    void CountBusyDay() {
        Data().mission_count.CountMonsterKill(500);
        for (const int mission : {810102, 810103, 810104, 810106})
            DataUpdateManager::Ins().MissionCheckPlus(mission, 10);
        for (const char* quest : {"r_event_day_quest", "r_event_day_summon", "r_event_day_dungeon",
                                  "r_event_day_box", "r_event_day_waffle"})
            Count(quest, 20);
        Sync();
    }

    void Attend(int day) {
        constexpr auto cells = "Attendance/Popup/Table", mark = "Menu/Popup/Attendance/Icon";
        EXPECT_TRUE(At(mark).Active());
        for (int opening = 0; opening < 2; ++opening) {
            OpenFromMenu("Attendance");
            Screenshot("Attendance");
            PressBack();
        }
        EXPECT_EQ(RequestCount("api/User/ConfirmAttendanceEX"), day);
        EXPECT_FALSE(At(mark).Active());
        ASSERT_EQ(RowCount(cells), 28);
        for (int cell = 1; cell <= 28; ++cell) {
            EXPECT_EQ(Row(cells, cell - 1).Find("ObjCheck")->Active(), cell < day);
            EXPECT_EQ(Row(cells, cell - 1).Find("ObjSelect")->Active(), cell == day);
        }
    }

    void ClaimDailyMissions() {
        constexpr auto rows = "DailyMission/Scrollview/Grid";
        OpenFromMenu("Mission");
        for (int left = RowCount(rows); left > 0; --left) Tap(*Row(rows, 0).Find("RewardGetButton"));
        Tap("DailyMissionComplete/RewardGetButton");
        EXPECT_FALSE(IsShown("DailyMissionButton/New"));
        CloseAll();
    }

    void ClaimEventDay(int day) {
        OpenEvent(Days);
        EXPECT_EQ(TextOf("Event/Mission/Clear/Title"),
                  day == 1 ? "Day 1 is open" : "Days 1–" + std::to_string(day) + " are open");
        for (int mission = 0; mission < 4; ++mission) EXPECT_EQ(Claim(Row(dayMissions, mission)), inMailbox);
        EXPECT_EQ(Claim(At("Event/Mission/Main")), inMailbox);
        EXPECT_TRUE(ShowsIn(Row(days, day - 1), "Complete"));
        CloseAll();
    }

    /// Claims 150 points for the visit and the kills, and buys a ticket for them. Five a day are for sale.
    void EarnAndSpendPoints() {
        OpenEvent(Points);
        for (const int quest : {0, 1}) EXPECT_EQ(Claim(Row(pointQuests, quest)), inMailbox);
        CloseAll();
        EmptyMailbox();
        OpenEvent(Points);
        Tap("MonthMission/Banner/Button");
        EXPECT_THAT(TextIn(Row(products, 3), "Stock/BuyCount"), testing::EndsWith("(5/5)"));
        Tap(*Row(products, 3).Find("BuyButton"));
        Tap("BuyConfirm/ConfirmButton");
        EXPECT_EQ(TakeMessage(), inMailbox);
        CloseAll();
    }

    /// Finds the first board's pairs on the second day. Each day's kills earn five picks, on top of the first
    /// ten.
    void PlayCards(int day) {
        OpenEvent(Cards);
        if (day == 2) {
            for (int kind = 1; kind < 9; ++kind) EXPECT_EQ(TurnPair(kind), inMailbox);
            EXPECT_EQ(TurnPair(9), "Board cleared! On to the next.");
            Play(1);
            EXPECT_EQ(FacesUp(), 0);
            EXPECT_EQ(TextOf("Card/Banner/Step/Label"), "2");
        }
        EXPECT_EQ(TextOf("Card/Banner/Count/Label"), std::to_string(10 + 5 * day - (day < 2 ? 0 : 18)));
        CloseAll();
    }

    /// Collects the timed gift and a gift of the battle, and returns the diamonds in them.
    int TakeGifts() {
        const int id = Data().p_special_gift->gift_id;
        const auto gift = FindOne(Data().r_gift_list, &Model::r_gift_list::gift_id, id);
        Tap("TopLeftUI/SpecialGift");
        Tap("SpecialRewardPopup/Reward1/ButtonReward");
        CloseAll();
        ::Post(GIFT_REWARD_POPUP_OPEN, nullptr, {Reward(Item::Dia, 10), false, 7});
        Tap("GiftAdsPopup/ButtonReward");
        Play(4);
        return 10 + (gift->item_id == Item::Dia ? gift->amount : 0);
    }
};

TEST_F(EightDaysTest, EveryRewardComesOnce) {
    int fromGifts = 0;
    for (int day = 1; day <= 8; ++day) {
        SCOPED_TRACE("day " + std::to_string(day));
        if (day > 1) {
            NextDay();
            EXPECT_TRUE(IsShown("TopLeftUI/Event/Dot")) << "for the day's visit";
            fromGifts += TakeGifts();
        }
        CountBusyDay();
        Attend(day);
        ClaimDailyMissions();
        if (day <= 7) ClaimEventDay(day);
        PlayCards(day);
        EarnAndSpendPoints();
        Play(1);
        EXPECT_FALSE(IsShown("TopLeftUI/Event/Dot"));
    }
    Tap("TopLeftUI/Event");
    EXPECT_FALSE(At(banners).Child(Days)->Active());
    CloseAll();
    EmptyMailbox();

    Restart();
    constexpr int atFirst = 300, attendance = 50 + 100, missions = 8 * 100, eventDays = 1750, pairs = 900;
    EXPECT_EQ(Balance(Item::Dia), atFirst + attendance + missions + eventDays + pairs + fromGifts);
    EXPECT_EQ(Balance(Item::AncientTicket), 2 + 8); // the tickets of attendance and of the store
    EXPECT_EQ(Balance(Item::EventPoint), 0);
}
