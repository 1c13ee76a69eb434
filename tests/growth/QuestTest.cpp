/*
 * Tests the quest tab: the income that quests bring in cycles, the offers on their buttons, buying
 * levels through the server, and how the list and the panel behave. Rows are addressed by their
 * index in the table, and time passes by running frames. Amounts that the game announces are
 * caught by a listener and kept in "posted", so a test has to start recording before the step it
 * wants to observe.
 */
#include "GrowthTest.h"
#include "engine/ui/ScrollView.h"

using testing::ElementsAre;

/// A new player has the first quest at level 1. It pays 150 * 1.1 in three seconds.
struct QuestTest : GrowthTest {
    std::vector<BigInteger> posted;

    // Removes the stats a new player already has and sets the gold to 0, so the sums in the tests
    // come from the quests and from Give alone.
    QuestTest() {
        data.p_unit_option_list.clear();
        data.AllOption();
        Post(ORVAN_INFO_UPDATE2);
        SetGold(0);
    }

    // An empty path stands for the row itself, which the tests use to see whether a row is hidden.
    WeakRef<Object> In(int row, std::string_view path) {
        return World::Find("Quest/ScrollView/Table")->Child(row)->Find(path);
    }
    std::string Text(int row, std::string_view path) { return In(row, path)->Get<Label>()->Text(); }
    std::string Offer(int row) {
        return Text(row, "ButtonLevelUp/LabelAddLevelGold") + " for " + Text(row, "ButtonLevelUp/Cost/Label");
    }
    void Buy(int row) { In(row, "ButtonLevelUp")->Get<TouchArea>()->Click(); }
    // Keeps the first parameter of each event of this type, in the order they are posted. Earlier
    // amounts stay in the list until a test clears it.
    void RecordAmounts(EVENT_TYPE type) {
        const auto record = [this](EVENT_TYPE, Component*, const Parameters& parameters) {
            posted.push_back(parameters[0].Big());
        };
        EventManager::Ins().AddListener(type, {&data, record});
    }
    /// Plays this many seconds of a quest: 61 frames each, as a second may end just after the 60th.
    void Seconds(int seconds) { Frames(seconds * 61); }
};

TEST_F(QuestTest, AQuestPaysAtTheEndOfEachCycleWhileItsTabIsClosed) {
    EXPECT_FALSE(IsShown("Quest"));
    EXPECT_EQ(Text(0, "TimeBar/LabelTime"), "00:00:03");
    Seconds(1);
    EXPECT_EQ(Text(0, "TimeBar/LabelTime"), "00:00:02");
    EXPECT_EQ(Gold(), 0);
    Seconds(2);
    EXPECT_EQ(Gold(), 165);
    EXPECT_EQ(Text(0, "TimeBar/LabelTime"), "00:00:03");
    // Two more cycles of three seconds, so three payments of 165 in all.
    Seconds(6);
    EXPECT_EQ(Gold(), 3 * 165) << "and no other quest pays at level 0";
}

TEST_F(QuestTest, WhatAllBringFollowsThePlayersStats) {
    RecordAmounts(GET_GOLD_UPDATE);
    Give(State::OPTION::QUEST_REWARD_UP, 100);
    Give(State::OPTION::QUEST_REWARD_ENHANCE, 10);
    Give(State::OPTION::QUEST_UPGRADE_COST_DOWN, 10);
    Give(State::OPTION::QUEST_TIME_DOWN, 2);
    Give(State::OPTION::QUEST_TIME_DOWN, 2);
    // The amounts are the income per second. 165 in 3 seconds is 55; doubled it is 110, and 10 per
    // cent more makes 121. The cheaper upgrade changes no income and posts nothing. Two seconds
    // less leave a cycle of one second with 363, and the next two can't shorten it further.
    EXPECT_THAT(posted, ElementsAre(110, 121, 363, 363)) << "a cycle takes a second at least";
    Ui().QuestOpen();
    // The price is 280 / 1.1, rounded down. The reward rises from 363 to 398.
    EXPECT_EQ(Offer(0), "+35(1) for 254");
    Post(ORVAN_INFO_UPDATE, {hero});
    Post(COSTUME_ENHANCE);
    // Events that leave the income as it was must not announce it again.
    EXPECT_EQ(posted.size(), 4u);
}

TEST_F(QuestTest, TheBattleHearsOfTheIncomeAlsoWhenTheTabWasOpenedFirst) {
    data.p_account->nickname = data.p_account->player_id; // the battle waits for a name
    Enter("MainScene");
    RecordAmounts(GET_GOLD_UPDATE);
    Ui().QuestOpen();
    Post(ORVAN_INFO_UPDATE, {hero});
    // Exactly one amount is expected, so opening the tab and the hero's stats together may not
    // announce the income twice.
    EXPECT_THAT(posted, ElementsAre(testing::Gt(0)));
}

TEST_F(QuestTest, AButtonOffersAsManyLevelsAsThePlayerCanPay) {
    Ui().QuestOpen();
    EXPECT_EQ(Offer(0), "+16(1) for 280");
    EXPECT_EQ(SpriteOf("Table/PF_Quest/ButtonLevelUp"), "btn_up_off");
    // Without gold the tap buys nothing, so the offer below is still the one for level 1.
    Buy(0);
    SetGold(1000); // 280 + 313 + 350
    EXPECT_EQ(Offer(0), "+16(1) for 280");
    Tap("Quest/Button/100UpButton");
    // Gold limits the step of 100 to three levels. The rewards are rounded down at each level,
    // 165, 181, 199 and 218, so the gain is 53.
    EXPECT_EQ(Offer(0), "+53(3) for 943");
    EXPECT_EQ(SpriteOf("Table/PF_Quest/ButtonLevelUp"), "btn_up_on");
    SetGold(BigInteger::FromText("1" + std::string(100, '0')));
    EXPECT_TRUE(Offer(0).find("(100)") != std::string::npos) << Offer(0);
}

TEST_F(QuestTest, ALevelUpIsPaidAtThePriceOfTheTap) {
    Ui().QuestOpen();
    Tap("Quest/Button/10UpButton");
    SetGold(600);
    RecordAmounts(CONSUM_GOLD_EFFECT);
    // The offer changes while the request runs, as there is suddenly gold for more levels. What is
    // paid must still be the 280 + 313 that the player saw and tapped.
    Buy(0); // 2 levels for 593
    SetGold(100'000);
    EXPECT_NE(Offer(0), "+34(2) for 593");
    ASSERT_TRUE(WaitUntil([&] { return !posted.empty(); }));
    EXPECT_THAT(posted, ElementsAre(593));
    EXPECT_EQ(Text(0, "SpriteLevel/Label"), "Lv.3");

    SetGold(20'000);
    posted.clear();
    // The second quest starts at level 0, and its first level sets its cycle of five seconds
    // going.
    Buy(1);
    ASSERT_TRUE(WaitUntil([&] { return !posted.empty(); }));
    EXPECT_EQ(Text(1, "SpriteLevel/Label"), "Lv.1");
    EXPECT_EQ(Text(1, "TimeBar/LabelTime"), "00:00:05");
    Seconds(1);
    EXPECT_EQ(Text(1, "TimeBar/LabelTime"), "00:00:04");
    EXPECT_FALSE(IsShown("ClickPrevention"));
}

TEST_F(QuestTest, ALostLevelUpCostsNothingAndLeavesTheButtonFree) {
    Ui().QuestOpen();
    SetGold(1000);
    RecordAmounts(CONSUM_GOLD_EFFECT);
    server->host->SetFault("api/Quest/QuestLevelUpEX", {.isRequestLost = true});
    Buy(0);
    EXPECT_TRUE(IsShown("ClickPrevention"));
    ASSERT_TRUE(WaitUntil([&] { return !IsShown("ClickPrevention"); }));
    server->host->SetFault("api/Quest/QuestLevelUpEX", {});
    EXPECT_TRUE(In(0, "ButtonLevelUp")->Get<TouchArea>()->Touchable());
    EXPECT_EQ(Text(0, "SpriteLevel/Label"), "Lv.1");
    // The first quest may pay while the request is being retried, so the gold can be more than
    // 1000 but not less.
    EXPECT_GE(Gold(), 1000);
    EXPECT_THAT(posted, ElementsAre());
}

TEST_F(QuestTest, QuestsAtTheirHighestLevelCanBeHidden) {
    Ui().QuestOpen();
    Tap("Quest/MaxOnOff/Max");
    EXPECT_EQ(Preferences::GetInt("QuestMaxFilter"), 0);
    data.p_quest_list.Find(331001)->quest_level = 500;
    Post(ORVAN_INFO_UPDATE2);
    // The filter is already on, yet a quest that reaches its highest level stays visible until the
    // tab is opened again.
    EXPECT_TRUE(In(0, "LevelMax")->Showing());
    EXPECT_FALSE(In(0, "ButtonLevelUp")->Showing());

    ScrollView& list = *World::Find("Quest/ScrollView")->Get<ScrollView>();
    // Moves the list away from the top, to see that opening the tab keeps its place although a row
    // disappears.
    list.Wheel(-1);
    const float offset = list.Offset();
    EXPECT_GT(offset, 0);
    Ui().QuestOpen();
    EXPECT_FALSE(In(0, "")->Showing());
    EXPECT_TRUE(In(1, "")->Showing());
    EXPECT_EQ(list.Offset(), offset);

    // Unlike opening the tab, the switch takes effect at once and sends the list back to the top.
    for (const bool showsMaxed : {true, false}) {
        Tap("Quest/MaxOnOff/Max");
        EXPECT_EQ(In(0, "")->Showing(), showsMaxed);
        EXPECT_EQ(list.Offset(), 0);
    }
}

TEST_F(QuestTest, TheTabCanBeDrawnUpAndComesDownFromWhereverItIs) {
    const auto height = [](const char* path) { return World::Find(path)->Get<Widget>()->Height(); };
    const auto yOf = [](const char* path) { return World::Find(path)->WorldPosition().y; };
    Ui().QuestOpen();
    const float list = height("Quest/ScrollView"), bar = yOf("UI/ResourceInfo/ResourceInfo"),
                handle = yOf("SceneUpDown");
    // The panel counts as down when its own height, the list, the resource bar and the handle are
    // all back where they began.
    const auto isDown = [&] {
        return height("Quest/BackSprite") == 1060 && height("Quest/ScrollView") == list &&
               yOf("UI/ResourceInfo/ResourceInfo") == bar && yOf("SceneUpDown") == handle;
    };
    for (const char* way : {"handle", "back key", "other tab", "other tab while it slides"}) {
        Tap("Quest/SceneUpDown");
        // Six frames leave the slide unfinished, so the last round closes the panel from somewhere
        // in between.
        Frames(way == std::string("other tab while it slides") ? 6 : 20);
        EXPECT_FALSE(isDown());
        if (way == std::string("handle")) {
            EXPECT_EQ(height("Quest/BackSprite"), 1706);
            EXPECT_EQ(yOf("SceneUpDown"), handle);
            Tap("Quest/SceneUpDown");
        } else if (way == std::string("back key")) {
            Input::Back();
        } else {
            Ui().SaveInfoOpen();
        }
        Frames(20);
        EXPECT_TRUE(isDown()) << way;
        // A drawn-up panel takes the back key, so its entry must be gone however it came down. One
        // left behind would use up a later back key.
        EXPECT_TRUE(SceneManager::Ins().BackButtonList.empty()) << way;
        Ui().QuestOpen();
    }
}
