#pragma once

#include "LocalServer.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "engine/App.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"

#include <gmock/gmock.h>

/// A signed-in player and a game server of its own, for calls in fast time.
struct CallTest : testing::Test {
    struct Screen : Component {};

    static inline std::unique_ptr<LocalServer> server;
    static void SetUpTestSuite() { server = std::make_unique<LocalServer>(); }
    static void TearDownTestSuite() { server.reset(); }

    Screen& screen = World::Scene().NewChild("screen")->Add<Screen>();
    DataManager& data = DataManager::Ins();
    DataUpdateManager& calls = DataUpdateManager::Ins();
    bool clicksBlocked = false;

    CallTest() {
        server->Restart(); // no faults of earlier tests
        Scenes::SetReader(Object::Loose);
        Device::Open(server->folder.path / "device");
        Preferences::Open(server->folder.path / "device");
        hooks.setClickPrevention = Call<bool>(&screen, [this](bool block) { clicksBlocked = block; });
        SignIn("player");
    }
    ~CallTest() override {
        World::Reset();
        hooks = {};
    }

    void SignIn(const std::string& id) {
        const Form form = {{"account_id", id},  {"pw", Device::Id()},    {"store_type", "PLAYSTORE"},
                           {"login_server", 1}, {"deviceModel", "test"}, {"language", "en"}};
        const Document login(LocalServer::Post("api/Start/CheckPlayerLoginEX", form));
        Reply reply(login);
        reply.Replace(data.p_account);
        reply.Replace(data.p_orvan);
        reply.Replace(data.p_stage);
        reply.Replace(data.p_info);
        reply.Replace(data.r_orvan_level_cost);
        reply.Replace(data.r_orvan_stat);
        reply.ItemSetting();
        reply.QuestSetting();
        reply.UnitSetting();
        reply.CostumeSetting();
        reply.GuildDataSet();
        reply.Commit();
    }

    /// Lets frames pass until it is so, for at most a few real seconds.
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
