#pragma once

#include "TempFolder.h"
#include "core/state/EventManager.h"
#include "engine/Device.h"
#include "engine/File.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/UiTest.h"
#include "engine/sound/Sounds.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/PrefabManager.h"

#include <gmock/gmock.h>

/// The main scene's shell without any screens.
struct ShellTest : UiTest {
    TempFolder folder;

    static std::unique_ptr<Object> EmptyMainScene(const std::string& name) {
        auto scene = Object::NewDetached(name);
        scene->NewChild("Camera")->Add<Camera>();
        const WeakRef<Object> shell = scene->NewChild("SceneManager");
        shell->Add<SceneManager>();
        shell->NewChild("UI");
        const WeakRef<Object> block = shell->NewChild("ClickPrevention");
        block->Add<TouchArea>().SetSize(Canvas::Size);
        block->SetActive(false);
        return scene;
    }

    ShellTest() {
        Device::Open(folder.path);
        Preferences::Open(folder.path);
        Sounds::Load(SOURCE_DIR "/content");
        Scenes::SetReader(EmptyMainScene);
        Scenes::Load("MainScene");
        // The battle's templates name classes that these tests are built without.
        PrefabManager& prefabs = PrefabManager::Ins();
        prefabs.PF_CommonMsg = SceneFile::Template("Prefab/PF_CommonMsg");
        prefabs.PF_CommonYesNo = SceneFile::Template("Prefab/PF_CommonYesNo");
        prefabs.PF_CommonMsg_GameQuit = SceneFile::Template("Prefab/PF_CommonMsg_GameQuit");
        prefabs.PF_TouchEffect = SceneFile::Template("Prefab/PF_TouchEffect");
        Frames(2);
    }

    BackStack& Open() { return SceneManager::Ins().BackButtonList; }
    /// Taps in an upper corner, where only the ground behind a popup is.
    void TapBeside() { TapAt({-500, 900}); }
    void PressBack() {
        Input::Back();
        Frames(1);
    }
    /// Sets the answers of the phone's services.
    void Answer(const std::string& json) { WriteFile(folder.path / "phone.json", json); }
};

/// Records which actions were called.
struct CallRecorder : Component {
    std::vector<std::string> calls;
    Callback<Object*> Record(std::string what) {
        return {this, [this, what](Object*) { calls.push_back(what); }};
    }
};
