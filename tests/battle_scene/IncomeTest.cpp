#include "GameTest.h"

/// That what the player reaches and buys arrives in what the battle pays.
struct IncomeTest : GameTest {
    /// Of the next kill: the frame in which it happens brings nothing else, unless a quest pays in it.
    BigInteger NextKillPays(int item) {
        const BigInteger kills = Data().p_info->monster_kill;
        BigInteger before = Balance(item);
        PlayUntil([&] {
            if (Data().p_info->monster_kill > kills) return true;
            before = Balance(item);
            return false;
        });
        return Balance(item) - before;
    }
    /// Leaves out such a payment, and what a rare monster pays more.
    BigInteger LeastOfThreeKills(int item) {
        return std::min({NextKillPays(item), NextKillPays(item), NextKillPays(item)});
    }
};

TEST_F(IncomeTest, AQuestLevelRaisesTheGoldOfKills) {
    EXPECT_EQ(LeastOfThreeKills(Item::Gold),
              75); // the quest's 165 in 3 s, the partners' 20 and 10 %, the costume's 5
    Tap("ButtonQuest");
    Tap(*Row("Quest/ScrollView/Table", 0).Find("ButtonLevelUp"));
    EXPECT_EQ(LeastOfThreeKills(Item::Gold), 82); // a tenth more
}

TEST_F(IncomeTest, EachStageRaisesTheElixirOfKills) {
    frameRate = 10;
    Data().r_orvan_stat->attack = 100'000;
    EXPECT_EQ(LeastOfThreeKills(Item::Elixir), 20);
    PlayUntil([] { return Data().p_stage->cur_stage == 2; });
    EXPECT_EQ(LeastOfThreeKills(Item::Elixir), 22);
}

TEST_F(IncomeTest, ALongTimeInTheBackgroundIsPaidOnReturn) {
    const auto stayAway = [&](double seconds) {
        Sync();
        App::TellPause(true);
        Clock::SetDevice(Clock::Device() + seconds);
        serverClock = Clock::Device();
        App::TellPause(false);
        Play(1);
    };
    NextKillPays(Item::Gold); // without any experience nothing is paid
    stayAway(100);
    EXPECT_FALSE(IsShown("PF_OfflinePopup"));

    const BigInteger before = Balance(Item::Elixir);
    stayAway(600);
    ASSERT_TRUE(IsShown("PF_OfflinePopup"));
    EXPECT_EQ(TextOf("PF_OfflinePopup/Popup/Facts/Kills"), "300");
    EXPECT_GE(Balance(Item::Elixir), before + 300 * 20);
}
