#pragma once

#include "PlayerTest.h"
#include "battle/BattleSceneManager.h"
#include "engine/Http.h"
#include "shell/services/LoadAssetBundle.h"

#include <gmock/gmock.h>

/// A new player with all pictures and sounds loaded, who plays the main scene in fast time.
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

    /// Raises a stat of the player by some percent, or points. The rise is kept in a record, because screens
    /// make their option lists anew from the records.
    void Give(State::OPTION option, int value) {
        const auto effect = std::make_shared<Model::p_build_effect_value>();
        effect->effect_id = option;
        effect->effect_value = value;
        data.p_build_effect_value_list.push_back(effect);
        data.BuildOption();
    }
    /// Plays one frame as soon as no request is under way: the server answers in real time, however busy the
    /// machine is.
    void Step() {
        while (PendingHttpRequests() > 0) std::this_thread::sleep_for(std::chrono::microseconds(50));
        Frame(1.0 / frameRate);
    }
    void Play(double seconds) {
        for (int frame = 0; frame < int(seconds * frameRate); ++frame) Step();
    }
    /// Plays until a condition holds, for five minutes at most.
    template <class Condition> void PlayUntil(Condition condition) {
        for (int frame = 0; !condition(); ++frame) {
            ASSERT_LT(frame, 300 * frameRate);
            Step();
        }
    }
    int RequestCount(const char* endpoint) { return server->host->ReceivedBy(endpoint).count; }
    /// Gives the hero enough attack for any enemy.
    void MakeStrong() {
        data.r_orvan_stat->attack = BigInteger::FromText("1000000000000000000000000000000000000");
        // The reply would bring the true attack.
        server->host->SetFault("api/Value/GetSaveStatInfoEX", {.isRequestLost = true});
    }
    void Post(EVENT_TYPE type, const Parameters& parameters = {}) { ::Post(type, nullptr, parameters); }
};
