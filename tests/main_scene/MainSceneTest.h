#pragma once

#include "PlayerTest.h"
#include "core/state/EventManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"

#include <gmock/gmock.h>
#include <thread>

/// Replaces a screen, and counts how often it is opened and refreshed.
struct FakeScreen : ScreenCtr {
    int opened = 0;
    int refreshed = 0;
    void Open() override { ++opened; }
    void Refresh() override { ++refreshed; }
};

/// A new player in the main scene.
struct MainSceneTest : PlayerTest {
    std::vector<int> events;

    MainSceneTest() { Enter("MainScene"); }
    void TearDown() override { EXPECT_EQ(LoggedErrors(), errors); }

    DateTime Now() { return data.serverTime->reset_time; }

    FakeScreen& Replace(WeakRef<ScreenCtr>& screen) {
        FakeScreen& fake = screen->object().Add<FakeScreen>();
        screen = &fake;
        return fake;
    }
    void Listen(std::initializer_list<EVENT_TYPE> types) {
        const auto record = [this](EVENT_TYPE type, Component*, const Parameters&) {
            events.push_back(type);
        };
        for (EVENT_TYPE type : types) EventManager::Ins().AddListener(type, {&data, record});
    }
    void Post(EVENT_TYPE type, const Parameters& parameters = {}) { ::Post(type, nullptr, parameters); }
    void Seconds(double seconds) { Frames(int(seconds * 60)); }
    std::string SpriteOf(std::string_view path) { return World::Find(path)->Get<Sprite>()->SpriteName(); }
    /// Lets frames pass until the condition holds; false after a few seconds.
    bool WaitUntil(auto condition) {
        for (int i = 0; i < 3000 && !condition(); ++i) {
            Frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
    void PressBack() {
        Input::Back();
        Frames(1);
    }
};
