#include "engine/App.h"
#include "TempFolder.h"
#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/SharedClock.h"
#include "engine/World.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <thread>

static void Send(SDL_WindowEventID what) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = Uint8(what)}};
    SDL_PushEvent(&event);
}

/// Sends the program to the background for a while, and ends it when it's back.
struct BackgroundStay : Component {
    double real = 0, device = 0;
    std::jthread later;

    void OnStart() override {
        App::OnPause({this, &BackgroundStay::OnPause});
        Preferences::SetInt("gold", 5);
        Send(SDL_WINDOWEVENT_MINIMIZED);
    }
    void OnPause(bool paused) {
        EXPECT_EQ(SDL_IsScreenSaverEnabled(), SDL_bool(paused));
        if (paused) {
            real = Clock::RealTime();
            device = Clock::DeviceTime();
            later = std::jthread([] {
                std::this_thread::sleep_for(std::chrono::milliseconds(300));
                Send(SDL_WINDOWEVENT_RESTORED);
            });
        } else {
            EXPECT_EQ(Clock::RealTime(), real);
            EXPECT_GE(Clock::DeviceTime(), device + 2 * 0.3);
            App::Quit(7);
        }
    }
};

TEST(AppTest, TheGameStandsStillWhileItIsAwayAndTheClockOfItsServerGoesOn) {
    std::filesystem::current_path(SOURCE_DIR);
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    const TempFolder folder;
    World::Persistent().NewChild("stay")->Add<BackgroundStay>();
    const AppOptions options{
        .offscreen = true, .data = folder.path, .speed = 2, .clock = folder.path / "clock"};
    const SharedClock server(options.clock);
    const double start = server.Time(), device = Clock::DeviceTime();
    EXPECT_EQ(App::Run(options, "../tests/scenes/First", ""), 7);
    EXPECT_GE(server.Time() - start + 0.001, Clock::DeviceTime() - device); // more by the time spent loading
    Preferences::Open(folder.path);
    EXPECT_EQ(Preferences::GetInt("gold"), 5);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
