#include "GameTest.h"
#include "core/Lookup.h"
#include "engine/motion/Skeleton.h"
#include "modes/explore/ExploreRules.h"
#include "modes/explore/ExploreUnitCard.h"

using State::OPTION;
using testing::ElementsAre;

/// A grown player on the exploration screen. Only the attack slot is open.
struct ExploreTest : GameTest {
    enum { Attack, Defence, Hybrid };
    static constexpr auto cards = "Explore/UnitList/ScrollView/Table";
    static inline const std::string buy = "api/Explore/BuyExploreSlotEX",
                                    start = "api/Explore/StartExploreEX",
                                    cancel = "api/Explore/CancelExploreEX",
                                    advert = "api/Explore/SeeExploreAdEX",
                                    claim = "api/Explore/GetExploreRewardEX", popup = "RewardPopup_Add/",
                                    yes = "ExploreCancel/ButtonYes",
                                    guildMission = "api/Guild/GuildMissionCheckEX";

    ExploreTest()
        : GameTest("grown") {
        Enter();
    }
    void Enter() {
        for (const auto& drop : Data().r_drop_rate_list) drop->drop_rate = 0; // monsters drop these items too
        Tap("BottomUI/Button/ButtonContents");
        Tap("Contents/List/Explore");
    }
    Object& In(int slot, std::string_view path) { return *Row("Explore/List/Table", slot).Find(path); }
    std::string Text(int slot, std::string_view path) { return In(slot, path).Get<Label>()->Text(); }
    int Joined(int unit) { return Data().p_unit_list.Find(unit)->is_join; }

    std::vector<int> Listed() {
        std::vector<int> units;
        for (int i = 0; i < RowCount(cards); ++i)
            units.push_back(Row(cards, i).Get<ExploreUnitInfoCtr>()->r_unit->unit_id);
        return units;
    }
    void Choose(int slot, int card, int time) {
        Tap(In(slot, "Open/UnitSelect"));
        Tap(Row(cards, card));
        Tap(In(slot, "Open/TimeSelect"));
        Tap(Row("Popup/TimeSelect/Time", time));
    }
    void WatchAdvert(int slot) {
        Tap(In(slot, "Explore/ButtonAd"));
        PlayUntil([&] { return CanTap(In(slot, "Explore/ButtonAd")); });
        Play(0.3);
    }
    void SetStat(OPTION option, int64_t millionths) {
        Data().p_build_option_list = {std::make_shared<Model::p_option>(option, millionths, 1, 0)};
        Data().AllOption();
    }
};

TEST_F(ExploreTest, ASlotIsBoughtAndAUnitSetsOutIsCalledBackSpedUpPaidAndSentAgain) {
    const BigInteger dia = Balance(Item::Dia), stones = Balance(Item::MemoryStone),
                     coins = Balance(Item::FrogCoin);
    Screenshot("Explore");
    Tap(In(Defence, "Lock/ButtonBuy"));
    EXPECT_EQ(Balance(Item::Dia), dia - 3000);
    Tap(In(Defence, "Open/ButtonStart"));
    EXPECT_EQ(RequestCount(start), 0) << "nothing is chosen";

    // Rarity 2 at level 10 for twelve hours: 1.2 x 2 x 10 x 0.6 x 12 stones; a coin, and one for ten hours.
    Choose(Defence, 0, 2);
    EXPECT_EQ(Text(Defence, "Open/TimeSelect/TimeLabel"), "12 : 00 : 00");
    EXPECT_EQ(Text(Defence, "Open/TimeSelect/NameLabel"), "Grand trip");
    EXPECT_EQ(Text(Defence, "Open/GetReward/Reward/MemoryStones/Label"), "x173");
    EXPECT_EQ(Text(Defence, "Open/GetReward/Reward/FrogCoins/Label"), "x2");
    Tap(In(Defence, "Open/ButtonStart"));
    EXPECT_EQ(Joined(122001), 2);
    Choose(Attack, 0, 0);
    Screenshot("ExploreRunning");
    Tap(In(Defence, "Explore/ButtonStop"));
    Screenshot("ExploreCancel");
    Tap(yes);
    EXPECT_EQ(Joined(122001), 0);
    EXPECT_FALSE(In(Defence, "Open/UnitSelect/PF_Unit").Showing());

    Choose(Defence, 0, 2);
    Tap(In(Defence, "Open/ButtonStart"));
    WatchAdvert(Defence);
    EXPECT_THAT(Text(Defence, "Explore/Time/Label"), testing::StartsWith("05:59:"));
    WatchAdvert(Defence);
    EXPECT_EQ(RequestCount(advert), 1) << "once a trip";

    Skip(TimeSpan::FromHours(6));
    PlayUntil([&] { return In(Defence, "Explore/Anima").Get<Skeleton>()->Playing() == "2_Music_Idle"; }, 10);
    Screenshot("ExploreComplete");
    SetStat(OPTION::EXPLORE_TIME_ADDREWARD_APPEAR, 100'000'000);
    Tap(In(Defence, "Explore/ButtonReward"));
    Play(0.4);
    EXPECT_TRUE(IsShown(popup + "Rewards/AddReward"));
    Screenshot("ExploreReward");
    EXPECT_EQ(LastForm(guildMission)["mission_id"], 7303);
    EXPECT_EQ(LastForm(guildMission)["count"], 2);
    Tap(popup + "ReTryButton");
    EXPECT_EQ(LastForm(start)["totalSecond"], 12 * 3600);

    Sync(); // otherwise the skipped hours would pay as offline time
    Restart();
    EXPECT_EQ(Balance(Item::MemoryStone), stones + 173);
    EXPECT_EQ(Balance(Item::FrogCoin), coins + 2);
    EXPECT_EQ(FindOne(Data().p_mission_list, &Model::p_mission::mission_id, 810104)->current_count, "2");
    EXPECT_TRUE(Balance(Item::MemoryChest) == 3 + 3 || Balance(Item::FrogCake) == 100 + 15);
    Enter();
    EXPECT_TRUE(In(Defence, "Explore/ButtonStop").Showing());
    PressBack();
    EXPECT_TRUE(IsShown("Contents") && IsShown("ResourceInfo/ResourceInfo") && IsAllClosed());
}

TEST_F(ExploreTest, ListsHoldTheFreeUnitsThatSuitTheSlotAndThatNoSlotHasChosen) {
    SetBalance(Item::Dia, 5999);
    Tap(In(Hybrid, "Lock/ButtonBuy"));
    const Sprite& otherLocked = *In(Defence, "Lock/ButtonBuy").Get<Sprite>();
    EXPECT_EQ(otherLocked.SpriteName(), "character_btn1_off");
    SetBalance(Item::Dia, 3000); // as after a gift
    Step();
    EXPECT_EQ(otherLocked.SpriteName(), "enhance_btn");
    Tap(In(Hybrid, "Open/UnitSelect"));
    EXPECT_THAT(Listed(), ElementsAre(113001, 112001, 122001, 111001, 121001));
    EXPECT_EQ(TextIn(Row(cards, 0), "Amount/Label"), "6/5");
    Screenshot("ExploreUnits");
    Tap(Row(cards, 1));
    Tap(In(Attack, "Open/UnitSelect"));
    EXPECT_THAT(Listed(), ElementsAre(113001, 111001));
    Tap(Row(cards, 0));

    Data().p_unit_list.Find(111001)->is_join = 1;
    Tap(In(Attack, "Open/UnitSelect/PF_Unit"));
    EXPECT_TRUE(IsShown("Explore/UnitList/empty"));
    Screenshot("ExploreNoUnit");
}

TEST_F(ExploreTest, FailedRequestsChangeNothingAndLeaveTheirButtonsAlive) {
    const BigInteger stones = Balance(Item::MemoryStone);
    const auto failTwice = [&](const std::string& call, const std::function<void()>& ask) {
        const int before = RequestCount(call);
        for (const auto& failure : {lost, Refused()}) {
            SetFault(call, failure);
            ask();
        }
        EXPECT_EQ(RequestCount(call), before + tries + 1) << call;
        SetFault(call, works);
    };
    failTwice(buy, [&] { Tap(In(Defence, "Lock/ButtonBuy")); });
    Choose(Attack, 0, 0);
    failTwice(start, [&] { Tap(In(Attack, "Open/ButtonStart")); });
    auto strangersTrip = ToJson<Server::Json>(*Data().p_explore_list.front());
    strangersTrip.update({{"explore", Model::ExploreRunning}, {"unit_id", 111099}});
    SetFault(start, {.lists = {{"p_explore", {strangersTrip}}}, .isDryRun = true});
    Tap(In(Attack, "Open/ButtonStart"));
    EXPECT_TRUE(In(Attack, "Open").Active()) << "no partner of the player's";
    ExpectErrors(2); // the reply, and the copy that the server keeps of it
    SetFault(start, works);
    Tap(In(Attack, "Open/ButtonStart"));
    for (const char* answer : {R"({"advert": "closed"})", R"({"advert": "none"})"}) {
        SetPhoneAnswers(answer);
        WatchAdvert(Attack);
    }
    EXPECT_EQ(RequestCount(advert), 0);
    SetPhoneAnswers("{}");
    failTwice(advert, [&] {
        WatchAdvert(Attack);
        Play(4);
    });
    failTwice(cancel, [&] {
        Tap(In(Attack, "Explore/ButtonStop"));
        Tap(yes);
    });

    Skip(TimeSpan::FromHours(4));
    failTwice(claim, [&] { Tap(In(Attack, "Explore/ButtonReward")); });
    EXPECT_EQ(Balance(Item::MemoryStone), stones);
    EXPECT_EQ(RequestCount(guildMission), 0);
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ExploreTest, ATripThatEndsWhileItsRecallIsAskedForBringsItsRewardHome) {
    const BigInteger stones = Balance(Item::MemoryStone);
    Choose(Attack, 0, 0);
    Tap(In(Attack, "Open/ButtonStart"));
    Tap(In(Attack, "Explore/ButtonStop"));
    Skip(TimeSpan::FromHours(4));
    EXPECT_FALSE(IsShown("ExploreCancel"));
    const Document reply(LocalServer::Post(
        cancel, {{"player_uid", Data().p_account->player_uid}, {"explore_type", AttackExplore}}));
    EXPECT_EQ(reply.First<int>("rt_type"), 0);
    Play(1);
    Tap(In(Attack, "Explore/ButtonReward"));
    EXPECT_GT(Balance(Item::MemoryStone), stones);
}

TEST_F(ExploreTest, AFailedRetryLeavesTheSlotIdleAndItsUnitFree) {
    for (const auto& failure : {lost, Refused()}) {
        SetFault(start, works);
        Choose(Attack, 0, 0);
        Tap(In(Attack, "Open/ButtonStart"));
        Skip(TimeSpan::FromHours(4));
        Tap(In(Attack, "Explore/ButtonReward"));
        SetFault(start, failure);
        Tap(popup + "ReTryButton");
        EXPECT_TRUE(In(Attack, "Open").Showing());
        EXPECT_EQ(Joined(113001), 0);
    }
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ExploreTest, ASecondTapSendsNothingWhileTheAnswerIsLate) {
    const auto tapTwice = [&](const std::string& call, Object& button) {
        SetFault(call, late);
        Tap(button);
        if (CanTap(button)) Tap(button);
        SetFault(call, works);
        Play(0.3);
        EXPECT_EQ(RequestCount(call), 1) << call;
    };
    Data().p_buff->summon_dia_ad_buff = ServerNow().AddDays(1);
    tapTwice(buy, In(Defence, "Lock/ButtonBuy"));
    Choose(Attack, 0, 0);
    tapTwice(start, In(Attack, "Open/ButtonStart"));
    tapTwice(advert, In(Attack, "Explore/ButtonAd"));
    Choose(Defence, 0, 0);
    Tap(In(Defence, "Open/ButtonStart"));
    Tap(In(Defence, "Explore/ButtonStop"));
    tapTwice(cancel, At(yes));
    Skip(TimeSpan::FromHours(2));
    tapTwice(claim, In(Attack, "Explore/ButtonReward"));
    Screenshot("ExploreRewardPlain");
    PressBack();
    EXPECT_TRUE(In(Attack, "Open").Showing());
}

TEST_F(ExploreTest, ALateRecallLeavesTheQuestionAboutAnotherSlotOpen) {
    Tap(In(Defence, "Lock/ButtonBuy"));
    for (const int slot : {Attack, Defence}) {
        Choose(slot, 0, 0);
        Tap(In(slot, "Open/ButtonStart"));
    }
    Tap(In(Attack, "Explore/ButtonStop"));
    SetFault(cancel, late);
    Tap(yes);
    PressBack();
    Tap(In(Defence, "Explore/ButtonStop"));
    SetFault(cancel, works);
    EXPECT_TRUE(In(Attack, "Open").Showing());
    EXPECT_TRUE(CanTap(yes));
}

TEST_F(ExploreTest, EachOfTwoTripsThatAreOverShowsItsRewardAndCanBeginAgain) {
    Tap(In(Defence, "Lock/ButtonBuy"));
    for (const int slot : {Attack, Defence}) {
        Choose(slot, 0, 0);
        Tap(In(slot, "Open/ButtonStart"));
    }
    Skip(TimeSpan::FromHours(4));
    SetFault(claim, late);
    Tap(In(Attack, "Explore/ButtonReward"));
    EXPECT_FALSE(CanTap(In(Defence, "Explore/ButtonReward"))) << "there is one popup for both";
    SetFault(claim, works);
    Tap(popup + "ReTryButton");
    Tap(In(Defence, "Explore/ButtonReward"));
    Tap(popup + "ReTryButton");
    for (const int slot : {Attack, Defence}) EXPECT_TRUE(In(slot, "Explore/ButtonStop").Showing()) << slot;
}

TEST_F(ExploreTest, APartnerWhoseTripBeginsLateIsShownAsAwayInItsPopup) {
    constexpr auto join = "UnitPopup/Enhance/ButtonJoin/Label";
    Choose(Attack, 2, 0); // the archer, whose card is the first
    SetFault(start, late);
    Tap(In(Attack, "Open/ButtonStart"));
    PressBack();
    Tap("BottomUI/Button/ButtonFriend");
    Tap(*At("UnitList/ScrollView/Table").Child(0));
    EXPECT_EQ(TextOf(join), "Join");
    SetFault(start, works);
    EXPECT_EQ(TextOf(join), "Exploring");
}

TEST_F(ExploreTest, DurationsFollowStatAndBuffButNeverFallBelowZero) {
    Data().r_explore_list[0]->time[0] = 60;
    SetStat(OPTION::EXPLORE_TIME_DOWN, 7'300'000);
    EXPECT_EQ(ExploreSeconds(0), 3338);
    SetStat(OPTION::EXPLORE_TIME_DOWN, 120'000'000);
    EXPECT_EQ(ExploreSeconds(0), 0);
    SetStat(OPTION::EXPLORE_TIME_DOWN, 0);

    const struct {
        int minutesOfBuff;
        const char *line, *time;
    } cases[] = {{-1, "No buff", "01:00:00"},
                 {40, "Under 1 h", "00:45:00"},
                 {310, "5", "00:45:00"},
                 {53 * 60, "2", "00:45:00"}};
    for (const auto& each : cases) {
        Data().p_buff->explore_buff = ServerNow().AddMinutes(each.minutesOfBuff);
        Tap(In(Attack, "Open/TimeSelect"));
        EXPECT_THAT(TextOf("Popup/TimeSelect/Buff/Label"), testing::HasSubstr(each.line));
        EXPECT_EQ(TextIn(Row("Popup/TimeSelect/Time", 0), "TimeLabel"), each.time);
        Screenshot("ExploreTime");
        PressBack();
    }
}

TEST_F(ExploreTest, RewardsAreRoundedToEvenAndTheBonusComesOnceInAHundred) {
    Model::r_explore& stones = *Data().r_explore_list[0];
    stones.time_weight[0] = 1;
    stones.time[0] = 60;
    for (const auto& [weight, won] : {std::pair{2.5f, 2}, {3.5f, 4}, {2.6f, 3}}) {
        stones.rare_weight[0] = weight;
        EXPECT_EQ(ExploreBaseReward(1, 1, 0).memoryStones, won);
    }
    stones.lv_weight = 2;
    stones.time[0] = 120;
    SetStat(OPTION::EXPLORE_TIME_ADD_MEMORYSTONE, 10'000'000);
    EXPECT_EQ(ExploreBaseReward(3, 10, 0).memoryStones, 198);

    EXPECT_EQ(ExploreBonusFor(1, 100, 50).item, Item::MemoryChest);
    EXPECT_EQ(ExploreBonusFor(1, 100, 51).amount, 10);
    EXPECT_EQ(ExploreBonusFor(1, 101, 50).item, 0);
}
