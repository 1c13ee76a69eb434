/*
 * Provides the surroundings for tests of the game state: a signed-in player, a server that records
 * instead of sending, and time that moves when told to. The constructor clears what an earlier
 * test may have left, registers FakeServer, enters the main scene and fills the shared
 * DataManager. Requests then show up as text lines in calls, and the callbacks wait until a test
 * runs them.
 */
#pragma once

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/ServerCalls.h"
#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/World.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

/// Records what the state asks of the server, and answers when the test calls the callbacks.
struct FakeServer : ServerCalls {
    std::vector<std::string> calls;
    std::vector<nlohmann::ordered_json> posted;
    // These keep the callback of the latest request of their kind, and a new request replaces it.
    // Calling one is the server's answer; assigning {} ends the request without one.
    Callback<int> syncEnd;
    Callback<bool> guildMissionEnd;
    Callback<> stageHpEnd;

    void UpdateUserData(Callback<int> end) override {
        calls.push_back("sync");
        syncEnd = end;
    }
    // Leaves no line in calls, so tests can expect an empty list even when hit points were asked
    // for.
    void GetStageHp(Callback<> end) override { stageHpEnd = end; }
    // The mission and event requests drop their callback, so they get no answer.
    void MissionCheck(int mission, const BigInteger& total, Callback<int>) override {
        AddCall("total", mission, total.Text());
    }
    void MissionCheckPlus(int mission, int count, Callback<int>) override {
        AddCall("mission", mission, std::to_string(count));
    }
    void GuildMissionCheck(int mission, int count, Callback<bool> end) override {
        AddCall("guild", mission, std::to_string(count));
        guildMissionEnd = end;
    }
    void EventCheck(int quest, int count, bool isAdd, Callback<>) override {
        AddCall(isAdd ? "event add" : "event", quest, std::to_string(count));
    }
    void PostToBalanceServer(std::string endpoint, nlohmann::ordered_json form) override {
        calls.push_back(endpoint);
        // Holds posted forms alone, so its positions differ from those in calls.
        posted.push_back(form);
    }
    void AddCall(std::string what, int id, std::string count) {
        calls.push_back(what + " " + std::to_string(id) + " " + count);
    }
};

/// A signed-in player in the main scene.
struct StateTest : testing::Test {
    DataManager& data = Data();
    // The world owns the server object, and this reference is valid until the destructor resets
    // the world.
    FakeServer& server = World::Persistent().NewChild("server")->Add<FakeServer>();
    std::vector<std::pair<EVENT_TYPE, std::string>> events; // with their values

    StateTest() {
        Preferences::DeleteAll();
        // Hooks are global and may still hold lambdas that refer to local variables of a finished
        // test.
        hooks = {};
        ServerCalls::Provide(&server);
        EnterScene("MainScene");
        data.p_account = std::make_shared<Model::p_account>();
        data.p_account->player_uid = 7;
        data.p_stage = std::make_shared<Model::p_stage>();
        data.p_info = std::make_shared<Model::p_info>();
        data.isConnectNetwork = true;
        data.serverTime = std::make_shared<Model::p_reset>();
        // Two seconds before midnight, so that a short run of the clock crosses into a new day.
        data.serverTime->reset_time = DateTime(2024, 5, 1, 23, 59, 58);
        for (int id : {Item::Dia, Item::Elixir, Item::Gold, Item::HighElixir}) SetItem(id, 1, 0);
    }
    ~StateTest() override { World::Reset(); }

    static void EnterScene(const std::string& name) {
        // Each scene is an empty object with the scene's name, so no scene data has to be read.
        Scenes::SetReader([](const std::string& scene) { return Object::NewDetached(scene); });
        Scenes::Load(name);
        Scenes::ChangeIfRequested();
    }
    void SetItem(int id, int mark, BigInteger count) {
        auto item = std::make_shared<Model::p_item>();
        item->item_id = id;
        item->item_mark = mark;
        item->SetBalance(count);
        data.item_list.Set(id, item);
    }
    template <class... Types> void Listen(Types... types) {
        const auto addEvent = [this](EVENT_TYPE type, Component*, const Parameters& params) {
            // Keeps the first parameter as text, or an empty text if the event has none.
            events.emplace_back(type, params.size() ? params[0].Big().Text() : "");
        };
        (EventManager::Ins().AddListener(types, {&data, addEvent}), ...);
    }
    // Runs the clock in steps of a tenth of a second and resumes the routines after each, so
    // Seconds(61) gives them 610 turns.
    static void Seconds(int seconds) {
        for (int i = 0; i < seconds * 10; ++i) {
            Clock::Advance(0.1);
            Routines::Resume();
        }
    }
};
