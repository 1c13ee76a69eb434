#include "GameTest.h"

#include "engine/InterceptHttp.h"

/// Whatever the player reaches and buys must show in what the battle pays.
struct IncomeTest : GameTest {
    /// What the next kill pays, or more if a quest pays in the same frame.
    BigInteger IncomeOfNextKill(int item) {
        const BigInteger kills = Data().p_info->monster_kill;
        BigInteger before = Balance(item);
        PlayUntil([&] {
            if (Data().p_info->monster_kill > kills) return true;
            before = Balance(item);
            return false;
        });
        return Balance(item) - before;
    }
    /// What an ordinary kill pays: the least of three, because a quest may pay in the same frame, and rare
    /// monsters pay more.
    BigInteger LeastOfThreeKills(int item) {
        return std::min({IncomeOfNextKill(item), IncomeOfNextKill(item), IncomeOfNextKill(item)});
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
        App::NotifyPause(true);
        Clock::SetDeviceTime(Clock::DeviceTime() + seconds);
        serverClock = Clock::DeviceTime();
        App::NotifyPause(false);
        Play(1);
    };
    IncomeOfNextKill(Item::Gold); // without any experience nothing is paid
    stayAway(100);
    EXPECT_FALSE(IsShown("PF_OfflinePopup"));

    const BigInteger before = Balance(Item::Elixir);
    stayAway(601);
    ASSERT_TRUE(IsShown("PF_OfflinePopup"));
    EXPECT_EQ(TextOf("PF_OfflinePopup/Popup/Facts/Kills"), "300");
    EXPECT_GE(Balance(Item::Elixir), before + 300 * 20);
}

TEST_F(IncomeTest, TheOfflineTimeIsPaidOnceAndInFullWhateverBecomesOfItsRequests) {
    const std::string askTime = "api/Profile/GetOfflineTimeEX", login = "api/Start/CheckPlayerLoginEX",
                      save = "api/Inventory/SaveItemEX", popup = "PF_OfflinePopup/Popup/";
    // A minute more than these hours, as the time that was played isn't known to the second.
    const auto over = [](int hours) { return TimeSpan::FromSeconds(hours * 3600 + 60); };
    const auto expectPaid = [&](const std::string& hours) {
        PlayUntil([&] { return IsShown("PF_OfflinePopup"); }, 30);
        EXPECT_THAT(TextOf(popup + "Facts/Time"), testing::StartsWith(hours + ":0"));
        Tap(popup + "GetButton"); // once it has been paid
        EXPECT_GE(Balance(Item::Elixir), Server::Big(LastForm(save).at("item_list").at(0), "reward_amount"));
        EXPECT_TRUE(IsAllClosed());
    };
    frameRate = 10;
    IncomeOfNextKill(Item::Gold);
    Sync();

    SetFault(askTime, lost); // a sync reaches the server first
    Pause(over(4));
    Sync();
    SetFault(askTime, works);
    expectPaid("04");

    SetFault(askTime, replyLost);
    Pause(over(3));
    expectPaid("03");
    SetFault(askTime, works);

    SetFault(save, lost);
    Pause(over(2));
    Play(5);
    SetFault(save, works);
    expectPaid("02");

    bool isLost = false;
    InterceptHttp([&](InterceptedRequest request) {
        request.send();
        const bool isFirstLogin = request.url.ends_with(login) && !std::exchange(isLost, true);
        request.end(!isFirstLogin);
    });
    Restart(over(5));
    expectPaid("05");
    InterceptHttp({});
    EXPECT_EQ(RequestCount(login), 3);
    Restart();
    EXPECT_FALSE(IsShown("PF_OfflinePopup"));
}
