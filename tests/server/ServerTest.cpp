#include "LocalServer.h"
#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "engine/File.h"
#include "net/PacketJob.h"

#include <csignal>
#include <fstream>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <zlib.h>

using namespace Model;
using testing::HasSubstr;
using testing::ThrowsMessage;

static Document Ask(const std::string& endpoint, const Form& form) {
    return Document(LocalServer::Post(endpoint, form));
}

static Document Login(const std::string& id, const std::string& pw) {
    return Ask("api/Start/CheckPlayerLoginEX", {{"account_id", id},
                                                {"pw", pw},
                                                {"store_type", "PLAYSTORE"},
                                                {"login_server", 1},
                                                {"deviceModel", "test"},
                                                {"language", "en"}});
}

static int NetworkState(int uid, const std::string& pw) {
    const Form form = {{"pi", uid}, {"pw", pw}, {"store_type", "PLAYSTORE"}};
    const Document reply = Ask("api/Common/verifyNetworkStateEX", form);
    EXPECT_EQ(reply.Table("b_data_save_time")[0].Get<int>("delaytime_sec"), 60);
    return reply.Table("server_state")[0].Get<int>("rt");
}

/// The form of a progress sync.
static Form Progress(int uid, const std::string& pw) {
    return {{"player_uid", uid},
            {"pw", pw},
            {"player_level", 7},
            {"player_exp", 900},
            {"continent_id", 310101},
            {"chapter", 2},
            {"cur_stage", 3},
            {"boss_kill", 1},
            {"play_time", 60},
            {"monster_kill", "123456789012345678901234567890"},
            {"last_chapter_id", 31010102},
            {"stage", 3},
            {"today_monster_kill", "0"},
            {"gold_get", "123456789"},
            {"dia_get", "0"},
            {"elixir_get", "0"},
            {"item", {{{"item_id", Item::Gold}, {"amount", "98765432109876543210"}}}}};
}

/// Posts a body as it is. Returns the error with which the server refuses it; empty if it doesn't.
static std::string PostPlain(const std::string& endpoint, std::string body, const HttpHeaders& headers = {}) {
    return WaitForHttp(HttpPost(Define::Ins().GetWebURL(endpoint), std::move(body), headers)).error;
}

class ServerTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        server = std::make_unique<LocalServer>();
        // Reading a player's rows needs the reference tables.
        static_cast<ReferenceData&>(Data()) =
            ReadReferenceDocument(Ask("api/Start/UpdateInitDataEX", Form::object()), false);
    }
    static void TearDownTestSuite() { server.reset(); }
    static inline std::unique_ptr<LocalServer> server;
};

template <class... Records> static void ExpectRows(const Document& reply) {
    const auto check = [&]<class Record>() {
        EXPECT_TRUE(reply.Has(Record::TableName)) << Record::TableName;
        EXPECT_NO_THROW(reply.Rows<Record>()) << Record::TableName;
    };
    (check.template operator()<Records>(), ...);
}

TEST_F(ServerTest, LoginGivesWhatTheClientReads) {
    const Document reply = Login("newcomer", "secret");
    ExpectRows<p_account, p_orvan, p_item, p_stage, p_quest, p_unit, p_treasure, p_gacha, p_mileage,
               p_mileage_reward, p_info, p_orvan_skill, p_costume, p_dungeon, p_equip, p_equip_remodeling,
               p_equip_memorystone, p_mission, p_gift, p_reset, p_special_gift, p_shop, p_build_change_free,
               p_build_effect, p_builder, p_mission_frog, p_build_effect_value, p_expedition, p_buff,
               p_attendance, p_story, p_stage_reward, p_tutorial_mission, p_chat_blacklist, p_explore,
               p_artifact, p_event, p_event_shop, r_orvan_level_cost, r_quest_cost, r_treasure_cost,
               r_stage_hp, r_orvan_stat, b_guild_raid, p_artifact_store, b_contents_open, b_guild_system,
               p_guild, p_guild_request, p_guild_treasure, p_guild_mission>(reply);
    for (const char* table : {"p_ancient_equip", "p_member_account", "p_guild_member", "p_member_costume"}) {
        EXPECT_TRUE(reply.Has(table)) << table;
    }
    EXPECT_EQ(reply.First<int>("rt_type"), 1);
    EXPECT_EQ(reply.First<int>("OFFLINE_TIME"), 0);
    EXPECT_GT(reply.First<int>("rank"), 1); // the sample players are ahead
    EXPECT_GT(reply.Single<p_reset>()->reset_time, reply.First<DateTime>("serverTime"));
    EXPECT_EQ(reply.Single<p_account>()->nickname, reply.Single<p_account>()->player_id);
    EXPECT_EQ(reply.Single<r_stage_hp>()->hp, 1000);
    EXPECT_EQ(reply.Single<r_orvan_stat>()->hp, 1000);
}

TEST_F(ServerTest, ProgressIsThereAfterARestart) {
    const int uid = Login("player", "first").Single<p_account>()->player_uid;
    const Form progress = Progress(uid, "first");
    EXPECT_EQ(Ask("api/User/UpdateUserDataEX", progress).First<int>("RT"), 1);

    server->Restart();
    const Document reply = Login("player", "first");
    const auto account = reply.Single<p_account>();
    EXPECT_EQ(account->player_uid, uid);
    EXPECT_EQ(account->player_level, 7);
    EXPECT_EQ(reply.Single<p_stage>()->cur_stage, 3);
    EXPECT_EQ(reply.Single<p_info>()->monster_kill.Text(), "123456789012345678901234567890");
    for (const auto& item : reply.Rows<p_item>()) {
        if (item->item_id == Item::Gold) EXPECT_EQ(item->Balance().Text(), "98765432109876543210");
    }
    for (const auto& mission : reply.Rows<p_mission>()) { // the achievement for gained gold
        if (mission->mission_id == 810206) EXPECT_EQ(mission->get_reward, REWARD_STATE::COMPLETE);
    }

    // Another device takes the account over.
    EXPECT_EQ(NetworkState(uid, "first"), 1);
    Login("player", "second");
    EXPECT_EQ(NetworkState(uid, "first"), -1);
    EXPECT_EQ(Ask("api/User/UpdateUserDataEX", progress).First<int>("RT"), 0);
    EXPECT_EQ(NetworkState(0, ""), 1);
}

TEST_F(ServerTest, MissionsGoOnWithTheTargetsOfNewerContent) {
    constexpr int goldGained = 810206;
    const int uid = Login("veteran", "x").Single<p_account>()->player_uid;
    server->host->Change(uid, [](Server::Account& account) { // level 11 once had the target 1000 ^ 11
        Server::GetRow(account["p_mission"], "mission_id", goldGained)
            .update({{"mission_rid", 81020611},
                     {"mission_level", 11},
                     {"target_count", 1},
                     {"target_count_unit", 11},
                     {"current_count", "1" + std::string(24, '0')}});
    });
    const auto missions = Login("veteran", "x").Rows<p_mission>();
    const auto mission = FindOne(missions, &p_mission::mission_id, goldGained);
    EXPECT_EQ(mission->target_count, 100);
    EXPECT_EQ(mission->target_count_unit, 7);
    EXPECT_EQ(mission->get_reward, REWARD_STATE::COMPLETE);
}

TEST_F(ServerTest, WhatTheContentHasDroppedLocksNobodyOut) {
    static constexpr int goldGained = 810206, dropped = 999999;
    const int uid = Login("veteran", "x").Single<p_account>()->player_uid;
    server->host->Change(uid, [](Server::Account& account) {
        Server::Json& missions = account["p_mission"];
        missions.push_back(missions[0]);
        missions.back().update({{"mission_id", dropped}, {"mission_rid", dropped}});
        Server::GetRow(missions, "mission_id", goldGained)
            .update({{"mission_rid", dropped}, {"mission_level", 99}, {"target_count_unit", 99}});
        account["p_event"][0]["event_quest_id"] = dropped;
    });
    const auto missions = Login("veteran", "x").Rows<p_mission>();
    EXPECT_EQ(FindOne(missions, &p_mission::mission_id, goldGained)->mission_level, 20)
        << "the last there is";
    EXPECT_FALSE(FindFirst(missions, &p_mission::mission_id, dropped));
}

TEST_F(ServerTest, ASyncWithAStageThatTheGameDoesNotHaveLeavesTheOldOne) {
    const int uid = Login("wanderer", "x").Single<p_account>()->player_uid;
    for (const auto& [chapter, stage] : {std::pair(1, 400000), {1, 11}, {2, 0}, {77, 1}}) {
        Form progress = Progress(uid, "x");
        progress.update({{"chapter", chapter},
                         {"cur_stage", stage},
                         {"last_chapter_id", 31010100 + chapter},
                         {"stage", stage}});
        EXPECT_EQ(Ask("api/User/UpdateUserDataEX", progress).First<int>("RT"), 1);

        const Document reply = Login("wanderer", "x");
        EXPECT_EQ(reply.Single<p_stage>()->chapter, 1);
        EXPECT_EQ(reply.Single<p_stage>()->cur_stage, 1);
        EXPECT_EQ(reply.Single<p_info>()->last_chapter_id, 31010101);
        EXPECT_EQ(reply.Single<p_info>()->stage, 1);
        EXPECT_EQ(reply.Single<p_account>()->player_level, 7); // the rest of the sync counts
    }
}

TEST_F(ServerTest, TheHerosStrengthCountsTheLevelsThatStatsAdd) {
    const int uid = Login("learned", "x").Single<p_account>()->player_uid;
    const Form bonus = {{"option_id", 271011}, {"value", "20000000"}};
    Ask("api/Common/SaveOptionInfoEX",
        {{"player_uid", uid}, {"p_option", Form::array({bonus})}, {"attack_power", "0"}});
    EXPECT_EQ(Login("learned", "x").Single<r_orvan_stat>()->attack,
              Ask("api/Value/GetSaveStatInfoEX", {{"level", 21}}).Single<r_orvan_stat>()->attack);
}

TEST_F(ServerTest, ARestartedServerKeepsItsPortUnlessAnotherHasTakenIt) {
    const std::string address = Define::Ins().GetWebURL("");
    Login("regular", "x"); // its connection lingers on the port
    server->Restart();
    EXPECT_EQ(Define::Ins().GetWebURL(""), address);

    LocalServer another;
    std::filesystem::copy_file(server->host->SettingsFile(), another.host->SettingsFile(),
                               std::filesystem::copy_options::overwrite_existing);
    another.Restart();
    EXPECT_NE(Define::Ins().GetWebURL(""), address);
    EXPECT_EQ(Login("regular", "x").First<int>("rt_type"), 1);
    Define::Ins().ReadSettings(server->host->SettingsFile());
}

/// While this exists, the program can't write to any file.
struct FullDisk {
    rlimit before{};
    FullDisk() {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit none{0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

TEST_F(ServerTest, OnAFullDiskCallsFailUntilThereIsRoomAgain) {
    const int uid = Login("hoarder", "x").Single<p_account>()->player_uid;
    const auto sync = [&] { return Ask("api/User/UpdateUserDataEX", Progress(uid, "x")); };
    const auto syncWithoutRoom = [&] {
        const FullDisk full;
        EXPECT_FALSE(WriteFile(server->host->SettingsFile(), "{}"));
        sync();
    };
    EXPECT_THAT(syncWithoutRoom, ThrowsMessage<std::runtime_error>(HasSubstr("500")));
    EXPECT_EQ(Login("hoarder", "x").Single<p_account>()->player_level, 1);
    sync();
    EXPECT_EQ(Login("hoarder", "x").Single<p_account>()->player_level, 7);
}

TEST_F(ServerTest, AChatThatCannotBeReadAnyMoreBeginsAnew) {
    const std::filesystem::path file = server->folder.path / "chat.sqlite";
    const auto channels = [&] { return Database(file).Run("SELECT * FROM channel").size(); };
    for (const int damagedPage : {0, 1}) {
        Database(file, Database::Use::Write).Run("INSERT INTO channel VALUES ('world')");
        server->Restart();
        EXPECT_EQ(channels(), 1u);
        server->host.reset();
        std::fstream(file).seekp(4096 * damagedPage) << std::string(4096, '?');
        server->Restart();
        EXPECT_EQ(channels(), 0u);
    }
}

TEST_F(ServerTest, EachServerHasSecretsOfItsOwnThatOnlyItsOwnerReads) {
    const std::string key = Define::Ins().aesKey;
    for (const char* file : {"settings.json", "accounts.sqlite", "chat.sqlite"})
        EXPECT_EQ(std::filesystem::status(server->folder.path / file).permissions(),
                  std::filesystem::perms(0600))
            << file;
    {
        const LocalServer another;
        EXPECT_NE(Define::Ins().aesKey, key);
    }
    server->Restart();
    EXPECT_EQ(Define::Ins().aesKey, key) << "clients have cached what it sealed";
}

TEST_F(ServerTest, CallsFailOnPurpose) {
    const std::string endpoint = "api/Start/CheckPlayerLoginEX";
    const int before = server->host->ReceivedBy(endpoint).count;
    const auto fail = [&](Server::Fault fault) { server->host->SetFault(endpoint, std::move(fault)); };
    const auto login = [] { Login("unlucky", "x"); };

    fail({.status = 503});
    EXPECT_THAT(login, ThrowsMessage<std::runtime_error>(HasSubstr("503")));
    fail({.isRequestLost = true});
    EXPECT_THROW(login(), std::runtime_error);
    fail({.garbage = true});
    EXPECT_THAT(login, ThrowsMessage<std::runtime_error>(HasSubstr("Base64")));
    fail({.missingTable = "p_item"});
    EXPECT_FALSE(Login("unlucky", "x").Has("p_item"));
    fail({.lists = {{"rank", {5}}}, .refusal = -2, .keepsRows = true});
    const Document refused = Login("refused", "x");
    EXPECT_EQ(refused.First<int>("rt_type"), -2);
    EXPECT_EQ(refused.First<int>("rank"), 5);
    fail({});
    const int uid = Login("refused", "x").Single<p_account>()->player_uid;
    EXPECT_EQ(uid, refused.Single<p_account>()->player_uid); // the refusal had made no account
    EXPECT_EQ(server->host->ReceivedBy(endpoint).count, before + 6);
    EXPECT_EQ(server->host->ReceivedBy(endpoint).form.at("account_id"), "refused");
}

TEST_F(ServerTest, FaultyRequestsChangeNothing) {
    const auto error = [](const std::string& endpoint, const Form& form) {
        return [=] { LocalServer::Post(endpoint, form); };
    };
    EXPECT_THROW(error("api/Nothing/HereEX", {})(), std::runtime_error);
    EXPECT_THROW(error("api/Value/GetStageHpEX", {{"player_uid", 4711}})(), std::runtime_error);
    for (const int nobody : {0, -1, 4711}) {
        const Form form = {{"player_uid", nobody}, {"intro", "Hi"}};
        EXPECT_THROW(error("api/Profile/SetIntroEX", form)(), std::runtime_error) << nobody;
        EXPECT_THROW(error("api/Profile/GetOtherPlayerInfoEX", form)(), std::runtime_error) << nobody;
    }
    EXPECT_EQ(Ask("api/User/CheckNicknameEX", {{"nickname", "Nobody"}}).First<int>("rt_type"), 1);
    const int uid = Login("faulty", "x").Single<p_account>()->player_uid;
    // The sync fails at the missing balance, after its level has been read.
    EXPECT_THROW(error("api/User/UpdateUserDataEX",
                       {{"player_uid", uid}, {"pw", "x"}, {"player_level", 99}, {"player_exp", 1}})(),
                 std::runtime_error);
    EXPECT_EQ(Login("faulty", "x").Single<p_account>()->player_level, 1);
    EXPECT_THAT(PostPlain("api/Value/GetStageHpEX", "{\"ts\": 1}"), HasSubstr("500"));
}

TEST_F(ServerTest, AMachinesClockMaySayAnyYear) {
    for (const int year : {1970, 2020}) {
        DateTime now(year, 1, 1, 12);
        const LocalServer old([&] { return now; });
        Login("early", "x");
        now = DateTime(2027, 3, 3, 12);
        const Document reply = Login("early", "x");
        EXPECT_GT(reply.Single<b_guild_raid>()->raid_boss_id, 0) << year;
    }
    Define::Ins().ReadSettings(server->host->SettingsFile());
}

/// Sends requests on which a careless server would spend much time or memory.
TEST_F(ServerTest, WhatNoGameSendsIsAnError) {
    const std::string endpoint = "api/Start/GetServerTimeEX", brackets(20'000, '['), blanks(1 << 20, ' ');
    const HttpHeaders json = {"Content-Type: application/json"};
    EXPECT_THAT(PostPlain(endpoint, "{\"ts\": " + brackets, json), HasSubstr("500"));
    EXPECT_THAT(PostPlain("chat/send", "{\"ts\": " + brackets, json), HasSubstr("401"));
    EXPECT_NE(PostPlain(endpoint, blanks, json), "");
    EXPECT_NE(PostPlain("chat/send", "{}", {"X-Endless: " + std::string(300'000, 'x')}), "HTTP status 401");

    const auto ask = [&](int members) {
        Form form;
        for (int i = 0; i < members; ++i) form["member" + std::to_string(i)] = "{[:";
        return Ask(endpoint, form).Has("serverTime");
    };
    EXPECT_TRUE(ask(100));
    EXPECT_THAT([&] { ask(2000); }, ThrowsMessage<std::runtime_error>(HasSubstr("500")));

    std::string bomb(compressBound(blanks.size()), '\0');
    uLongf size = bomb.size();
    compress(reinterpret_cast<Bytef*>(bomb.data()), &size, reinterpret_cast<const Bytef*>(blanks.data()),
             blanks.size());
    bomb.resize(size);
    EXPECT_THAT(PostPlain("junk", bomb, {"Content-Encoding: gzip"}), HasSubstr("400"));

    constexpr int ticket = 710201, million = 1'000'000;
    const int uid = Login("lucky", "x").Single<p_account>()->player_uid;
    server->host->Change(uid, [](Server::Account& account) { account.SetItem(ticket, million); });
    const Form draws = {{"player_uid", uid}, {"item_id", ticket}, {"count", million}, {"reward_amount", "0"}};
    EXPECT_EQ(Ask("api/Gacha/GachaSummonsEX", draws).First<int>("rt_type"), 0);

    const std::string key(16, 'k');
    EncryptPacketJob sealed(std::string(65 << 20, ' '), key, key);
    sealed.Execute();
    DecryptPacketJob opened(DecodeBase64(sealed.GetEncryptString()), key, key);
    opened.Execute();
    EXPECT_THROW(opened.GetDecryptString(), std::runtime_error);
}

/// Other players' requests read this player's rows, and would fail if one couldn't be read.
TEST_F(ServerTest, OddFormsLeaveNothingThatOthersCannotRead) {
    const int uid = Login("odd", "x").Single<p_account>()->player_uid;
    const auto send = [=](const std::string& endpoint, Form form) {
        form["player_uid"] = uid;
        return Ask(endpoint, form);
    };
    const std::string updateName = "api/User/UpdateNicknameEX", found = "api/Guild/GuildCreate2EX";
    const Form guild = {
        {"guild_name", "Oddities"}, {"join_level_type", 0}, {"join_type", 1}, {"create_cost", "0"}};
    const auto with = [&](Form form, const Form& odd) {
        form.update(odd);
        return form;
    };
    const std::pair<std::string, Form> odd[] = {
        {updateName, {{"nickname", nullptr}, {"dia", "0"}}},
        {updateName, {{"nickname", std::string(1000, 'x')}, {"dia", "0"}}},
        {"api/User/SetNicknameGenderEX", {{"nickname", "Fine"}, {"gender", 7}}},
        {"api/Profile/SetIntroEX", {{"intro", {{"a", 1}}}}},
        {"api/Profile/ChangeIconEX", {{"icon_id", 5}}},
        {"api/Common/SaveOptionInfoEX", {{"attack_power", "1"}, {"p_option", {{{"option_id", nullptr}}}}}},
        {"api/Common/SaveOptionInfoEX",
         {{"attack_power", "1"}, {"p_option", {{{"option_id", 271011}, {"value", std::string(30, '9')}}}}}},
        {found, with(guild, {{"guild_name", 5}})},
        {found, with(guild, {{"join_type", "free"}})},
    };
    for (const auto& [endpoint, form] : odd)
        EXPECT_THROW(send(endpoint, form), std::runtime_error) << endpoint << form;

    const Document founded = send(found, with(guild, {{"guild_uid", "mine"}, {"guild_exp", 1'000'000}}));
    EXPECT_EQ(founded.First<int>("RT"), 1);
    EXPECT_GT(founded.Single<p_guild>()->guild_uid, 0);
    EXPECT_EQ(founded.Single<p_guild>()->guild_exp, 0);
    const int own = founded.Single<p_guild>()->guild_uid;
    EXPECT_THROW(send("api/Guild/GuildTextUploadEX", {{"guild_uid", own}, {"type", 1}, {"text", nullptr}}),
                 std::runtime_error);
    EXPECT_EQ(Login("neighbour", "x").First<int>("rt_type"), 1);
}

TEST_F(ServerTest, TheReferenceDatabaseHoldsTheDocument) {
    const auto request = HttpGet(Define::Ins().GetWebURL("DownloadContents/QZ_LocalDB.sqlite"));
    EXPECT_GE(WaitForHttp(request).text.size(), 20'000u);
    WriteFile(server->folder.path / "downloaded", request->text);
    Database file(server->folder.path / "downloaded");

    const int version =
        Ask("api/Start/GetClientVersionEX", {}).Table("bl_client_version")[0].Get<int>("sqlite_ver");
    EXPECT_EQ(file.Run("SELECT sqlite_ver FROM bl_sqlite_ver").at(0).at(0), std::to_string(version));
    const Database::Cells data = file.Run("SELECT ts_data, ref_data FROM r_data").at(0);
    int hour = 0, minute = 0, second = 0;
    EXPECT_EQ(std::sscanf(Common::DecryptPacket(data[0]).c_str(), "%d|%d|%d", &hour, &minute, &second), 3);
    const DateTime time(1, 1, 1, hour, minute, second);
    EXPECT_EQ(Common::DecryptPacket(data[1], time), LocalServer::Post("api/Start/UpdateInitDataEX", {}));
}
