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
    /// Some percent, or points, of a stat.
    void Give(State::OPTION option, int value) {
        data.p_artifact_option_list.push_back(
            std::make_shared<Model::p_option>(option, BigInteger(value) * 1'000'000, 0, 0));
    }
    void Play(double seconds) { Frames(int(seconds * 60)); }
    /// Plays until it is so, for five minutes at most. The server answers in real time, which it's given.
    template <class Condition> void PlayUntil(Condition condition) {
        for (int frame = 0; !condition(); ++frame) {
            ASSERT_LT(frame, 300 * 60);
            Frames(1);
            if (frame % 30 == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    /// Strong enough for everything.
    void MakeStrong() {
        data.r_orvan_stat->attack = BigInteger::FromText("1000000000000000000000000000000000000");
    }
    void Post(EVENT_TYPE type, const Parameters& parameters = {}) {
        EventManager::Ins().PostNotification(type, nullptr, parameters);
    }
};
