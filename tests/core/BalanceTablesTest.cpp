/*
 * Checks the generated balance tables against values worked out by hand, then the tool's buttons
 * that post them. The upload tests replace the server with a fake one that records each path and
 * body.
 */
#include "core/tool/BalanceTables.h"

#include "StateTest.h"
#include "engine/UiTest.h"

using namespace BalanceTables;
using testing::ElementsAre;

TEST(BalanceTablesTest, HeroTables) {
    const auto costs = OrvanCosts(500, 1.048f, 6001);
    ASSERT_EQ(costs.size(), 6001u);
    EXPECT_EQ(costs[0].cost, "500");
    // 500 x 1.048 = 524. Index 0 is level 1, so the last of the 6001 rows is level 6001.
    EXPECT_EQ(costs[1].cost, "524");
    EXPECT_EQ(costs[6000].level, 6001);

    const auto stats = OrvanStats();
    ASSERT_EQ(stats.size(), 20'000u);
    EXPECT_EQ(stats[0].hp, "4000");
    // Each level up to 9 adds 400: 4000 + 8 x 400 = 7200.
    EXPECT_EQ(stats[8].hp, "7200");
    EXPECT_EQ(stats[9].hp, "8037");  // 400 x 2.0925
    EXPECT_EQ(stats[10].hp, "8487"); // each level adds 450 from here on
}

TEST(BalanceTablesTest, QuestsAndJewels) {
    Model::r_quest quest;
    quest.quest_id = 3;
    quest.quest_cost = 1.5f;
    quest.quest_cost_num = 2;
    quest.quest_reward = 0.0009f;
    quest.quest_reward_num = 1;
    const auto rows = QuestCosts(quest);
    ASSERT_EQ(rows.size(), 1001u);
    // The second number counts factors of a thousand: 1.5 with 2 gives 1500000.
    EXPECT_EQ(rows[0].cost, "1500000");
    EXPECT_EQ(rows[1].cost, "1521000");
    // 0.0009 with 1 is 0.9, which is written as 0 because fractions are cut off.
    EXPECT_EQ(rows[0].reward, "0");
    EXPECT_EQ(rows[1].reward, "0");
    EXPECT_EQ(rows[2].reward, "1");

    Model::r_treasure jewel;
    jewel.cost = 100;
    jewel.cost_glowth = 1.1f;
    jewel.max_level = 3;
    const auto costs = TreasureCosts(jewel);
    ASSERT_EQ(costs.size(), 3u);
    // Two steps of growth: 100 x 1.1 x 1.1 = 121.
    EXPECT_EQ(costs[2].cost, "121");
    EXPECT_EQ(costs[2].reward, "");
}

struct BalanceUploadTest : UiTest {
    FakeServer& server = World::Persistent().NewChild("server")->Add<FakeServer>();
    // Must happen before the first tap, or the posts would not reach the fake server.
    BalanceUploadTest() { ServerCalls::Provide(&server); }
};

TEST_F(BalanceUploadTest, EachButtonPostsItsTables) {
    Load("tool/BalanceUpload");
    Tap("Button1");
    Tap("Button1");
    Tap("Button2");
    Tap("Button3"); // no quests here
    Data().r_treasure_list = {std::make_shared<Model::r_treasure>(), std::make_shared<Model::r_treasure>()};
    // One post for each treasure, so two here.
    Tap("Button4");
    Tap("Button5");
    EXPECT_THAT(server.calls, ElementsAre("api/Value/InsertOrvanCostData", "api/Value/InsertOrvanCostData",
                                          "api/Value/InsertOrvanStatData", "api/Value/InsertTreasureCostData",
                                          "api/Value/InsertTreasureCostData", "api/Test/TestEX"));
    // After two taps the list holds the 6001 rows twice. Index 6002 is thus the second row of the
    // second run, level 2 again.
    EXPECT_EQ(server.posted[1]["levelcost"].size(), 12'002u);
    EXPECT_EQ(server.posted[1]["levelcost"][6002].dump(), R"({"level":2,"cost":"524"})");
    EXPECT_EQ(server.posted[5].dump(), R"({"player_uid":1})");
}
