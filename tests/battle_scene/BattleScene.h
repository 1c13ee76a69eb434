#pragma once

#include "PlayerTest.h"
#include "battle/BattleSceneManager.h"
#include "engine/Http.h"
#include "shell/services/LoadAssetBundle.h"

#include <gmock/gmock.h>

/// A new player in the main scene, with figures to look at, in fast time.
struct BattleScene : PlayerTest {
    int frameRate = 60;

    BattleScene() {
        server->host->StartOver();
        for (const char* name : {"Unit", "Costume", "BattleBackground", "Audio", "Voice"})
            data.assetbundle_list.push_back(std::make_shared<Model::bl_assetbundle>(
                0, name, BundleCache::PackedVersion(name).value_or(0)));
        LoadAssetBundle& bundles = LoadAssetBundle::Ins();
        const RoutineHandle loading = bundles.Start(bundles.LoadFromMemoryAsync(nullptr, nullptr));
        while (!loading.Done()) Frames(1);
    }
    ~BattleScene() override { EXPECT_EQ(LoggedErrors(), errors); }

    /// Some percent, or points, of a stat. As a record, because screens make their option lists anew.
    void Give(State::OPTION option, int value) {
        const auto effect = std::make_shared<Model::p_build_effect_value>();
        effect->effect_id = option;
        effect->effect_value = value;
        data.p_build_effect_value_list.push_back(effect);
        data.BuildOption();
    }
    /// The server answers in real time, however busy the machine is: each frame waits for it.
    void Step() {
        while (HttpRequestsUnderWay() > 0) std::this_thread::sleep_for(std::chrono::microseconds(50));
        Frame(1.0 / frameRate);
    }
    void Play(double seconds) {
        for (int frame = 0; frame < int(seconds * frameRate); ++frame) Step();
    }
    /// Plays until it is so, for five minutes at most.
    template <class Condition> void PlayUntil(Condition condition) {
        for (int frame = 0; !condition(); ++frame) {
            ASSERT_LT(frame, 300 * frameRate);
            Step();
        }
    }
    int Asked(const char* endpoint) { return server->host->ReceivedBy(endpoint).count; }
    /// Strong enough for everything.
    void MakeStrong() {
        data.r_orvan_stat->attack = BigInteger::FromText("1000000000000000000000000000000000000");
        server->host->Fail("api/Value/GetSaveStatInfoEX", {.broken = true}); // or it tells the true strength
    }
    void Post(EVENT_TYPE type, const Parameters& parameters = {}) { ::Post(type, nullptr, parameters); }
};
