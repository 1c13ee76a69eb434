/*
 * Exercises the rules for gold, rewards, random goods, texts, messages and mission counters. The
 * tests fill the fixture's shared DataManager or Preferences directly, call a rule, and compare
 * its result or the calls that FakeServer has recorded. Calls and preferences pile up within a
 * test, so the order of the steps matters, and a test clears server.calls before it looks at a new
 * step alone.
 */
#include "StateTest.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/TextRules.h"

using testing::ElementsAre;

struct RulesTest : StateTest {};

TEST_F(RulesTest, GoldItemsFollowTheBattleAndTheBonuses) {
    using enum State::OPTION;
    Data().shopGold = 1000;
    EXPECT_EQ(CalcGoldShopItem(1), 0);
    EXPECT_EQ(CalcGoldShopItem(4), 2020); // one percent more, even without any bonus
    // Each bonus adds 50 %, and the factors multiply.
    for (const auto option : {QUEST_REWARD_UP, MONSTER_KILL_GOLD_UP, BOSS_KILL_GOLD_UP, GOLDGIA_KILL_GOLD_UP})
        data.p_unit_option_list.push_back(std::make_shared<Model::p_option>(option, 50'000'000, 1, 0));
    data.AllOption();
    // 10 is one percent of 1000, 51 is the basic percent plus one bonus of 50, and 27 / 8 is 1.5
    // cubed for the other three. From left to right the integers give 13770 / 8 = 1721, so the
    // result is 2721; brackets around 27 / 8 would make it 3.
    EXPECT_EQ(CalcGoldOption(1000), 1000 + 10 * 51 * 27 / 8);
}

TEST_F(RulesTest, RewardsCountForTheirMissions) {
    Model::List<Model::reward_item> rewards;
    for (const auto& [item, count] : std::vector<std::pair<int, int>>{{Item::Dia, 5},
                                                                      {Item::Dia, 7},
                                                                      {Item::Elixir, 2},
                                                                      {Item::Gold, 3},
                                                                      {710201, 1},
                                                                      {710207, 1},
                                                                      {710214, 4},
                                                                      {710216, 100},
                                                                      {710222, 5},
                                                                      {710223, 100},
                                                                      {710226, 6}})
        rewards.push_back(std::make_shared<Model::reward_item>(item, count));
    CountMission(rewards);
    EXPECT_EQ(data.mission_count.total_dia_get_count, 12);
    EXPECT_EQ(data.mission_count.total_elixir_get_count, 2);
    EXPECT_EQ(data.mission_count.total_gold_get_count, 3);
    // Eleven rewards lead to three calls, because counts are added up for each mission before they
    // are sent. Guild mission 7304 gets 5 + 6 from items 710222 and 710226, while the two counts
    // of 100, for 710216 and 710223, turn up in no call.
    EXPECT_THAT(server.calls, ElementsAre("mission 810221 2", "mission 810225 4", "guild 7304 11"));

    server.calls.clear();
    CountMission({std::make_shared<Model::reward_item>(Item::FrogCoin, 9)});
    // One reward can count in several places: here a mission, a guild mission and an event.
    EXPECT_THAT(server.calls, ElementsAre("mission 810104 9", "guild 7303 9", "event add 86010113 9"));
}

TEST_F(RulesTest, EachItemIsReportedOnce) {
    SetItem(Item::MemoryStone, 1, 50);
    Model::List<Model::reward_item> rewards;
    for (const auto& [item, count] : std::vector<std::pair<int, int>>{{Item::MemoryStone, 20'000},
                                                                      {Item::FrogCoin, 2},
                                                                      {0, 1},
                                                                      {Item::MemoryStone, 5},
                                                                      {Item::FrogCoin, 3}})
        rewards.push_back(std::make_shared<Model::reward_item>(item, count));
    const auto lines = RewardLines(rewards);
    // Item 0 gets no line, and the two repeated items are merged. ASSERT stops the test here,
    // since the lines below are read by index.
    ASSERT_EQ(lines.size(), 2u);
    // The balance of 50 is included: 50 + 20000 + 5. The short form cuts 20.055 thousands to two
    // decimals.
    EXPECT_EQ(lines[0].reward_amount, "20055");
    EXPECT_EQ(lines[0].log_reward_amount, "20.05a");
    // Frog coins, 2 + 3, are reported in reward_amount_dia, and the ordinary amount stays "0".
    EXPECT_EQ(lines[1].reward_amount_dia, 5);
    EXPECT_EQ(lines[1].reward_amount, "0");
}

TEST_F(RulesTest, RandomGoodsFollowTheirRates) {
    Model::r_shop shop;
    shop.shop_id = 3;
    shop.random_goods_range = 99; // more than a product has slots
    shop.item_id = {11, 12, 13};
    shop.item_amount = {1, 1, 1};
    EXPECT_EQ(GetRandomShopItemReward(shop, 5), 0); // no rates at all
    // The first rate is for two pieces of item 11, but the product's slot holds one, so it must
    // match no slot. Item 12 has no rate at all.
    for (const auto& [item, amount, rate] : {std::tuple(11, 2, 50.f), {11, 1, 12.3456f}, {13, 1, 70.f}}) {
        auto row = std::make_shared<Model::r_shop_reward_rate>();
        row->item_id = item;
        row->item_amount = amount;
        row->rate = rate;
        data.r_shop_reward_rate_list[3].push_back(row);
    }
    // A roll has 1000 steps to a percent, and the result is the index of a slot. Slot 0 reaches to
    // 12345.6, and slot 2 adds 70 percent and reaches to 82345.6. Were the unmatched 50 percent
    // counted, 12346 would still fall into slot 0. Beyond the last rate the result is 0 again.
    EXPECT_EQ(GetRandomShopItemReward(shop, 12'345), 0);
    EXPECT_EQ(GetRandomShopItemReward(shop, 12'346), 2);
    EXPECT_EQ(GetRandomShopItemReward(shop, 82'345), 2);
    EXPECT_EQ(GetRandomShopItemReward(shop, 82'346), 0);
}

TEST_F(RulesTest, TextsForOthersAreChecked) {
    auto banned = std::make_shared<Model::r_ng_word_chat>();
    banned->word = "Bad";
    data.r_ng_word_chat_list = {banned};
    // "bad" passes because banned words are compared with their case, and "so Bad it is" fails
    // because they are found inside longer texts.
    for (const char* good : {"Hello 123", "こんにちは", "アーヴ", "你好　々", "bad", "a\tb"})
        EXPECT_TRUE(CheckNGWord(good)) << good;
    // Blank texts, Hangul, punctuation, emoji and accented letters are refused, and so is the byte
    // 0xff, which cannot occur in UTF-8.
    for (const char* refused : {"", "   ", "안녕", "hi!", "so Bad it is", "😀", "é", "a\xff"})
        EXPECT_FALSE(CheckNGWord(refused)) << refused;
}

TEST_F(RulesTest, MessagesFollowTheLanguageAndTakeValues) {
    auto row = std::make_shared<Model::r_translation>();
    row->kr = "#value1개 중 #value2";
    row->en = "#value2 of #value1, #value3";
    data.r_translation_dic["COUNT"] = row;
    // The language stays set after the call, so the first message below, asked for before any say,
    // shows the text used when none is chosen.
    const auto say = [](const char* language, const char* key, std::vector<std::string> values = {}) {
        Preferences::SetText("GameLang", language);
        return Message::GetMessage(key, values);
    };
    EXPECT_EQ(Message::GetMessage("COUNT", {"3", "4"}), "3개 중 4");
    // Values are placed by their number, not by their position in the text. A placeholder without
    // a value stays as it is, while an empty value removes it, as in the next line.
    EXPECT_EQ(say("en", "COUNT", {"3", "4"}), "4 of 3, #value3");
    EXPECT_EQ(say("fr", "COUNT", {"3", "4", ""}), "4 of 3, ");
    // The row has no Japanese text. With values the key itself is returned, without values an
    // empty text.
    EXPECT_EQ(say("ja", "COUNT", {"3"}), "COUNT");
    EXPECT_EQ(say("ja", "COUNT"), "");
    EXPECT_EQ(say("ja", "NO_SUCH_KEY", {"3"}), "NO_SUCH_KEY");
    EXPECT_EQ(say("en", "GO_TO_UPDATE"), "");
    // The test adds no row for COMMON_QUIT or GO_TO_UPDATE, yet both have texts in some languages.
    EXPECT_EQ(say("zh-TW", "COMMON_QUIT"), "結尾");
    EXPECT_EQ(say("ko", "GO_TO_UPDATE", {"3"}), "업데이트");

    Model::r_option option;
    option.option_text_tk = "ATTACK";
    EXPECT_EQ(Message::GetOptionMsg(option, 25), "ATTACK 25");
    option.option_value = 1;
    EXPECT_EQ(Message::GetOptionMsg(option, 25), "ATTACK 25%");
}

TEST_F(RulesTest, MissionCountersStartFromWhoeverIsFurtherOn) {
    const auto mission = [](int id, const char* count) {
        auto row = std::make_shared<Model::p_mission>();
        row->mission_id = id;
        row->current_count = count;
        return row;
    };
    Preferences::SetText("today_monster_kill_count", "40");
    Preferences::SetText("total_gold_get_count", "500");
    Preferences::SetText("total_dia_get_count", "500");
    const Model::mission_count counts(
        {mission(810206, "300"), mission(810207, "900"), mission(810211, "9"), mission(810211, "10")});
    // No row for mission 810107 was passed, so the stored 40 is dropped and 0 is written back.
    // With such a row, as further below, the larger of 40 and 30 is kept.
    EXPECT_EQ(counts.today_monster_kill_count, 0); // a new day
    EXPECT_EQ(counts.total_gold_get_count, 500);
    EXPECT_EQ(counts.total_dia_get_count, 900);
    EXPECT_EQ(counts.golem_kill_count, 10);
    EXPECT_EQ(Preferences::GetText("today_monster_kill_count"), "0");
    EXPECT_EQ(Preferences::GetText("total_dia_get_count"), "900");

    Preferences::SetText("today_monster_kill_count", "40");
    Model::mission_count today({mission(810107, "30")});
    EXPECT_EQ(today.today_monster_kill_count, 40);
    today.DayReset();
    today.CountMonsterKill(1);
    today.CountMonsterKill(1);
    today.CountGolemKill(30);
    EXPECT_EQ(Preferences::GetText("today_monster_kill_count"), "2");
    // Two monster kills lead to one mission call, and golem kills are sent as a total.
    EXPECT_THAT(server.calls, ElementsAre("mission 810107 1", "total 810211 30"));
    // Both kinds of kill count for the guild: 1 + 1 + 30.
    EXPECT_EQ(data.GuildMissionMonsterKill(), 32);
}
