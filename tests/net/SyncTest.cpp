#include "CallTest.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

struct SyncTest : CallTest {
    static constexpr auto endpoint = "api/User/UpdateUserDataEX";

    /// Syncs the player's progress. `lists` replace those in the reply.
    void Sync(Server::Json lists = {}) {
        server->host->SetFault(endpoint, {.lists = std::move(lists)});
        bool isOver = false;
        calls.UpdateUserData({&data, [&](int) { isOver = true; }});
        Until([&] { return isOver; });
        Scenes::ChangeIfRequested();
    }
};

TEST_F(SyncTest, SendsTheProgressAndAppliesTheReply) {
    data.p_account->nickname = "Ada";
    data.p_account->player_exp = 5'000'000'000;
    data.AddGold(1'000'000, false);
    bool mail = false, mission = true;
    hooks.progressSynced = {&screen, [&](bool unread, bool reward) { mail = unread, mission = reward; }};
    Sync({{"RT_Mail", {1}}, {"RT_Mission", {0}}, {"rank", {12}}});
    const std::string uid = std::to_string(data.p_account->player_uid);
    EXPECT_EQ(
        Sent(endpoint).dump(),
        R"({"player_uid":)" + uid + R"(,"account_id":")" + data.p_account->account_id + R"(","pw":")" +
            Device::ShortId() + R"(","player_id":")" + data.p_account->player_id +
            R"(","nickname":"Ada","player_level":1,"player_exp":5000000000,"guild_name":"",)"
            R"("store_type":"PLAYSTORE","continent_id":310101,"chapter":1,"cur_stage":1,"boss_kill":1,)"
            R"("play_time":0,"monster_kill":"0","last_chapter_id":31010101,"stage":1,"today_monster_kill":"0",)"
            R"("gold_get":"1000000","dia_get":"0","elixir_get":"0","item":[)"
            R"({"item_id":710102,"item_mark":1,"item_category":1,"amount":"0"},)"
            R"({"item_id":710103,"item_mark":1,"item_category":1,"amount":"1001000"}]})");
    EXPECT_TRUE(mail && !mission);
    EXPECT_EQ(data.rank, 12);
    EXPECT_NE(Scenes::Current(), "StartScene");
}

TEST_F(SyncTest, KillsOfYesterdayDontCountForTheNewDay) {
    data.mission_count.CountMonsterKill(40);
    Sync();
    EXPECT_EQ(Sent(endpoint)["today_monster_kill"], "40");
    data.p_reset = std::make_shared<Model::p_reset>(ServerNow());
    Sync();
    EXPECT_EQ(Sent(endpoint)["today_monster_kill"], "0");
}

TEST_F(SyncTest, LeavesAClosedServer) {
    const auto state = [](int first) {
        return Server::Json{{"bl_server_state", {{{"server1_active", first}, {"server2_active", 1}}}}};
    };
    const auto maintenance = [&](const char* store, int isFinish) {
        Server::Json lists = state(1);
        lists["bl_maintenance"] = {{{"maintenance_type", 1},
                                    {"maintenance_start", "2024-05-01 00:00:00"},
                                    {"maintenance_end", "2024-05-01 00:00:00"},
                                    {"is_AD", 0},
                                    {"is_finish", isFinish},
                                    {"store_type", store}}};
        return lists;
    };
    hooks.storeType = State::STORE_TYPE::PLAYSTORE;
    struct {
        Server::Json lists;
        int loginServer;
        int isPass;
        bool leaves;
    } const cases[] = {
        {state(1), 0, 0, false},
        {state(0), 0, 1, true},
        {state(0), 1, 0, true},
        {state(0), 2, 0, false}, // another server is closed
        {maintenance("PLAYSTORE", 0), 0, 0, true},
        {maintenance("PLAYSTORE", 0), 0, 1, false},
        {maintenance("PLAYSTORE", 1), 0, 0, false},
        {maintenance("APPSTORE", 0), 0, 0, false},
    };
    for (const auto& each : cases) {
        Scenes::Load("MainScene");
        Scenes::ChangeIfRequested();
        Preferences::SetInt("loginServer", each.loginServer);
        data.isPass = each.isPass;
        Sync(each.lists);
        EXPECT_EQ(Scenes::Current(), each.leaves ? "StartScene" : "MainScene") << &each - cases;
    }
    data.isPass = 0;
}
