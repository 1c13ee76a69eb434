#pragma once

#include "PostLogin.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/UiTest.h"
#include "shell/services/PrefabManager.h"

/// The whole game with a new player, signed in to a server of the test's own.
struct PlayerTest : UiTest {
    static inline std::unique_ptr<LocalServer> server;
    static inline std::string referenceDocument;
    static void SetUpTestSuite() {
        server = std::make_unique<LocalServer>();
        referenceDocument = LocalServer::Post("api/Start/UpdateInitDataEX", Form::object());
    }
    static void TearDownTestSuite() { server.reset(); }

    DataManager& data = Data();

    PlayerTest() {
        playsTheGame = true;
        SeedRandom(1);
        hooks = {};
        Device::Open(server->folder.path / "device");
        Preferences::Open(server->folder.path / "device");
        Preferences::DeleteAll();
        Preferences::SetText("GameLang", "en");
        Label::SetTranslator([](const std::string& key) { return Message::GetMessage(key); });
        static_cast<ReferenceData&>(data) = ReadReferenceDocument(Document(referenceDocument), false);
        data.r_hot_time_list.clear(); // they come on weekends, and the machine's clock may be at one
        PrefabManager::Ins().LoadTemplates();
        static int players = 0;
        SignIn("player " + std::to_string(++players));
    }

    void SignIn(const std::string& id) {
        PostLogin(id);
        server->NameLogin(data.p_account->player_uid);
    }

    /// Loads a scene as the game does.
    void Enter(const std::string& scene) {
        Scenes::SetReader(SceneFile::Read);
        Scenes::Load(scene);
        Frames(2);
    }
    /// The values of ARENA_BATTLE_JOIN for a duel of the hero against itself.
    Parameters MirrorDuel() {
        data.p_arena_orvan = data.p_orvan;
        const auto account = std::make_shared<Model::p_account_arena>();
        const auto ranking = std::make_shared<Model::p_arena_ranking>();
        return {account, ranking, account, ranking, nullptr};
    }
    std::string TextOf(std::string_view path) { return World::Find(path)->Get<Label>()->Text(); }
    bool IsShown(std::string_view path) { return World::Find(path)->Showing(); }
};
