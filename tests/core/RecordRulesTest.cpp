/*
 * Builds single records from small JSON rows and checks the rules they apply while being read,
 * written or asked about. Most tests write a record out, change a few columns and read the row
 * back, so that the result depends on those columns alone. The last test also fills reference
 * tables in the shared data manager, because the limits of some columns come from there, and
 * empties them afterwards.
 */
#include "core/state/DataManager.h"
#include "engine/Clock.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace Model;

// What single record types do besides reading their columns.

namespace {

/// A record from a row, given as JSON.
template <class Record> std::shared_ptr<Record> From(const std::string& row) {
    // Reading through a whole document takes the same path as a server reply, including the errors
    // for columns that are missing or out of range.
    return Document(R"({"rows": [)" + row + "]}").Single<Record>("rows");
}

/// A row of the record as it is now, with some columns changed.
template <class Record> std::string RowOf(const Record& record, const nlohmann::ordered_json& changes) {
    nlohmann::ordered_json row = ToJson(record);
    // A key the record does not write is added rather than replaced, so a row may hold both
    // spellings of a column, as Cur_Stage and cur_stage do below.
    for (const auto& [key, value] : changes.items()) row[key] = value;
    return row.dump();
}

} // namespace

TEST(RecordRules, ItemsKeepTheirCountByMark) {
    // Mark 0 keeps the count in amount, marks 1 and 2 keep it in amountList. Where the row has an
    // amountList of its own, that one wins: 30, not 25. The unused field is 0, which is why the
    // two can simply be added for the expected text.
    const struct {
        const char* row;
        int amount, amountList;
    } cases[] = {
        {R"({"item_id": 1, "item_mark": 0, "item_category": 2, "amount": 25})", 25, 0},
        {R"({"item_id": 1, "item_mark": 1, "item_category": 2, "amount": 25})", 0, 25},
        {R"({"item_id": 1, "item_mark": 2, "item_category": 2, "amount": 25, "amountList": "30"})", 0, 30},
    };
    for (const auto& [row, amount, amountList] : cases) {
        auto item = From<p_item>(row);
        EXPECT_EQ(item->amount, amount) << row;
        EXPECT_EQ(item->amountList, amountList) << row;
        EXPECT_EQ(ADD_ITEM_LIST_TABLE(*item).amount, std::to_string(amount + amountList)) << row;
    }

    p_item held;
    held.amountList = 7;
    Document reply(R"({"p_item": [{"item_id": 1, "item_mark": 0, "item_category": 2, "amount": 25}]})");
    // Setting an item with mark 0 writes amount and leaves the amountList of the held item alone.
    held.SetItem(reply.Table("p_item")[0]);
    EXPECT_EQ(held.amount, 25);
    EXPECT_EQ(held.amountList, 7);
}

TEST(RecordRules, LocalCopiesAreReadBack) {
    p_stage stage;
    stage.continent_id = 2;
    stage.cur_stage = 5;
    stage.player_uid = 9;
    EXPECT_EQ(ToJson(stage).dump(),
              R"({"Continent_Id":2,"Chapter":0,"Cur_Stage":5,"boss_kill":0,"player_uid":9})");
    EXPECT_EQ(From<p_stage>(ToJson(stage).dump())->cur_stage, 5);
    // The row now has Cur_Stage 5 and cur_stage 6, and the lower-case name is preferred.
    EXPECT_EQ(From<p_stage>(RowOf(stage, {{"cur_stage", 6}}))->cur_stage, 6);

    p_info info;
    // The number is beyond the signed 64-bit range, so it survives only if it is not written
    // through such a type.
    info.monster_kill = BigInteger::FromText("12345678901234567890");
    info.ban_end_time = DateTime(2021, 3, 1, 12);
    auto copy = From<p_info>(ToJson(p_info_save(info, 9)).dump());
    EXPECT_EQ(copy->monster_kill, info.monster_kill);
    EXPECT_EQ(copy->ban_end_time, info.ban_end_time);
}

TEST(RecordRules, MissingColumnsOfInfoAndChatHaveDefaults) {
    nlohmann::ordered_json row = ToJson(p_info());
    // Erasing the keys makes the columns missing, which is not the same as leaving them at the
    // defaults that ToJson writes.
    for (const char* key : {"guild_raid_ticket", "frog_shop_ad", "frog_ad_time"}) row.erase(key);
    auto info = From<p_info>(row.dump());
    EXPECT_EQ(info->guild_raid_ticket, 1);
    EXPECT_EQ(info->frog_ad_time, DateTime::Since1970(Clock::DeviceTime()));

    row = ToJson(p_chat_data());
    for (const char* key : {"ranking", "country", "isSystemMessage"}) row.erase(key);
    // The second argument is the country for messages that do not carry one; in the next test the
    // message has its own, ko, and ja is not used.
    auto message = p_chat_data::FromMessage(R"({"chatSend":[)" + row.dump() + "]}", "ja");
    EXPECT_EQ(message->isSystemMessage, 1);
    EXPECT_EQ(message->country, "ja");
}

TEST(RecordRules, ChatMessagesTravelAsText) {
    p_chat_data message;
    // Quotes, a line break and letters beyond ASCII have to pass through the escaping unharmed.
    message.chat_text = "\"안녕\"\n";
    message.country = "ko";
    message.chat_time = DateTime(2021, 3, 1, 12);
    std::string text = message.Message();
    EXPECT_TRUE(text.starts_with(R"({"chatSend":[{"player_uid":0,)")) << text;
    // Chat times are written month first, unlike the dates of other records: 03/01/2021 is the
    // first of March.
    EXPECT_NE(text.find(R"("chat_time":"03/01/2021 12:00:00")"), std::string::npos) << text;
    EXPECT_EQ(ToJson(*p_chat_data::FromMessage(text, "ja")), ToJson(message));
}

TEST(RecordRules, ServerStatesAreCounted) {
    auto state = From<bl_server_state>(R"({"server1_active": 1, "server3_active": 0, "server2_active": 2})");
    // The states are placed by the number in the column name, not by their order in the row:
    // server3 comes second there but last here.
    EXPECT_EQ(state->server_active, (std::vector{1, 2, 0}));
    EXPECT_THROW(From<bl_server_state>(R"({"server1_active": 1, "other": 0})"), JsonError);
}

TEST(RecordRules, RankingsTakeTheFirstLevelThatIsThere) {
    b_guild_raid_ranking line;
    // The player's level goes before the guild's if both are there. A null counts as not there, so
    // the next case falls back to 4.
    EXPECT_EQ(From<b_guild_raid_ranking>(RowOf(line, {{"player_level", 3}, {"guild_level", 4}}))->guild_level,
              3);
    EXPECT_EQ(
        From<b_guild_raid_ranking>(RowOf(line, {{"player_level", nullptr}, {"guild_level", 4}}))->guild_level,
        4);
}

TEST(RecordRules, MissionsShowTheirProgress) {
    // The unit counts steps of a thousand on the target: 1500 / (3 * 1000) = 0.5. The ratio is cut
    // to hundredths, 1 / 3 giving 0.33, and is not capped at 1: with unit 6 the last case is 10^20
    // / 10^18 = 100.
    const struct {
        const char* count;
        int target, unit;
        float ratio;
    } cases[] = {
        {"50", 100, 0, 0.5f}, {"1", 3, 0, 0.33f}, {"1500", 3, 1, 0.5f}, {"100000000000000000000", 1, 6, 100}};
    for (const auto& [count, target, unit, ratio] : cases) {
        p_mission mission;
        mission.current_count = count;
        mission.target_count = target;
        mission.target_count_unit = unit;
        EXPECT_FLOAT_EQ(mission.GetProgressRatio(), ratio) << count;
    }

    p_mission mission;
    mission.target_count = 5;
    mission.target_count_unit = 2;
    // Despite its name, ClearCount fills the count up to the target and marks the mission
    // complete. A mission whose reward has been taken keeps that state, or the reward could be
    // taken again.
    mission.ClearCount();
    EXPECT_EQ(mission.current_count, "5");
    EXPECT_EQ(mission.get_reward, REWARD_STATE::COMPLETE);
    mission.get_reward = REWARD_STATE::GET_REWARD;
    mission.ClearCount();
    EXPECT_EQ(mission.get_reward, REWARD_STATE::GET_REWARD);
}

TEST(RecordRules, ProductsAreNewForAWeek) {
    DateTime now(2021, 3, 8);
    r_shop product;
    // Both ends are excluded: a product opened exactly seven days ago is no longer new, one second
    // later it still is, and one opening at this very moment is not new yet.
    for (auto [open, isNew] : {std::pair(now.AddDays(-7), false),
                               {now.AddDays(-7).AddSeconds(1), true},
                               {now.AddSeconds(-1), true},
                               {now, false}}) {
        product.open_time = open;
        EXPECT_EQ(product.CheckNewShopItem(now), isNew) << open;
    }
}

TEST(RecordRules, BuffsAreKnownByTheirIds) {
    // The ids lie on either side of each border: buffs run from 710308 to 710313 and from 710322
    // to 710324.
    for (auto [id, isBuff] : {std::pair(710307, false),
                              {710308, true},
                              {710313, true},
                              {710314, false},
                              {710321, false},
                              {710322, true},
                              {710324, true},
                              {710325, false}}) {
        EXPECT_EQ(reward_item(id, 1).CheckBuffItem(), isBuff) << id;
    }
    r_shop product;
    // For shop products the result is the number of the buff, counted from 7814000, and 0 for a
    // product that is none.
    for (auto [id, buff] : {std::pair(7814000, 0), {7814001, 1}, {7814003, 3}, {7814004, 0}}) {
        product.shop_id = id;
        EXPECT_EQ(product.CheckBuffItem(), buff) << id;
    }
}

TEST(RecordRules, MembersShareTheirAccount) {
    List<p_account> accounts{std::make_shared<p_account>(), std::make_shared<p_account>()};
    accounts[1]->player_uid = 5;
    p_guild_member member;
    member.player_uid = 5;
    member.FindAccount(accounts);
    // The member points to the very account in the list and holds no copy, so later changes to the
    // account are seen through both.
    EXPECT_EQ(member.memberAccount, accounts[1]);
    member.player_uid = 6;
    member.FindAccount(accounts);
    // A search without a match has to clear the account found before, or the member would keep
    // someone else's.
    EXPECT_EQ(member.memberAccount, nullptr);
}

TEST(RecordRules, RowsBeyondTheTablesAreUnreadable) {
    // The row starts from a default record, so a refusal comes from the changed columns. Only
    // JsonError counts as unreadable; any other exception ends the test.
    const auto reads = []<class Record>(const Record& record, const nlohmann::ordered_json& changes) {
        try {
            return From<Record>(RowOf(record, changes)) != nullptr;
        } catch (const JsonError&) {
            return false;
        }
    };
    DataManager& data = Data();
    data.r_orvan_level =
        std::make_shared<r_orvan_level>(r_orvan_level{.max_level = 3000, .option_max_level = 500});
    data.r_equip_list = {
        std::make_shared<r_equip>(r_equip{.equip_id = 1, .equip_effect_max_level = {9, 9, 5}})};
    data.r_equip_remodeling_list = {
        std::make_shared<r_equip_remodeling>(r_equip_remodeling{.equip_remodeling_id = 1, .max_level = 20})};
    data.r_mission_list = {std::make_shared<r_mission>(r_mission{.target_count_unit = 2})};
    data.r_builder_effect_list = {std::make_shared<r_builder_effect>(r_builder_effect{.builder_lv = 1})};

    // The highest level is the sum of both limits in the table, 3000 + 500. Each limit itself is
    // still readable, one more is not, and neither is a negative number.
    for (const auto& [column, most] :
         {std::pair("orvan_level", 3500), {"orvan_enhance", 100}, {"orvan_evolution", 9}}) {
        EXPECT_TRUE(reads(p_orvan(), {{column, most}})) << column;
        EXPECT_FALSE(reads(p_orvan(), {{column, most + 1}})) << column;
        EXPECT_FALSE(reads(p_orvan(), {{column, -1}})) << column;
    }
    // Option values are millionths, so the table's 3000 levels are 3,000,000,000. The limit holds
    // for this option alone; the default option reads both values.
    for (const auto& [level, isGood] : {std::pair("3000000000", true), {"3000000001", false}}) {
        EXPECT_EQ(reads(p_option(), {{"option_id", int(State::OPTION::ORVAN_LEVEL_UP)}, {"value", level}}),
                  isGood);
        EXPECT_TRUE(reads(p_option(), {{"value", level}}));
    }
    // The limit is taken from the effect's own place in the list, the third, which is 5 and not 9.
    EXPECT_TRUE(reads(p_equip(), {{"equip_id", 1}, {"equip_effect3_level", 5}}));
    EXPECT_FALSE(reads(p_equip(), {{"equip_id", 1}, {"equip_effect3_level", 6}}));
    EXPECT_TRUE(reads(p_equip_remodeling(), {{"equip_remodeling_id", 1}, {"equip_remodeling_level", 20}}));
    EXPECT_FALSE(reads(p_equip_remodeling(), {{"equip_remodeling_id", 1}, {"equip_remodeling_level", 21}}));
    // The unit is readable because a mission in the table has it; there is no fixed range. Builder
    // levels are likewise looked up in their table.
    EXPECT_TRUE(reads(p_mission(), {{"target_count_unit", 2}}));
    EXPECT_FALSE(reads(p_mission(), {{"target_count_unit", 999999}}));
    EXPECT_TRUE(reads(p_builder(), {{"enhance_lv", 1}}));
    EXPECT_FALSE(reads(p_builder(), {{"enhance_lv", 0}}));
    EXPECT_TRUE(reads(p_explore(), {{"explore", 2}}));
    EXPECT_FALSE(reads(p_explore(), {{"explore", 3}}));
    // The data manager is shared between tests. Assigning through the base type resets the tables
    // and leaves the rest of its state as it was.
    static_cast<ReferenceData&>(data) = {};
}
