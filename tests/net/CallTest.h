#pragma once

#include "LocalServer.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "engine/App.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"

#include <atomic>
#include <gmock/gmock.h>

/// Converts to any kind of end callback, which adds its arguments to `results` as a text such as "0 none".
struct CallbackRecorder {
    Component* owner;
    std::vector<std::string>* results;

    template <class... Args> operator Callback<Args...>() const {
        return {owner, [results = results](Args... args) {
                    std::string text;
                    ((text += (text.empty() ? "" : " ") + Text(args)), ...);
                    results->push_back(text);
                }};
    }

private:
    static std::string Text(int number) { return std::to_string(number); }
    static std::string Text(const WeakRef<Object>& object) { return object ? "object" : "none"; }
    template <class T> static std::string Text(const std::shared_ptr<T>& record) {
        return record ? "record" : "none";
    }
    template <class T> static std::string Text(const std::optional<T>& list) {
        return list ? "list" : "none";
    }
    template <class T> static std::string Text(const std::vector<T>& list) {
        return list.empty() ? "none" : "list";
    }
};

/// Runs an operation that has `end` as its end callback, and returns the text of what that gets.
#define RESULT_OF(...) (results.clear(), calls.__VA_ARGS__, WaitForEnd())

/// A new player and a game server, for requests in fast time. The server's clock moves only by Pass.
struct CallTest : testing::Test {
    struct Screen : Component {};

    static inline std::unique_ptr<LocalServer> server;
    static inline ReferenceData reference;
    static inline const DateTime tuesdayMorning{2026, 1, 6, 6};
    static inline std::atomic<DateTime> now;
    static void SetUpTestSuite() {
        now = tuesdayMorning;
        server = std::make_unique<LocalServer>([] { return now.load(); });
        reference = ReadReferenceDocument(
            Document(LocalServer::Post("api/Start/UpdateInitDataEX", Form::object())), false);
    }
    static void TearDownTestSuite() { server.reset(); }

    Screen& screen = World::Scene().NewChild("screen")->Add<Screen>();
    DataManager& data = Data();
    DataUpdateManager& calls = DataUpdateManager::Ins();
    bool clicksBlocked = false;
    std::vector<std::string> results;
    CallbackRecorder end{&screen, &results};

    CallTest() {
        now = tuesdayMorning;
        server->host->StartOver();
        Scenes::SetReader(Object::NewDetached);
        Device::Open(server->folder.path / "device");
        Preferences::Open(server->folder.path / "device");
        hooks.setClickPrevention = Callback<bool>(&screen, [this](bool block) { clicksBlocked = block; });
        static_cast<ReferenceData&>(data) = reference;
        SignIn(testing::UnitTest::GetInstance()->current_test_info()->name());
    }
    ~CallTest() override {
        Scenes::Load("MainScene"); // the test may have ended in the start scene
        Scenes::ChangeIfRequested();
        World::Reset();
        hooks = {};
        server->host->StartOver();                                   // lets held answers go
        while (PendingHttpRequests() > 0) std::this_thread::yield(); // or the next test counts them
    }

    void SignIn(const std::string& id) {
        const Form form = {{"account_id", id},  {"pw", Device::ShortId()}, {"store_type", "PLAYSTORE"},
                           {"login_server", 1}, {"deviceModel", "test"},   {"language", "en"}};
        const Document login(LocalServer::Post("api/Start/CheckPlayerLoginEX", form));
        Reply reply(login);
        data.EndLogin();
        const auto replace = [&](auto&... records) { (reply.Replace(records), ...); };
        replace(data.p_account, data.p_orvan, data.p_stage, data.p_info, data.r_orvan_level_cost,
                data.r_orvan_stat, data.r_stage_hp, data.p_buff, data.p_gift, data.p_special_gift,
                data.p_reset, data.p_attendance, data.p_equip_memorystone, data.p_expedition,
                data.b_guild_raid_data);
        replace(data.p_gacha_list, data.p_mileage_list, data.p_mileage_reward_list, data.p_ancient_equip_list,
                data.p_dungeon_list, data.p_equip_list, data.p_equip_remodeling_list, data.p_mission_list,
                data.p_shop_list, data.p_build_change_free, data.p_build_effect_list, data.p_builder_list,
                data.p_story_list, data.p_stage_reward_list, data.p_tutorial_mission_list,
                data.p_explore_list, data.p_artifact_store_list, data.p_event_list, data.p_event_shop_list,
                data.p_chat_blacklist_list);
        data.serverTime = std::make_shared<Model::p_reset>();
        reply.ServerTime();
        reply.ItemSetting();
        reply.QuestSetting();
        reply.UnitSetting();
        reply.CostumeSetting();
        reply.GuildDataSet();
        reply.TreasureSetting();
        reply.ArtifactSetting();
        reply.OrvanSkillSettingSetting();
        reply.Commit();
        server->NameLogin(data.p_account->player_uid);
    }

    static void Pass(TimeSpan time) { now = now.load() + time; }
    /// Changes the player's records on the server.
    void Change(const std::function<void(Server::Account&)>& change) {
        server->host->Change(data.p_account->player_uid, change);
    }
    static Server::Json Sent(const std::string& endpoint) { return server->host->ReceivedBy(endpoint).form; }

    /// An end callback that stores the value it gets. WaitForEnd waits for it, too.
    template <class T> Callback<T> Into(T& place) {
        return {&screen, [this, &place](T value) { place = value, results.emplace_back(); }};
    }
    std::string WaitForEnd() {
        Until([this] { return !results.empty(); });
        return results.empty() ? "silence" : results.back();
    }

    /// Runs frames until the condition is true. Fails after 10 real seconds.
    template <class Condition> void Until(Condition condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!condition()) {
            ASSERT_LT(std::chrono::steady_clock::now(), end);
            App::Frame(1 / 60.0);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) App::Frame(1 / 60.0);
    }
};
