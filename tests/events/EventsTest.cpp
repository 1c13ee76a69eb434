#include "EventsTest.h"

#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"

// ---- the list

TEST_F(EventsTest, TheListIsAsHighAsTheEventsThatGoOn) {
    Count("r_event_guild_1", 1);
    Sync();
    Tap("TopLeftUI/Event");
    Screenshot("Events");
    EXPECT_EQ(RowCount(banners), 5);
    EXPECT_TRUE(ShowsIn(Row(banners, Guild), "New"));
    EXPECT_FALSE(ShowsIn(Row(banners, Days), "New"));
    PressBack();

    for (const auto& quest : Data().r_event_list) quest->close_time = ServerNow();
    Tap("TopLeftUI/Event");
    EXPECT_EQ(RowCount(banners), 2); // events that stay until all rewards are claimed
    EXPECT_EQ(At(banners).Position().y, 107);
    EXPECT_EQ(At("Event/Panel").Get<Widget>()->Height(), 615);

    Data().p_event_list.clear();
    Ui().EventOpen();
    EXPECT_TRUE(IsShown("Event/Panel/NoEvent"));
    Screenshot("NoEvents");
}

TEST_F(EventsTest, TheBackKeyLeadsOutOfAPanelThatNeverCame) {
    SetFault("api/Event/GetEventDataEX", lost);
    for (const Banner banner : {Guild, Days}) {
        OpenEvent(banner);
        PressBack();
        EXPECT_TRUE(IsShown(banners));
    }
    SetFault("api/Event/GetEventDataEX", late);
    OpenEvent(Points);
    PressBack();
    SetFault("api/Event/GetEventDataEX", works);
    EXPECT_TRUE(IsAllClosed());
    Tap("TopLeftUI/Event");
    EXPECT_FALSE(IsShown("Event/MonthMission"));
}

TEST_F(EventsTest, ASecondTapOnABannerClosesNothingWhileItsPanelLoads) {
    constexpr auto call = "api/Event/GetEventDataEX";
    Tap("TopLeftUI/Event");
    const Vec2 banner = At(banners).Child(Guild)->WorldPosition();
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) Touch(banner), Play(0.6);
    };
    SetFault(call, late);
    tap(2);
    SetFault(call, works);
    EXPECT_TRUE(IsShown("Event/Guild"));
    PressBack();

    SetFault(call, lost);
    tap(1);
    PlayUntil([] { return !DataUpdateManager::Ins().is_commu; });
    tap(1);
    EXPECT_TRUE(IsAllClosed()) << "there is nothing left to wait for";
}

// ---- quests

TEST_F(EventsTest, EachResultOfAClaimHasItsMessage) {
    constexpr auto quests = "Event/Guild/ScrollView/Grid";
    Count("r_event_guild_1", 1);
    Count("r_event_guild_2", 400);
    OpenEvent(Guild);
    Screenshot("GuildEvent");
    EXPECT_EQ(TextIn(Row(quests, 1), "Progress/Label"), "400 / 1000");
    const std::pair<int, const char*> refusals[] = {{0, "There is no such mission."},
                                                    {-1, "You have this reward already."},
                                                    {-2, "Not finished yet."},
                                                    {-3, ""}};
    for (const auto& [code, message] : refusals) {
        SetFault(claim, {.missingTable = "p_event", .refusal = code});
        EXPECT_EQ(Claim(Row(quests, 0)), message);
    }
    SetFault(claim, lost);
    EXPECT_EQ(Claim(Row(quests, 0)), "Something went wrong. Please try again.");
    SetFault(claim, works);
    At(mailMark).SetActive(false);
    EXPECT_EQ(Claim(Row(quests, 0)), inMailbox);
    EXPECT_TRUE(At(mailMark).Active());
    EXPECT_EQ(TextIn(Row(quests, 0), "Status"), "Done");
    CloseAll();
}

TEST_F(EventsTest, TheDevicesKillsFinishADaysMissionAndLaterDaysAreLocked) {
    Data().mission_count.CountMonsterKill(400);
    Count("r_event_day_quest", 20);
    OpenEvent(Days);
    EXPECT_EQ(TextIn(Row(dayMissions, 0), "Progress/Label"), "300 / 300");
    EXPECT_EQ(Claim(Row(dayMissions, 0)), inMailbox);
    EXPECT_EQ(TextOf("Event/Mission/Main/Progress/Label"), "1 / 4");
    Screenshot("DayEvent");

    Tap(Row(days, 2));
    Screenshot("DayEventLocked");
    EXPECT_TRUE(IsShown("Event/Mission/LockPanel"));
    EXPECT_EQ(TextIn(Row(dayMissions, 0), "Status"), "Locked");
    EXPECT_EQ(TextOf("Event/Mission/Main/Progress/Label"), "0 / 4");
    CloseAll();

    Restart(TimeSpan::FromDays(1));
    while (!CanTap("TopLeftUI/Event")) PressBack(); // the reward for the offline time
    OpenEvent(Days);
    EXPECT_EQ(TextOf("Event/Mission/Clear/Title"), "Days 1–2 are open");
    EXPECT_EQ(Row(days, 0).Get<Sprite>()->SpriteName(), "clear_icon"); // selected: the first open day

    CloseAll();
    ChangeAccount([](Server::Account& account) {
        Server::Json& firstDay = Server::GetRow(account["p_event"], "event_quest_id", 86010105);
        firstDay["cur_cnt"] = firstDay["target_cnt"];
        firstDay["get_reward"] = int(Model::REWARD_STATE::COMPLETE);
    });
    OpenEvent(Days);
    SetFault(claim, late);
    Claim(At("Event/Mission/Main"));
    EXPECT_TRUE(MakesSound([&] { SetFault(claim, works); })) << "the next day is chosen";
}

TEST_F(EventsTest, ALateClaimLeavesThePlayerAtTheDayChosenSince) {
    ChangeAccount([](Server::Account& account) {
        Server::Json& firstDay = Server::GetRow(account["p_event"], "event_quest_id", 86010105);
        firstDay["cur_cnt"] = firstDay["target_cnt"];
        firstDay["get_reward"] = int(Model::REWARD_STATE::COMPLETE);
    });
    Restart(TimeSpan::FromDays(1));
    while (!CanTap("TopLeftUI/Event")) PressBack(); // the reward for the offline time
    OpenEvent(Days);
    SetFault(claim, late);
    Tap(*At("Event/Mission/Main").Find("Button"));
    Tap(Row(days, 4));
    EXPECT_FALSE(MakesSound([&] { SetFault(claim, works); }));
    EXPECT_EQ(Row(days, 4).Get<Sprite>()->SpriteName(), "clear_icon") << "still selected";
}

TEST_F(EventsTest, ARedDotShowsOnceTheKillsForARewardAreMade) {
    constexpr auto dot = "TopLeftUI/Event/Dot";
    OpenEvent(Points);
    EXPECT_EQ(Claim(Row(pointQuests, 0)), inMailbox); // for signing in
    CloseAll();
    Play(1);
    EXPECT_FALSE(IsShown(dot));
    Data().mission_count.CountMonsterKill(300);
    Sync();
    Play(1);
    EXPECT_TRUE(IsShown(dot));
}

TEST_F(EventsTest, KillsOfYesterdayFinishNoMission) {
    const auto firstMission = EventQuests(GameEvent::Days).front();
    Data().mission_count.CountMonsterKill(400);
    EXPECT_EQ(ProgressOf(*firstMission).state, QuestProgress::Claimable);
    Data().serverTime->reset_time = Data().p_reset->reset_time;
    EXPECT_EQ(ProgressOf(*firstMission).state, QuestProgress::Ongoing);
    EXPECT_EQ(ProgressOf(*firstMission).count, 0);
}

TEST_F(EventsTest, TheLevelEventPaysAtItsLevelAndThenLeavesTheList) {
    constexpr auto button = "Artifact/Sub/RewardButton", report = "api/Event/EventCheckEX";
    Data().p_account->player_level = 20;
    OpenEvent(Level);
    EXPECT_FALSE(IsShown(button));
    PressBack();
    Data().p_account->player_level = 70;
    OpenEvent(Level);
    Screenshot("LevelEvent");
    EXPECT_EQ(TextOf("Artifact/Sub/Progress/Label"), "30/30");
    SetFault(report, lost);
    Tap(button);
    EXPECT_EQ(TakeMessage(), "Not finished yet.");
    SetFault(report, works);
    Tap(button);
    EXPECT_EQ(TakeMessage(), inMailbox);
    EXPECT_TRUE(IsShown(banners));
    EXPECT_EQ(RowCount(banners), 4);
    CloseAll();
}

// ---- the point store

struct PointStoreTest : EventsTest {
    static constexpr auto buy = "api/Event/BuyEventShopEX", confirm = "BuyConfirm/ConfirmButton";

    void OpenStore(int points) {
        SetBalance(Item::EventPoint, points);
        OpenEvent(Points);
        Screenshot("PointEvent");
        Tap("MonthMission/Banner/Button");
    }
    void Choose(int row) { Tap(*Row(products, row).Find("BuyButton")); }
    std::string CountAfter(const std::string& button) {
        Tap("BuyConfirm/BuyCount/" + button);
        return TextOf("BuyConfirm/BuyCount/BG/Label");
    }
};

TEST_F(PointStoreTest, PointsAndTheLimitBoundAPurchase) {
    constexpr int essence = 0, tickets = 3; // rows: ten are sold for 100 points each, and five for 150
    OpenStore(1000);
    Choose(tickets);
    EXPECT_EQ(CountAfter("Minus"), "1");
    EXPECT_EQ(CountAfter("MaxPlus"), "5");
    EXPECT_EQ(CountAfter("Plus"), "5");
    Screenshot("PointConfirm");
    Tap(confirm);
    EXPECT_EQ(TakeMessage(), inMailbox);
    for (const char* balance : {"MonthMission/Banner/ResourceBG/Label", "PointStore/ResourceBG/Label"})
        EXPECT_EQ(TextOf(balance), "250");
    EXPECT_EQ(TextIn(Row(products, tickets), "Stock/BuyCount"), "[373c50]Left [-][007d61](0/5)");
    EXPECT_FALSE(CanTap(*Row(products, tickets).Find("BuyButton")));
    Screenshot("PointStore");

    Choose(essence);
    EXPECT_EQ(CountAfter("MaxPlus"), "2");
    EXPECT_EQ(CountAfter("MaxMinus"), "1");
    for (const char* layer : {"PointStore/BuyConfirm", "MonthMission/PointStore", "Event/MonthMission"}) {
        EXPECT_TRUE(IsShown(layer));
        PressBack();
        EXPECT_FALSE(IsShown(layer));
    }
}

TEST_F(PointStoreTest, TheButtonWorksAgainWhateverBecameOfAPurchase) {
    OpenStore(100);
    const std::pair<Server::Fault, const char*> failures[] = {
        {lost, "Something went wrong. Please try again."},
        {Refused(-1), "You don't have enough lanterns."},
        {Refused(-4), "This is sold out."}};
    for (const auto& [fault, message] : failures) {
        SetFault(buy, fault);
        Choose(0);
        Tap(confirm);
        EXPECT_EQ(TakeMessage(), message);
    }
    SetFault(buy, works);
    SetFault("api/Event/GetEventDataEX", late);
    DataUpdateManager::Ins().GetEventData({});
    Choose(0);
    Tap(confirm); // does nothing while the other request runs
    SetFault("api/Event/GetEventDataEX", works);
    Tap(confirm);
    EXPECT_EQ(TakeMessage(), inMailbox);
    EXPECT_EQ(ServerBalance(Item::EventPoint), 0);
}

TEST_F(PointStoreTest, WhatIsOpenBeginsTheNewDay) {
    constexpr int essence = 0, tickets = 3, theVisit = 0;
    const auto beginNewDay = [this](const std::function<void()>& meanwhile) {
        SetFault("api/User/UserDayResetEX", late);
        Skip(TimeSpan::FromDays(1));
        Play(1);
        meanwhile();
        SetFault("api/User/UserDayResetEX", works);
        Play(2);
    };
    OpenStore(1000);
    PressBack();
    EXPECT_EQ(Claim(Row(pointQuests, theVisit)), inMailbox);
    Tap("MonthMission/Banner/Button");
    Choose(tickets);
    Tap("BuyConfirm/BuyCount/MaxPlus");
    Tap(confirm);
    EXPECT_EQ(TakeMessage(), inMailbox);
    beginNewDay([&] {
        Choose(essence);
        Tap(confirm);
    });
    EXPECT_EQ(TakeMessage(), inMailbox);
    EXPECT_TRUE(CanTap(*Row(products, tickets).Find("BuyButton")));
    PressBack();
    EXPECT_EQ(Claim(Row(pointQuests, theVisit)), inMailbox);
    PressBack();

    EXPECT_FALSE(ShowsIn(Row(banners, Points), "New"));
    SetFault("api/Event/GetEventDataEX", late);
    beginNewDay([] {});
    for (const Banner banner : {Guild, Days, Points, Cards}) {
        EXPECT_FALSE(MakesSound([&] { OpenEvent(banner); }));
        EXPECT_TRUE(IsShown(banners)) << "its panel would never come";
    }
    SetFault("api/Event/GetEventDataEX", works);
    EXPECT_TRUE(ShowsIn(Row(banners, Points), "New"));
    OpenEvent(Days);
    EXPECT_EQ(TextOf("Event/Mission/Clear/Title"), "Days 1–3 are open");
    beginNewDay([] {});
    EXPECT_EQ(TextOf("Event/Mission/Clear/Title"), "Days 1–4 are open");
    EXPECT_FALSE(ShowsIn(Row(days, 3), "Lock"));
    CloseAll();
}

// ---- cards

struct CardsTest : EventsTest {
    static constexpr auto pick = "api/Event/Event_Card_SelectEX", turnsLeft = "Card/Banner/Count/Label";

    void OpenBoard(int step, int turns) {
        ChangeAccount([=](Server::Account& account) {
            account.FindOrAddSingleRow("p_event_card_data") = {
                {"event_id", GameEvent::Cards}, {"select_count", turns}, {"today_count", 0}, {"step", step}};
        });
        OpenEvent(Cards);
    }
};

TEST_F(CardsTest, AMissTurnsBackAndAPairStays) {
    OpenBoard(1, 5);
    EXPECT_EQ(TurnPair(1), inMailbox);
    TurnCard(PairOf(2)[0]);
    TurnCard(PairOf(3)[0]);
    EXPECT_EQ(FacesUp(), 4);
    Screenshot("CardEvent");
    PressBack(); // does nothing while the cards turn
    Play(1.2);
    EXPECT_EQ(FacesUp(), 2);

    const Server::Fault unreadable{.lists = {{"p_event_card_data", Server::Json::array()}}, .isDryRun = true};
    for (const Server::Fault& fault : {lost, Refused(0), unreadable}) {
        SetFault(pick, fault);
        TurnCard(PairOf(2)[0]);
        EXPECT_EQ(FacesUp(), 2);
    }
    ExpectErrors(2);
    SetFault(pick, works);
    EXPECT_EQ(TurnPair(2), ""); // only one pick was left
    EXPECT_EQ(TextOf(turnsLeft), "0");
    EXPECT_EQ(RequestCount(pick), 7 + tries);

    Tap("Card/Banner/Button");
    Screenshot("CardRewards");
    EXPECT_EQ(TextIn(Row("Reward_Step/Grid", 7), "Type"), "Board 8 cleared");
    EXPECT_THAT(TextIn(Row("Reward_Count/Grid", 8), "Label"), testing::EndsWith(" 180 "));
    CloseAll();
}

TEST_F(CardsTest, TheLastBoardEndsTheEvent) {
    constexpr auto over = "You have seen it all. Well done!";
    OpenBoard(8, 30);
    for (int kind = 1; kind < 9; ++kind) TurnPair(kind);
    EXPECT_EQ(TurnPair(9), over);
    Screenshot("CardsOver");
    EXPECT_EQ(TextOf("Card/Banner/Step/Label"), "8");
    TurnCard(0);
    EXPECT_EQ(TakeMessage(), over);
    CloseAll();
}

TEST_F(EventsTest, ThePanelsSpeakJapanese) {
    Preferences::SetText("GameLang", "ja");
    Restart();
    for (const Banner banner : {Days, Points, Cards}) {
        OpenEvent(banner);
        Screenshot("Japanese" + std::to_string(banner));
        PressBack();
    }
    Screenshot("JapaneseEvents");
    EXPECT_EQ(TextIn(Row(banners, Points), "Upper"), "提灯祭り");
}
