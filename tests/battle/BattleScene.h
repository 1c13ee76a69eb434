#pragma once

#include "PlayerTest.h"
#include "battle/BattleSceneManager.h"
#include "shell/LoadAssetBundle.h"

#include <gmock/gmock.h>

/// A new player in the main scene, with figures to look at, in fast time.
struct BattleScene : PlayerTest {
    BattleScene() {
        data.p_account->nickname = "Ember"; // has chosen one
        for (const char* name : {"Unit", "Costume", "BattleBackground", "Audio", "Voice"})
            data.assetbundle_list.push_back(std::make_shared<Model::bl_assetbundle>(
                0, name, BundleCache::PackedVersion(name).value_or(0)));
        LoadAssetBundle& bundles = LoadAssetBundle::Ins();
        const RoutineHandle loading = bundles.Start(bundles.LoadFromMemoryAsync(nullptr, nullptr));
        while (!loading.Done()) Frames(1);
    }
    void Play(double seconds) { Frames(int(seconds * 60)); }
    void Post(EVENT_TYPE type, const Parameters& parameters = {}) {
        EventManager::Ins().PostNotification(type, nullptr, parameters);
    }
};
