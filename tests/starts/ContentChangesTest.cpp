#include "FightTest.h"
#include "boot/LoginReply.h"
#include "commerce/event/EventRules.h"
#include "commerce/shop/ShopRules.h"
#include "core/Lookup.h"
#include "core/model/PlayerGrowth.h"
#include "core/state/Hooks.h"
#include "core/state/TextRules.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"

#include <fstream>

using Server::Json;
using testing::HasSubstr;
using testing::ThrowsMessage;

/// Reference tables by name, and what changes in each.
using Changes = std::vector<std::pair<std::string, std::function<void(Json& rows)>>>;

static const Server::Content& Sample() {
    static const Server::Content content(SOURCE_DIR "/content");
    return content;
}

static auto Drop(const std::string& column, int least, int most = 0) {
    return [=](Json& rows) {
        std::erase_if(rows.get_ref<Json::array_t&>(), [=](const Json& row) {
            const int number = Server::Int(row, column);
            return number >= least && number <= std::max(least, most);
        });
    };
}

static auto Set(const std::string& column, const Json& value) {
    return [=](Json& rows) {
        for (Json& row : rows) row[column] = value;
    };
}

/// Adds a copy of the last row, with some columns changed.
static auto Add(const Json& columns) {
    return [=](Json& rows) {
        rows.push_back(rows.back());
        rows.back().update(columns);
    };
}

/// Plans a maintenance that begins at 13:00 on the day on which the tests begin.
static auto PlanMaintenance(const std::string& end) {
    return [=](Json& rows) {
        rows = {{{"maintenance_type", 1},
                 {"maintenance_start", "2027-03-03 13:00:00"},
                 {"maintenance_end", end},
                 {"is_finish", 0},
                 {"is_AD", 0},
                 {"store_type", "PLAYSTORE"}}};
    };
}

/// Writes the sample content with some tables changed into a new folder.
static void WriteContent(const std::filesystem::path& folder, const Changes& changes) {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    std::filesystem::copy(SOURCE_DIR "/content/tables", folder / "tables",
                          std::filesystem::copy_options::recursive);
    for (const std::string same : {"texts", "start"})
        std::filesystem::create_directory_symlink(SOURCE_DIR "/content/" + same, folder / same);
    for (const auto& [table, change] : changes) {
        Json rows = Sample()[table];
        change(rows);
        std::ofstream file(folder / "tables" / (table + ".csv"));
        file << "\xef\xbb\xbf"; // as some spreadsheets do
        const auto write = [&](const Json& row, const auto& cell) {
            std::string line;
            for (const auto& [column, value] : row.items()) line += "," + cell(column);
            file << line.substr(1) << "\n";
        };
        write(rows[0], [](const std::string& column) { return column; });
        for (const Json& row : rows)
            write(row, [&](const std::string& column) { return '"' + Server::Text(row, column) + '"'; });
    }
}

/// A much-played account, on a server whose content changes.
struct ContentChanges : testing::Test {
    DateTime now{2027, 3, 3, 12}; // a Wednesday
    LocalServer server{[this] { return now; }, "member"};
    TempFolder changed, device;
    int uid = 0;

    ContentChanges() {
        hooks = {};
        Device::Open(device.path);
        Preferences::Open(device.path);
        Login();
        uid = Data().p_account->player_uid;
        server.host->Change(uid, Play);
        for (const int builder : {541001, 541002, 541003})
            Post("api/HideOut/BuyBuilderEX", {{"builder_id", builder}, {"cost_amount", "500"}});
        Post("api/HideOut/StartBuildEX",
             {{"builder_id", 541001}, {"time", 3600}, {"cost_id", 710115}, {"cost_amount", "5"}});
        Post("api/Explore/StartExploreEX",
             {{"explore_type", 1}, {"unit_id", 112002}, {"time_type", 0}, {"totalSecond", 7200}});
    }

    /// Gives the player one of each kind.
    static void Play(Server::Account& account) {
        const auto give = [&](const char* table, const char* reference, const char* key,
                              const Json& columns) {
            for (const Json& kind : Sample()[reference]) {
                Json row = {{key, kind.at(key)}};
                row.update(columns);
                account.FindOrAddRow(table, row);
            }
        };
        const std::string yesterday = account.now.AddDays(-1).Text();
        give("p_costume", "r_costume", "costume_id", {{"costume_level", 9}, {"wear", 0}});
        for (Json& costume : account["p_costume"]) costume["wear"] = int(costume["costume_id"] == 100013);
        give("p_unit", "r_unit", "unit_id", {{"enhance_lv", 50}, {"link", 0}, {"is_join", 0}, {"amount", 3}});
        for (Json& unit : account["p_unit"])
            unit["is_join"] = int(unit["unit_id"] == 115001 || unit["unit_id"] == 125001);
        give("p_treasure", "r_treasure", "treasure_id", {{"level", 500}});
        give("p_artifact", "r_artifact", "artifact_id",
             {{"artifact_level", 150}, {"artifact_upgrade", 1}, {"amount", 7}});
        give("p_quest", "r_quest", "quest_id", {{"quest_level", 100}});
        give("p_shop", "r_shop", "shop_id",
             {{"buy_amount", 1},
              {"shelf_life", 0},
              {"get_reward", 0},
              {"remaining", 0},
              {"buyTime", yesterday}});
        give("p_build_effect_value", "r_build_effect", "effect_id",
             {{"effect_value", 40}, {"build_count", 9}});
        give("p_equip_remodeling", "r_equip_remodeling", "equip_remodeling_id",
             {{"equip_remodeling_level", 80}});
        Server::Reply reply;
        for (const Json& equip : Sample()["r_equip"])
            Server::GiveEquip(account, Server::Int(equip, "equip_id"), reply);
        account.SingleRow("p_orvan").update({{"orvan_level", 3100}, {"orvan_enhance", 60}});
        account.SingleRow("p_info").update({{"last_chapter_id", 31010305}, {"stage", 8}});
        account.SingleRow("p_stage").update({{"continent_id", 310103}, {"chapter", 5}, {"cur_stage", 8}});
        account.SingleRow("p_account").update({{"player_level", 250}, {"char_icon", 1000013}});
        account["p_option"] = Json::array({{{"option_id", 271011}, {"value", "2900000000"}}});
    }

    Document Post(const std::string& endpoint, Form form = Form::object()) {
        form["player_uid"] = uid;
        return Document(LocalServer::Post(endpoint, form));
    }

    bool Succeeds(const std::string& endpoint, const Form& form) {
        return Post(endpoint, form).First<int>("rt_type") == 1;
    }
    /// Buys a product of the shop, without paying or getting anything.
    bool Buy(int product) {
        Form form{{"shop_id", product}, {"goods_amount", "0"}};
        for (const std::string slot : {"1", "2", "3", "4", "5"})
            form.update({{"item_id_" + slot, 0}, {"item_amount_" + slot, "0"}});
        return Succeeds("api/Shop/BuyShopItemEX", form);
    }
    bool CountQuest(int quest, int count) {
        return Succeeds("api/Event/EventCheckEX",
                        {{"event_quest_id", quest}, {"count", count}, {"isadd", 1}});
    }
    bool ClaimQuest(int quest) { return Succeeds("api/Event/GetEventRewardEX", {{"event_quest_id", quest}}); }

    /// What the server sends of the player and the guild, in any order.
    using Belongings = std::map<std::string, std::multiset<std::string>>;

    /// Reads what comes at the start as the game does, which throws where the game couldn't.
    Belongings Login(const std::string& id = "veteran") {
        static_cast<ReferenceData&>(Data()) =
            ReadReferenceDocument(Document(LocalServer::Post("api/Start/UpdateInitDataEX", {})), false);
        const std::string reply = LocalServer::Post(
            "api/Start/CheckPlayerLoginEX", {{"account_id", id}, {"pw", "x"}, {"store_type", "PLAYSTORE"}});
        ApplyLoginReply(Document(reply), id);
        const Json tables = Json::parse(reply);
        Belongings all;
        for (const auto& [table, rows] : tables.items())
            for (const Json& row : rows)
                if (table.starts_with("p_")) all[table].insert(row.dump());
        return all;
    }

    void UseContent(const Changes& changes) {
        WriteContent(changed.path, changes);
        server.content = changed.path;
        server.Restart();
    }

    /// Looks at and does what reads the rows of many tables and players.
    void LookAround() {
        for (const char* endpoint :
             {"api/User/UserDayResetEX", "api/FrogShop/LoadFrogShopMissionEX",
              "api/Ranking/LoadStageRankingEX", "api/Arena/GetArenaDataEX", "api/Event/GetEventDataEX",
              "api/Guild/GuildRecommendListEX", "api/HideOut/GetBuildStepEX"})
            Post(endpoint);
        Post("api/User/CheckNicknameEX", {{"nickname", "Nobody"}});
        Post("api/GuildRaid/GetGuildRaidBossDataEX", {{"guild_uid", 0}});
        Post("api/Unit/UnitJoinEX", {{"unit_id", 113001}});
        Post("api/Event/EventCheckEX", {{"event_quest_id", 86010113}, {"count", 1}, {"isadd", 1}});
        Post("api/Guild/GuildExpeditionListEX",
             {{"reset_flag", 0}, {"expedition_unit_list", {{{"unit_id", 113001}, {"link", 0}}}}});
        const DataManager& data = Data();
        Post("api/User/UpdateUserDataEX", {{"pw", "x"},
                                           {"player_level", data.p_account->player_level},
                                           {"player_exp", data.p_account->player_exp},
                                           {"continent_id", data.p_stage->continent_id},
                                           {"chapter", data.p_stage->chapter},
                                           {"cur_stage", data.p_stage->cur_stage},
                                           {"boss_kill", 0},
                                           {"play_time", 60},
                                           {"monster_kill", "5"},
                                           {"last_chapter_id", data.p_info->last_chapter_id},
                                           {"stage", data.p_info->stage},
                                           {"today_monster_kill", "0"},
                                           {"gold_get", "1"},
                                           {"dia_get", "0"},
                                           {"elixir_get", "0"},
                                           {"item", Form::array()}});
    }
};

TEST_F(ContentChanges, WhoeverOwnsWhatWasDroppedPlaysOnAndGetsItBack) {
    const auto has = [](const auto& list, auto key, int id) { return FindFirst(list, key, id) != nullptr; };
    const DataManager& data = Data();
    const struct {
        const char* what;
        Changes changes;
        std::function<bool()> isGone;
    } cases[] = {
        {"equipment",
         {{"r_equip", Drop("equip_id", 753101)}},
         [&] { return !has(data.p_equip_list, &Model::p_equip::equip_id, 753101); }},
        {"a jewel",
         {{"r_treasure", Drop("treasure_id", 721003)}},
         [&] { return !data.p_treasure_list.Has(721003); }},
        {"a guild treasure",
         {{"r_guild_treasure", Drop("treasure_id", 7102)}},
         [&] { return !has(data.p_guild_treasure_list, &Model::p_guild_treasure::treasure_id, 7102); }},
        {"an effect of the hideout",
         {{"r_build_effect", Drop("effect_id", 271001)}},
         [&] {
             return !has(data.p_build_effect_value_list, &Model::p_build_effect_value::effect_id, 271001);
         }},
        {"a builder",
         {{"r_builder", Drop("builder_id", 541001)}},
         [&] { return !has(data.p_builder_list, &Model::p_builder::builder_id, 541001); }},
        {"the worn costume",
         {{"r_costume", Drop("costume_id", 100013)}},
         [&] { return data.p_costume_list.Find(100011)->wear == 1; }},
        {"the partner in the battle",
         {{"r_unit", Drop("unit_id", 115001)}},
         [&] { return data.p_unit_list.Find(111001)->is_join == Model::UnitJoined; }},
        {"the partner on a trip",
         {{"r_unit", Drop("unit_id", 112002)}},
         [&] { return data.p_explore_list[0]->explore == Model::ExploreIdle; }},
        {"the chapter",
         {{"r_stage", Drop("chapter_id", 31010305)}},
         [&] { return data.p_stage->chapter == 4 && data.p_info->last_chapter_id == 31010304; }},
        {"some stages", {{"r_stage", Set("stage", 5)}}, [&] { return data.p_stage->cur_stage == 5; }},
        {"levels of remodeling",
         {{"r_equip_remodeling", Set("max_level", 10)}},
         [&] { return data.p_equip_remodeling_list[0]->equip_remodeling_level == 10; }},
        {"levels of the hero",
         {{"r_orvan_level", Set("max_level", 1000)}},
         [&] { return data.p_orvan->orvan_level == 1500; }},
        {"account levels",
         {{"r_account_level", Drop("account_lv", 101, 300)}},
         [&] { return data.p_account->player_level == 100; }},
        {"a product",
         {{"r_shop", Drop("shop_id", 7812001)}},
         [&] { return !has(data.p_shop_list, &Model::p_shop::shop_id, 7812001); }},
        {"a mission",
         {{"r_mission", Drop("mission_id", 810206)}},
         [&] { return !has(data.p_mission_list, &Model::p_mission::mission_id, 810206); }},
        {"an event",
         {{"r_event", Drop("event_id", 860101)}},
         [&] { return !has(data.p_event_list, &Model::p_event::event_id, 860101); }},
    };
    Login();
    const Belongings before = Login();
    for (const auto& [what, changes, isGone] : cases) {
        SCOPED_TRACE(what);
        EXPECT_FALSE(isGone());
        UseContent(changes);
        Login();
        EXPECT_TRUE(isGone());
        UseContent({});
        for (const auto& [table, rows] : Login()) EXPECT_EQ(rows, before.at(table)) << table;
    }
    for (const auto& [what, changes, isGone] : cases) {
        SCOPED_TRACE(what);
        UseContent(changes);
        now = now.AddDays(7);
        Login();
        EXPECT_NO_THROW(LookAround());
        EXPECT_NO_THROW(Login(std::string("newcomer after the loss of ") + what));
        const TempFolder data;
        EXPECT_NO_THROW(Server::Host({.content = changed.path, .data = data.path})) << "a new server";
    }
    UseContent({});
    Login();
    EXPECT_EQ(data.p_orvan->orvan_level, 3100);
    EXPECT_EQ(data.p_account->player_level, 250);
}

TEST_F(ContentChanges, AMailWaitsUntilItsItemIsBack) {
    static constexpr int item = 710304;
    server.host->Change(uid,
                        [](Server::Account& account) { Server::SendMail(account, {"gift"}, {{item, 1}}); });
    const auto count = [&] { return Post("api/Mail/LoadMailEX").Rows<Model::p_mail>().size(); };
    const size_t before = count();
    UseContent({{"r_item", Drop("item_id", item)}});
    EXPECT_EQ(count(), before - 1);
    UseContent({});
    EXPECT_EQ(count(), before);
}

TEST_F(ContentChanges, ATicketForADroppedRarityDrawsTheClosestOne) {
    constexpr int bestAttacker = 117001, nextBest = 116001, ticket = 710207;
    UseContent({{"r_unit", Drop("unit_id", bestAttacker)}});
    server.host->Change(uid, [](Server::Account& account) { account.SetItem(ticket, 1); });
    const Document draw =
        Post("api/Gacha/GachaSummonsEX", {{"item_id", ticket}, {"count", 1}, {"reward_amount", "0"}});
    EXPECT_EQ(draw.Single<Model::p_unit>()->unit_id, nextBest);
}

TEST_F(ContentChanges, WhatPlayersHaveFollowsItsTable) {
    constexpr int quest = 86010102, oncePackage = 7825002, boughtYesterday = 7825001, ticket = 710203;
    CountQuest(quest, 7);
    server.host->Change(uid, [](Server::Account& account) { account.SetItem(Item::EventPoint, 10'000); });
    Succeeds("api/Event/BuyEventShopEX",
             {{"event_id", GameEvent::Points}, {"item_id", ticket}, {"buy_count", 2}});
    const auto raiseNewEffect = [&] {
        return Succeeds("api/Equip/EquipEffectLevelUpEX",
                        {{"equip_id", 751101}, {"effect_id", 271013}, {"cur_level", 1}, {"cost", "0"}});
    };
    const auto canBuyForPoints = [&] {
        Login();
        return CanBuyForPoints(*FindOne(Data().r_event_shop_list, &Model::r_event_shop::item_id, ticket));
    };
    const auto isOnSaleAgain = [&] {
        Login();
        return !IsSoldOut(*FindOne(Data().r_shop_list, &Model::r_shop::shop_id, boughtYesterday));
    };
    const struct {
        const char* what;
        Changes changes;
        std::function<bool()> isPossible;
    } cases[] = {
        {"another effect of equipment", {{"r_equip", Set("equip_effect1", 271013)}}, raiseNewEffect},
        {"a quest's lower target", {{"r_event", Set("target_cnt", 5)}}, [&] { return ClaimQuest(quest); }},
        {"a higher limit", {{"r_shop", Set("buy_limit", 2)}}, [&] { return Buy(oncePackage); }},
        {"a higher limit for points", {{"r_event_shop", Set("buy_limit", 3)}}, canBuyForPoints},
        {"a limit for each day", {{"r_shop", Set("reset_type", 1)}}, isOnSaleAgain},
    };
    for (const auto& [what, changes, isPossible] : cases) {
        SCOPED_TRACE(what);
        UseContent({});
        EXPECT_FALSE(isPossible());
        UseContent(changes);
        EXPECT_TRUE(isPossible());
    }
}

TEST_F(ContentChanges, AQuestThatIsDoneStaysDoneWhenItsTargetIsRaised) {
    constexpr int quests[] = {86010102, EventQuest::KillsOfFirstDay}; // the game counts some kills itself
    for (const int quest : quests) CountQuest(quest, 15);
    UseContent({{"r_event", Set("target_cnt", 10)}});
    Login();
    UseContent({{"r_event", Set("target_cnt", 100)}});
    for (const int quest : quests) {
        CountQuest(quest, 1);
        Login();
        const auto& rule = *FindOne(Data().r_event_list, &Model::r_event::event_quest_id, quest);
        EXPECT_EQ(ProgressOf(rule).state, QuestProgress::Claimable);
        EXPECT_TRUE(ClaimQuest(quest));
    }
}

TEST_F(ContentChanges, WhatWasGoneAtTheEndOfItsWeekOrDayBeginsAnew) {
    constexpr int quest = 86000101, product = 870003, item = 710128;
    server.host->Change(uid, [](Server::Account& account) { account.SetItem(Item::EventPoint, 10'000); });
    const auto expectNew = [&] {
        CountQuest(quest, 1);
        EXPECT_TRUE(ClaimQuest(quest));
        EXPECT_TRUE(Succeeds("api/Event/BuyEventShopEX",
                             {{"event_id", GameEvent::Points}, {"item_id", item}, {"buy_count", 5}}));
    };
    expectNew();
    UseContent({{"r_event", Drop("event_id", GameEvent::Guild)}, {"r_event_shop", Drop("shop_id", product)}});
    now = now.AddDays(7);
    Login();
    Post("api/Event/GetEventPointStoreEX");
    UseContent({});
    expectNew();
}

TEST_F(ContentChanges, PurchasesStillCountWhenTheirLimitChanges) {
    const auto expect = [&](int left, int price) {
        Login();
        const auto& sack = *FindOne(Data().r_shop_list, &Model::r_shop::shop_id, smallGoldProduct);
        EXPECT_EQ(PurchasesLeft(sack), left) << "of " << sack.buy_limit;
        EXPECT_EQ(OfferOf(sack).price, price) << "for the next of " << sack.buy_limit;
    };
    for (int purchase = 0; purchase < 3; ++purchase) EXPECT_TRUE(Buy(smallGoldProduct));
    const struct {
        int limit, left, price;
    } cases[] = {{4, 1, 200}, {2, 0, 150}, {20, 17, 200}, {10, 7, 200}};
    for (const auto& [limit, left, price] : cases) {
        UseContent({{"r_shop", Set("buy_limit", limit)}});
        expect(left, price);
    }
    now = now.AddDays(1);
    Post("api/User/UserDayResetEX");
    expect(10, 50);
}

TEST_F(ContentChanges, APackageBoughtOnceStaysSoldOutAfterATimeWithoutLimit) {
    constexpr int oncePackage = 7825002;
    UseContent({{"r_shop", Set("buy_limit", 0)}});
    Login();
    UseContent({});
    EXPECT_FALSE(Buy(oncePackage));
}

TEST_F(ContentChanges, WhatIsNewReachesOldAccounts) {
    constexpr int lostStory = 820101;
    server.host->Change(uid,
                        [](Server::Account& account) { // the program ended before it reported the chapter
                            Server::GetRow(account["p_story"], "story_id", lostStory)["reward_type"] = 0;
                        });
    server.host->Change(uid, [](Server::Account& account) { // saved before the table had this column
        account.SingleRow("p_info").erase("frog_shop_ad");
    });
    // Older servers left an empty row where they looked for a sample player who wasn't there yet.
    server.host->Change(900099, [](Server::Account& account) { account.FindOrAddSingleRow("p_account"); });
    UseContent({{"r_mission", Add({{"mission_id", 810299}, {"mission_rid", 81029901}, {"mission_level", 1}})},
                {"r_tutorial_mission", Add({{"tutorial_mission_id", 891099}})},
                {"r_story", Add({{"story_id", 820199}, {"need_stage_id", 31010101}})},
                {"r_guild_treasure", Add({{"treasure_id", 7199}})},
                {"s_player", Add({{"player_uid", 900099}, {"nickname", "Newcomer"}})}});
    now = now.AddDays(7);
    Login();
    server.host->Change(uid, [](Server::Account& account) {
        EXPECT_EQ(Server::Int(account.SingleRow("p_info"), "frog_shop_ad"), 0);
    });
    LookAround();
    const DataManager& data = Data();
    EXPECT_TRUE(FindFirst(data.p_mission_list, &Model::p_mission::mission_id, 810299));
    EXPECT_TRUE(
        FindFirst(data.p_tutorial_mission_list, &Model::p_tutorial_mission::tutorial_mission_id, 891099));
    EXPECT_TRUE(FindFirst(data.p_guild_treasure_list, &Model::p_guild_treasure::treasure_id, 7199));
    for (const int story : {820199, lostStory})
        EXPECT_EQ(FindOne(data.p_story_list, &Model::p_story::story_id, story)->reward_type, 1) << story;
    EXPECT_EQ(Post("api/User/CheckNicknameEX", {{"nickname", "Newcomer"}}).First<int>("rt_type"), -5);
}

TEST_F(ContentChanges, ANewRaidBossTakesItsTurnFromTheNextWeekOn) {
    const auto boss = [&] {
        Login();
        return Data().b_guild_raid_data->raid_boss_id;
    };
    const int before = boss();
    UseContent({{"r_guild_raid", Add({{"raid_boss", 181251}})},
                {"r_guild_raid_boss", Add({{"raid_boss_id", 181251}, {"number", 1}})}});
    EXPECT_EQ(boss(), before);
    std::vector<int> turns;
    for (int week = 0; week < 10; ++week) {
        now = now.AddDays(7);
        turns.push_back(boss());
        EXPECT_EQ(Post("api/GuildRaid/GetGuildRaidBossDataEX", {{"guild_uid", 0}})
                      .Single<Model::p_guild_raid_boss>()
                      ->raid_boss_id,
                  turns.back());
    }
    const auto first = std::ranges::find(turns, 181211);
    ASSERT_LE(first - turns.begin(), 5);
    EXPECT_EQ(std::vector<int>(first, first + 5), (std::vector{181211, 181221, 181231, 181241, 181251}));
}

TEST_F(ContentChanges, TheServerNamesAtItsStartWhatCannotBeDropped) {
    const struct {
        const char* table;
        const char* column;
        int number;
    } cases[] = {
        {"r_option", "option_id", 271001},     {"r_stage", "chapter_id", 31010203},
        {"r_attendance", "attendance_day", 3}, {"r_guild_treasure", "treasure_id", 7103},
        {"r_item", "item_id", 710101},         {"r_explore", "reward_type", 2},
        {"r_gacha", "gacha_id", 8101},         {"r_gacha_appear", "rare", 3},
        {"r_unit", "unit_class", 2},           {"r_ancient_equip", "ancient_equip_set_id", 741100},
        {"r_gift_list", "gift_type", 0},
    };
    for (const auto& [table, column, number] : cases)
        EXPECT_THAT([&] { UseContent({{table, Drop(column, number)}}); },
                    ThrowsMessage<std::runtime_error>(HasSubstr(table)));
    const Json behindAGap = {{"continent_id", 310105}, {"chapter", 1}, {"chapter_id", 31010501}};
    EXPECT_THAT([&] { UseContent({{"r_stage", Add(behindAGap)}}); },
                ThrowsMessage<std::runtime_error>(HasSubstr("continent_id 310104")));
}

TEST_F(ContentChanges, TheServerNamesAtItsStartWhatWouldLockPlayersOut) {
    const auto repeatLast = Add(Json::object());
    const struct {
        const char* table;
        std::function<void(Json& rows)> slip;
        const char* answer;
    } cases[] = {
        {"r_account_level", repeatLast, "account_lv 300"},
        {"r_ancient_equip", repeatLast, "ancient_equip_id 741606"},
        {"r_quest", repeatLast, "quest_id 331014"},
        {"r_guild_effect", Drop("effect_id", 271069), "effect_id 271069"},
        {"r_event_shop", Add({{"shop_id", 870008}}), "item_id 710224"},
        {"r_event", Set("reward1", 719999), "item_id 719999"},
        {"r_shop", Set("item1_id", 719999), "item_id 719999"},
        {"b_coupon", Set("close_time", "soon"), "b_coupon needs a time in close_time"},
        {"b_coupon", Set("coupon", "caf\xe9"), "b_coupon.csv isn't saved as UTF-8"},
        {"b_contents_open", Set("chatting_open", ""), "b_contents_open needs a number in chatting_open"},
        {"b_guild_system", Set("attendance_ad_num", ""),
         "b_guild_system needs a number in attendance_ad_num"},
        {"bl_assetbundle", Set("assetbundle_no", ""), "bl_assetbundle[0].assetbundle_no"},
        {"bl_client_version", Set("minor_no", ""), "bl_client_version needs a number in minor_no"},
        {"bl_maintenance", PlanMaintenance(""), "bl_maintenance[0].maintenance_end"},
        {"bl_server_state", Set("server2_active", ""), "bl_server_state needs a number in server2_active"},
        {"r_build_effect", Set("max_value", ""), "r_build_effect needs a number in max_value"},
    };
    for (const auto& [table, slip, answer] : cases)
        EXPECT_THAT([&] { UseContent({{table, slip}}); },
                    ThrowsMessage<std::runtime_error>(HasSubstr(answer)));
}

TEST_F(ContentChanges, ABlankLineForbidsNoWords) {
    UseContent({{"r_ng_word_name", Add({{"word", ""}})}, {"r_ng_word_chat", Add({{"word", ""}})}});
    Login();
    EXPECT_EQ(NickNameClientCheck("Wanderer"), 0);
    EXPECT_TRUE(CheckNGWord("Hello"));
}

TEST_F(ContentChanges, ACouponMayBeANumber) {
    UseContent({{"b_coupon", Add({{"coupon", 20270303}, {"close_time", "2099-12-31 23:59:59"}})}});
    const Form form = {{"player_id", Data().p_account->player_id}, {"coupon", "20270303"}};
    EXPECT_EQ(Post("api/User/UseCouponEX", form).First<int>("rt_type"), 1);
}

TEST_F(GameTest, MaintenanceClosesTheGameWhileItLasts) {
    const TempFolder changed;
    const auto useContent = [&](const Changes& changes) {
        WriteContent(changed.path, changes);
        server.content = changed.path;
        server.Restart();
    };
    const auto waitForNotice = [&] { PlayUntil([&] { return IsShown("PopUp_GameCheck"); }, 10); };
    useContent({{"bl_maintenance", PlanMaintenance("2027-03-03 14:00:00")}});
    Restart();
    Sync();
    EXPECT_EQ(Scenes::Current(), "MainScene");

    Skip(TimeSpan::FromHours(1));
    Sync();
    waitForNotice();
    Screenshot("Maintenance");
    Restart(TimeSpan::FromHours(1));
    Sync();
    EXPECT_EQ(Scenes::Current(), "MainScene");

    useContent({{"bl_server_state", Set("server1_active", 0)}});
    Sync();
    waitForNotice();
}

struct MembersGame : GameTest {
    MembersGame()
        : GameTest("member") {}
};

TEST_F(MembersGame, WhoeverWasAwayDuringAMaintenanceGetsTheNewTables) {
    const TempFolder changed;
    const auto useContent = [&](size_t levels) {
        WriteContent(changed.path, {{"bl_maintenance", PlanMaintenance("2027-03-03 14:00:00")},
                                    {"r_account_level", Drop("account_lv", int(levels) + 1, 300)}});
        server.content = changed.path;
        server.Restart();
    };
    const auto expect = [&](size_t levels) {
        SignIn();
        PlayUntil([&] { return IsShown("PF_OfflinePopup"); }, 10);
        EXPECT_EQ(Data().r_account_level_list.size(), levels);
        Sync();
        EXPECT_EQ(Scenes::Current(), "MainScene");
    };
    useContent(200);
    Pause(TimeSpan::FromHours(3));
    PlayUntil([] { return Scenes::Current() == "StartScene"; }, 10);
    expect(200);

    Relaunch();
    PlayUntil([&] { return CanTap("BoxCollider"); }, 10);
    useContent(150);
    Pause(TimeSpan::FromHours(3));
    const std::string version = "api/Start/GetClientVersionEX";
    SetFault(version, {.isRequestLost = true}); // the look for new tables is repeated
    Tap("BoxCollider");
    Tap("PF_CommonMsg/Panel/CloseButton");
    Play(3);
    SetFault(version, {});
    expect(150);
}

TEST_F(MembersGame, GoesOnWithoutWhatWasDropped) {
    const TempFolder changed;
    ChangeAccount(ContentChanges::Play);
    WriteContent(changed.path, {{"r_costume", Drop("costume_id", 100013)},
                                {"r_unit", Drop("unit_id", 115001)},
                                {"r_treasure", Drop("treasure_id", 721003)},
                                {"r_quest", Drop("quest_id", 331003)},
                                {"r_stage", Drop("chapter_id", 31010305)},
                                {"r_orvan_level", Set("max_level", 1000)},
                                {"r_account_level", Drop("account_lv", 201, 300)}});
    server.content = changed.path;
    server.Restart();
    Restart();
    Sync();
    EXPECT_TRUE(IsAllClosed());
    Screenshot("WithoutWhatWasDropped");
}

TEST_F(FightTest, SweepsCollectsAndEnhancesByChangedTables) {
    static constexpr int partner = 111001;
    const TempFolder changed;
    ChangeAccount([](Server::Account& account) {
        account.FindOrAddRow("p_dungeon",
                             {{"dungeon_id", 320001}, {"max_monster_kill", 7}, {"max_boss_kill", 0}});
        account.SingleRow("p_orvan").update({{"orvan_enhance", 60}, {"orvan_evolution", 6}});
        account.SetItem(Item::SoulStone, 1'000'000'000);
        Server::GetRow(account["p_unit"], "unit_id", partner)["is_join"] = int(Model::UnitExploring);
        account["p_explore"][0].update(
            {{"unit_id", partner}, {"explore_time", 480}, {"explore", int(Model::ExploreRunning)}});
    });
    WriteContent(changed.path, {{"r_dungeon", Set("get_reward_2", Item::RaidCoin)},
                                {"r_explore", Set("time2", 600)},
                                {"r_orvan_enhance", Set("ev3_section", 60)}});
    server.content = changed.path;
    server.Restart();
    Restart();

    const BigInteger stones = Balance(Item::MemoryStone), coins = Balance(Item::RaidCoin);
    OpenMode("Dungeon");
    Tap(Level(0, "ButtonSweep"));
    Tap("DungeonSweep/ButtonSweep");
    EXPECT_EQ(Balance(Item::MemoryStone), stones);
    EXPECT_EQ(Balance(Item::RaidCoin), coins + 7);
    Screenshot("SweepWithOtherReward");
    PressBack();
    PressBack();

    Tap("Contents/List/Explore");
    Tap(*Row("Explore/List/Table", 0).Find("Explore/ButtonReward"));
    EXPECT_EQ(Data().p_unit_list.Find(partner)->is_join, Model::UnitFree);
    Screenshot("TripOfAnotherLength");
    PressBack();
    PressBack();

    Tap("BottomUI/Button/ButtonOrvan");
    Tap("OrvanInfo/Button/Enhance");
    Tap("OrvanInfo/Enhance/Enhance/ButtonEnhance");
    Screenshot("EnhanceBeyondTheLastSection");
    Restart();
    EXPECT_EQ(Data().p_orvan->orvan_enhance, 61);
}
