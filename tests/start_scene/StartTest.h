#pragma once

#include "LocalServer.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Database.h"
#include "engine/Device.h"
#include "engine/File.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/UiTest.h"
#include "engine/sound/Sounds.h"

#include <gmock/gmock.h>

/// The whole game on a new device, from its first frame.
struct StartTest : UiTest {
    static inline std::unique_ptr<LocalServer> server;
    static void SetUpTestSuite() { server = std::make_unique<LocalServer>(); }
    static void TearDownTestSuite() { server.reset(); }

    TempFolder device;

    StartTest() {
        playsTheGame = true;
        Sounds::Load(SOURCE_DIR "/content");
        Scenes::SetReader(SceneFile::Read);
        Begin();
        Preferences::SetText("GameLang", "en");
    }
    ~StartTest() override { server->host->StartOver(); }

    void SetFault(const std::string& endpoint, const Server::Fault& fault) {
        server->host->SetFault(endpoint, fault);
    }
    Server::TestHost::Received ReceivedBy(const std::string& endpoint) {
        return server->host->ReceivedBy(endpoint);
    }

    /// Starts the game anew, as a new launch of the program does.
    void Begin() {
        World::Reset(); // this destroys the state of the game, too
        hooks = {};
        Define::Ins().ReadSettings(server->host->SettingsFile());
        Device::Open(device.path);
        Preferences::Open(device.path);
        Scenes::Load("StartScene");
    }
    void BeginAgain() {
        Preferences::Save();
        Begin();
    }

    /// Lets frames pass until the condition holds. No frame passes before the server has answered, however
    /// busy the machine is.
    bool WaitUntil(const std::function<bool()>& condition, int frames = 3000) {
        while (frames-- > 0) {
            Frames(1);
            if (condition()) return true;
            while (PendingHttpRequests() > 0) std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
        return false;
    }
    bool IsShown(std::string_view path) {
        const WeakRef<Object> object = World::Find(path);
        return object && object->Showing();
    }
    bool WaitUntilShown(std::string_view path) {
        return WaitUntil([&] { return IsShown(path); });
    }
    /// Taps an object once a finger can reach it.
    void TapWhenThere(std::string_view path) {
        const bool there = WaitUntil([&] {
            const WeakRef<Object> object = World::Find(path);
            const WeakRef<TouchArea> area = object ? object->Get<TouchArea>() : nullptr;
            return area && area->Showing() &&
                   Screen::AreaAt(object->WorldTransform() * area->Area().Centre()) == area;
        });
        ASSERT_TRUE(there) << path;
        Tap(path);
        Frames(1);
    }
    std::string TextOf(std::string_view path) {
        const WeakRef<Object> object = World::Find(path);
        return object ? object->Get<Label>()->Text() : "missing";
    }

    // ---- what the player does
    void AcceptTerms() {
        TapWhenThere("BoxCollider");
        TapWhenThere("PF_TermPopup/BG/Terms/PrivacyAndService/Box");
        TapWhenThere("PF_TermPopup/BG/OKBtn");
    }
    void SignInAsGuest() {
        TapWhenThere("ServerSelect/Table/1");
        TapWhenThere("LoginAndroid/btnGuest");
        TapWhenThere("PF_CommonYesNo/Panel/YesButton");
    }
    /// Signs in as a guest who has played before.
    void SignInAgain() {
        TapWhenThere("BoxCollider");
        TapWhenThere("PF_CommonMsg/Panel/CloseButton"); // the caution
    }
    bool IsInMainScene() {
        return WaitUntil([] { return Scenes::Current() == "MainScene"; });
    }
};
