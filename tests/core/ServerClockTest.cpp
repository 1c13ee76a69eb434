#include "StateTest.h"

using testing::Contains;
using testing::ElementsAre;

constexpr auto syncEndpoint = "api/User/UpdateUserDataEX";

struct ServerClockTest : StateTest {
    int result = 0; // of the last sync

    ServerClockTest() { data.ServerTimeUpdate(); }

    static std::string Reply(int code, std::string maintenance = "", int serverActive = 1) {
        return R"({"bl_server_state":[{"server1_active":)" + std::to_string(serverActive) +
               R"(,"server2_active":1}],"bl_maintenance":[)" + maintenance + R"(],"RT":[)" +
               std::to_string(code) +
               R"(],"RT_Mail":[1],"RT_Mission":[0],)"
               R"("p_event":[{"event_id":1,"event_quest_id":2,"target_cnt":3,"cur_cnt":1,"get_reward":0,)"
               R"("close_time":"2024-06-01 00:00:00"}],"serverTime":["2024-05-02 08:00:00"],"rank":[12],)"
               R"("b_guild_raid":[{"season":4,"raid_boss_id":1,"open_time":"2024-05-01 00:00:00",)"
               R"("close_time":"2024-05-03 00:00:00"}],"b_contents_open":[{"explore_open":1,"ancient_equip_open":1,)"
               R"("artifact_open":1,"guild_raid_open":1,"epi_gift_open":1,"chatting_open":1}]})";
    }
    static std::string Maintenance(std::string store, int isFinish) {
        return R"({"maintenance_type":1,"maintenance_start":"2024-05-01 00:00:00",)"
               R"("maintenance_end":"2024-05-01 00:00:00","is_AD":0,"is_finish":)" +
               std::to_string(isFinish) + R"(,"store_type":")" + store + "\"}";
    }
    void Sync(std::string reply) {
        server.replies.push_back(std::move(reply));
        data.RefreshPlayerData({&data, [this](int code) { result = code; }});
        Seconds(1);
        Scenes::ChangeIfRequested();
    }
};

TEST_F(ServerClockTest, TicksAndSyncsOnTheSixtyFirstSecond) {
    server.usable = false;
    int ticks = 0;
    hooks.secondPassed = {&data, [&] { ++ticks; }};
    Seconds(60);
    EXPECT_EQ(data.serverTime->reset_time, DateTime(2024, 5, 2, 0, 0, 58));
    EXPECT_EQ(data.p_info->play_time, 60);
    EXPECT_EQ(ticks, 60);
    EXPECT_THAT(Preferences::GetText("p_info"), testing::HasSubstr(R"("play_time":60)"));
    EXPECT_THAT(server.calls, ElementsAre());
    data.ServerTimeUpdate();
    Seconds(1);
    EXPECT_THAT(server.calls, ElementsAre("check"));
    Seconds(60);
    EXPECT_THAT(server.calls, ElementsAre("check"));
}

TEST_F(ServerClockTest, SendsProgressAndTakesOverTheReply) {
    data.p_account->nickname = "Ada";
    data.p_account->player_exp = 5'000'000'000;
    SetItem(Item::Elixir, 2, 22);
    SetItem(Item::Gold, 1, 11);
    bool mail = false, mission = true;
    hooks.progressSynced = {&data, [&](bool unread, bool reward) { mail = unread, mission = reward; }};
    Sync(Reply(1));
    EXPECT_EQ(
        server.posted.at(0).dump(),
        R"({"player_uid":7,"account_id":"","pw":"","player_id":"","nickname":"Ada","player_level":0,)"
        R"("player_exp":5000000000,"guild_name":"","store_type":"","continent_id":0,"chapter":0,"cur_stage":0,)"
        R"("boss_kill":0,"play_time":0,"monster_kill":"0","last_chapter_id":0,"stage":0,"today_monster_kill":"0",)"
        R"("gold_get":"0","dia_get":"0","elixir_get":"0","item":[)"
        R"({"item_id":710102,"item_mark":2,"item_category":0,"amount":"22"},)"
        R"({"item_id":710103,"item_mark":1,"item_category":0,"amount":"11"}]})");
    EXPECT_EQ(result, 1);
    EXPECT_TRUE(mail && !mission);
    EXPECT_EQ(data.serverTime->reset_time.Date(), DateTime(2024, 5, 2));
    EXPECT_EQ(data.p_event_list.size(), 1u);
    EXPECT_EQ(data.rank, 12);
    EXPECT_EQ(data.b_guild_raid_data->season, 4);

    data.p_event_list.clear();
    Sync(Reply(2));
    EXPECT_EQ(result, 2);
    EXPECT_TRUE(data.p_event_list.empty());
    EXPECT_EQ(Scenes::Current(), "MainScene");
}

TEST_F(ServerClockTest, ALateReplyDoesntTurnTheClockBack) {
    Sync(Reply(1));
    const DateTime told = data.serverTime->reset_time;
    Seconds(30);
    Sync(Reply(1)); // made half a minute ago
    EXPECT_EQ(data.serverTime->reset_time, told.AddSeconds(31));
}

TEST_F(ServerClockTest, KillsOfYesterdayDontCountForTheNewDay) {
    data.p_reset = std::make_shared<Model::p_reset>(DateTime(2024, 5, 2, 5));
    data.mission_count.CountMonsterKill(40);
    Sync(Reply(1)); // which says that it is past five
    Sync(Reply(1));
    EXPECT_EQ(server.posted.at(0)["today_monster_kill"], "40");
    EXPECT_EQ(server.posted.at(1)["today_monster_kill"], "0");
}

TEST_F(ServerClockTest, AFaultyReplyChangesNothingAndIsAskedForAgain) {
    server.replies = {"<html>"};
    for (const std::string part : {"season", "b_contents_open", "p_event"}) {
        std::string faulty = Reply(1);
        server.replies.push_back(faulty.replace(faulty.find(part), part.size(), "something_else"));
    }
    Sync(Reply(1));
    Seconds(3);
    EXPECT_EQ(server.posted.size(), 4u);
    EXPECT_EQ(result, 0);
    EXPECT_EQ(data.server_state, nullptr);
    EXPECT_EQ(data.rank, 0);
    EXPECT_EQ(data.serverTime->reset_time, DateTime(2024, 5, 2, 0, 0, 2)); // by its own ticks
    Seconds(1);
    EXPECT_EQ(result, 1);
}

TEST_F(ServerClockTest, RetriesWhatGotLostButNotInTheStartScene) {
    server.replies = {"", ""};
    Sync(Reply(1));
    EXPECT_THAT(server.calls, ElementsAre("check", syncEndpoint)); // not all at once
    Seconds(2);
    EXPECT_THAT(server.calls,
                ElementsAre("check", syncEndpoint, "check", syncEndpoint, "check", syncEndpoint));
    EXPECT_EQ(result, 1);

    server.calls.clear();
    EnterScene("StartScene");
    data.updateTime = 1000;
    Sync(Reply(1));
    EXPECT_THAT(server.calls, ElementsAre());
}

TEST_F(ServerClockTest, LeavesAClosedServer) {
    struct {
        std::string reply;
        int loginServer;
        int isPass;
        bool leaves;
    } const cases[] = {
        {Reply(1), 0, 0, false},
        {Reply(1, "", 0), 0, 1, true},
        {Reply(1, "", 0), 1, 0, true},
        {Reply(1, "", 0), 2, 0, false}, // another server's
        {Reply(1, Maintenance("PLAYSTORE", 0)), 0, 0, true},
        {Reply(1, Maintenance("PLAYSTORE", 0)), 0, 1, false},
        {Reply(1, Maintenance("PLAYSTORE", 1)), 0, 0, false},
        {Reply(1, Maintenance("APPSTORE", 0)), 0, 0, false},
    };
    for (const auto& each : cases) {
        EnterScene("MainScene");
        Preferences::SetInt("loginServer", each.loginServer);
        data.isPass = each.isPass;
        Sync(each.reply);
        EXPECT_EQ(Scenes::Current(), each.leaves ? "StartScene" : "MainScene") << &each - cases;
    }
}

TEST_F(ServerClockTest, KillsForTheGuildAreReportedOnceAndKeptWhenLost) {
    server.usable = false;
    Preferences::SetInt("GuildMissionMonsterKill", 12);
    data.RefreshPlayerData();
    data.mission_count.CountMonsterKill(3);
    data.RefreshPlayerData();
    EXPECT_THAT(server.calls, ElementsAre("check", "guild 7306 12")); // the second sync waits for its turn
    server.guildMissionEnd(false);
    EXPECT_EQ(data.GuildMissionMonsterKill(), 15);

    data.GuildMissionCheckForMonsterKill();
    data.mission_count.CountGolemKill(2);
    EXPECT_THAT(server.calls, Contains("guild 7306 15"));
    server.guildMissionEnd(true);
    EXPECT_EQ(data.GuildMissionMonsterKill(), 2);
    EXPECT_EQ(Preferences::GetInt("GuildMissionMonsterKill"), 2);

    data.GuildMissionCheckForMonsterKill();
    server.guildMissionEnd = {}; // ended without a word
    data.GuildMissionCheckForMonsterKill();
    EXPECT_EQ(server.calls.back(), "guild 7306 2");
    data.SetGuildMissionMonsterKill(0); // a logout meanwhile
    server.guildMissionEnd(true);
    EXPECT_EQ(data.GuildMissionMonsterKill(), 0);
}

TEST_F(ServerClockTest, RecordsTellWhatIsDueByTheServersClock) {
    const DateTime now = data.serverTime->reset_time;
    Model::p_shop shop;
    shop.buyTime = now.AddMinutes(-30);
    EXPECT_FALSE(shop.CheckTime(30));
    EXPECT_TRUE(shop.CheckTime(29));
    Model::p_gacha draw;
    draw.last_buy_time = now.AddHours(-3);
    EXPECT_FALSE(draw.CheckTime());
    draw.last_buy_time = draw.last_buy_time.AddSeconds(-1);
    EXPECT_TRUE(draw.CheckTime());
    Model::p_build_effect build;
    build.complete_time = now;
    EXPECT_TRUE(build.CheckEndTime());

    data.p_buff = std::make_shared<Model::p_buff>();
    data.p_buff->speed_up = now.AddSeconds(-10);
    data.p_buff->summon_dia_ad_buff = now.AddSeconds(1);
    EXPECT_EQ(Model::p_buff::GetBuffTime(1).TotalSeconds(), -10);
    EXPECT_TRUE(Model::p_buff::CheckEnableDiaAds());

    EXPECT_FALSE(Model::b_guild_raid::CheckGuildRaidTime());
    data.b_guild_raid_data = std::make_shared<Model::b_guild_raid>();
    data.b_guild_raid_data->open_time = now;
    data.b_guild_raid_data->close_time = now.AddSeconds(2);
    EXPECT_FALSE(Model::b_guild_raid::CheckGuildRaidTime());
    data.b_guild_raid_data->open_time = now.AddSeconds(-1);
    EXPECT_TRUE(Model::b_guild_raid::CheckGuildRaidTime());
}

TEST_F(ServerClockTest, OwnedAncientEquipmentKnowsItsSet) {
    auto piece = std::make_shared<Model::r_ancient_equip>();
    piece->ancient_equip_id = 741103;
    piece->ancient_equip_set_id = 741100;
    data.r_ancient_equip_list = {piece};
    const Document reply(R"({"p_ancient_equip":[{"ancient_equip_id":741103,"amount":2,"enhance_lv":1}]})");
    EXPECT_EQ(reply.Single<Model::p_ancient_equip>()->ancient_equip_set_id, 741100);
    data.r_ancient_equip_list.clear();
    EXPECT_EQ(reply.Single<Model::p_ancient_equip>()->ancient_equip_set_id, 0);
}
