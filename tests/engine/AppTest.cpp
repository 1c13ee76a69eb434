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

static void Close() {
    SDL_Event event{.type = SDL_QUIT};
    SDL_PushEvent(&event);
}

/// Closes the program while it is in the background.
struct ClosedWhileAway : Component {
    std::jthread later;

    void OnStart() override {
        App::OnPause({this, &ClosedWhileAway::OnPause});
        Send(SDL_WINDOWEVENT_MINIMIZED);
    }
    void OnPause(bool) {
        later = std::jthread([] {
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
            Close();
        });
    }
};

/// Lets the machine fall asleep in the middle of a frame, and closes the program when it wakes up.
struct ClosedOnWaking : Component {
    void OnStart() override {
        std::this_thread::sleep_for(std::chrono::milliseconds(5100));
        Close();
    }
};

struct AppTest : testing::Test {
    const TempFolder folder;
    const AppOptions options{
        .offscreen = true, .data = folder.path, .speed = 2, .clock = folder.path / "clock"};
    const SharedClock server{options.clock};
    const double start = server.Time();

    AppTest() {
        std::filesystem::current_path(SOURCE_DIR);
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
    }
    ~AppTest() override {
        App::OnQuit({});
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    /// Runs the program with a component of this kind, and returns its exit code.
    template <class T> int Run() const {
        World::Persistent().NewChild("test")->Add<T>();
        return App::Run(options, "../tests/scenes/First", "");
    }
};

TEST_F(AppTest, TheGameStandsStillWhileItIsAwayAndTheClockOfItsServerGoesOn) {
    const double device = Clock::DeviceTime();
    EXPECT_EQ(Run<BackgroundStay>(), 7);
    EXPECT_GE(server.Time() - start + 0.001, Clock::DeviceTime() - device); // more by the time spent loading
    Preferences::Open(folder.path);
    EXPECT_EQ(Preferences::GetInt("gold"), 5);
}

TEST_F(AppTest, TheTimeAwayIsCountedBeforeTheClosedGameSaves) {
    double saved = 0;
    App::OnQuit([&] {
        saved = server.Time();
        return RoutineHandle();
    });
    Run<ClosedWhileAway>();
    EXPECT_GE(saved, start + 2 * 0.3);
    const double second = server.Time();
    Run<ClosedOnWaking>();
    EXPECT_GE(saved, second + 2 * 5.1);
}
