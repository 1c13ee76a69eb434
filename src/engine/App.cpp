#include "engine/App.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/Script.h"
#include "engine/SharedClock.h"
#include "engine/Tween.h"
#include "engine/World.h"
#include "engine/art/Atlas.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Speaker.h"
#include "engine/ui/Input.h"
#include "engine/ui/SceneFile.h"
#include "engine/ui/Screen.h"

#include <SDL.h>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <thread>

bool AppOptions::Read(int count, char** words) {
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        const char* value = i + 1 < count ? words[i + 1] : nullptr;
        if (word == "--offscreen") {
            offscreen = true;
            continue;
        }
        if (!value) {
            LogError("not understood: " + word);
            return false;
        }
        ++i;
        if (word == "--data")
            data = value;
        else if (word == "--script")
            script = value;
        else if (word == "--scene")
            scene = value;
        else if (word == "--join")
            join = value;
        else if (word == "--clock")
            clock = value;
        else if (const char* equals = std::strchr(value, '='); word == "--preset" && equals)
            presets[std::string(value, equals)] = equals + 1;
        else if (word == "--speed")
            speed = std::atoi(value);
        else {
            LogError("not understood: " + word);
            return false;
        }
    }
    if (speed >= 1) return true;
    LogError("--speed takes a whole number from 1");
    return false;
}

namespace App {

/// Seconds since the machine started, including those for which it slept.
static double SecondsSinceBoot() {
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

constexpr double frameLength = 1 / 60.0;
/// In seconds. A longer gap between two frames means that the machine slept or was stopped. It counts as a
/// pause: no frames are played for it.
constexpr double longestGap = 5;

static Canvas* canvas; // null except while Run runs
static std::vector<Callback<bool>> pauseCallbacks;
static std::optional<int> exitCode;
static std::function<RoutineHandle()> quitRoutine;
static RoutineHandle endingRoutine;
static int frameRate = 60;
static int speed = 1;
static bool paused;
static double lastPlayed; // SecondsSinceBoot up to which frames have been played
static std::optional<SharedClock> sharedClock;

static bool HasGap() { return SecondsSinceBoot() - lastPlayed > longestGap; }

void OnQuit(std::function<RoutineHandle()> routine) { quitRoutine = std::move(routine); }

void Quit(int code) {
    exitCode = code;
    if (quitRoutine && endingRoutine.Done()) endingRoutine = quitRoutine();
}

static bool IsOver() { return exitCode && endingRoutine.Done(); }

void SetFrameRate(int framesPerSecond) { frameRate = std::clamp(framesPerSecond, 10, 60); }
void OnPause(Callback<bool> callback) { pauseCallbacks.push_back(std::move(callback)); }

void NotifyPause(bool pause) {
    std::erase_if(pauseCallbacks, [](const Callback<bool>& callback) { return !callback; });
    const std::vector<Callback<bool>> callbacks = pauseCallbacks; // a copy, as callbacks may add others
    for (const Callback<bool>& callback : callbacks) callback(pause);
}

/// Moves the local server's clock on. A game that is more than a second behind another one on that server
/// catches up with it.
static void ShareTime(double seconds) {
    if (sharedClock) sharedClock->Advance(seconds, speed);
}

/// Moves the device's clock and the server's on by the time since the last frame, so that the server counts
/// it as offline time. No frames are played for it.
static void CountTimeAway() {
    const double now = SecondsSinceBoot();
    const double away = (now - std::exchange(lastPlayed, now)) * speed;
    Clock::SetDeviceTime(Clock::DeviceTime() + away);
    ShareTime(away);
}

/// Pauses the program or ends the pause. No frames are played meanwhile.
static void SetPaused(bool pause) {
    if (std::exchange(paused, pause) == pause) return;
    Device::KeepAwake(!pause);
    if (!pause) CountTimeAway();
    NotifyPause(pause);
    if (pause) Preferences::Save();
}

// ---- frames

void Frame(double seconds) {
    Clock::Advance(seconds);
    ShareTime(seconds);
    World::StartComponents();
    World::CallEveryFrame();
    Routines::Resume();
    Tweens::Advance();
    Screen::Arrange();
    Routines::ResumeEndOfFrame();
    World::FreeDestroyed();
    Scenes::ChangeIfRequested();
    Preferences::Flush();
}

/// False when nothing that a camera shows had changed.
static bool Draw() {
    canvas->Begin();
    Screen::Draw(*canvas);
    return canvas->Present() > 0;
}

bool SaveScreenshot(const std::string& file) {
    if (!canvas) return false;
    canvas->Begin();
    Screen::Draw(*canvas);
    const bool saved = canvas->SaveScreenshot(file);
    canvas->Present();
    return saved;
}

// ---- events of the window

static void Handle(const SDL_Event& event) {
    if (event.type == SDL_QUIT) {
        CountTimeAway(); // the game may be minimised, or the machine has just woken up
        return Quit();
    }
    if (event.type != SDL_WINDOWEVENT) return Input::HandleEvent(event, *canvas);
    switch (event.window.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
        Speaker::Mute(true);
        return SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
        Speaker::Mute(false);
        return SetPaused(false);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        return Input::CancelTouch(); // the button's release would reach another window
    case SDL_WINDOWEVENT_EXPOSED:
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        canvas->RequestFullRepaint();
        Draw();
        return;
    default:
        return;
    }
}

/// Handles the events of the window. Waits up to this many seconds for the first one, so that a still screen
/// costs nothing.
static void HandleEvents(double wait) {
    const bool waits = canvas->Window() && wait > 0;
    if (!canvas->Window()) std::this_thread::sleep_for(std::chrono::duration<double>(wait));
    SDL_Event event;
    int came = waits ? SDL_WaitEventTimeout(&event, int(std::ceil(wait * 1000))) : SDL_PollEvent(&event);
    for (; came; came = SDL_PollEvent(&event)) Handle(event);
}

// ---- the loop

/// False without a display. The hint keeps SDL from falling back to its driver for invisible windows.
static bool OpenDisplay() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

/// Plays the frames that are due, all of the same length. After a slow picture several are due at once; on a
/// machine that is too slow for them the game runs slower.
static void PlayDueFrames() {
    const double now = SecondsSinceBoot();
    for (; lastPlayed + frameLength <= now && !IsOver(); lastPlayed += frameLength) {
        for (int i = 0; i < speed && !IsOver(); ++i) Frame(frameLength);
        if (SecondsSinceBoot() - now <= 0.1) continue;
        if (!HasGap()) lastPlayed = SecondsSinceBoot(); // a longer gap is Loop's: it counts as a pause
        return;
    }
}

/// Seconds to wait for events before the next frames are played. Longer when nothing has moved for a second.
static double Wait(double lastDrawn) {
    if (paused) return 0.1;
    const bool still = canvas->Window() && lastPlayed > lastDrawn + 1;
    return std::max(0.0, lastPlayed + (still ? 0.05 : 1.0 / frameRate) - SecondsSinceBoot());
}

static void Loop() {
    double lastDrawn = lastPlayed = SecondsSinceBoot();
    paused = false;
    while (!IsOver()) {
        HandleEvents(Wait(lastDrawn));
        if (HasGap() && exitCode) CountTimeAway(); // the program is closing: no pause callbacks
        if (HasGap() && !paused) {
            SetPaused(true);
            SetPaused(false);
        }
        if (paused && !exitCode) continue;
        PlayDueFrames();
        Input::UpdateInputMethod(*canvas);
        if (!canvas->Window() || !Screen::NeedsDrawing())
            continue; // without a window only SaveScreenshot draws
        if (Draw()) lastDrawn = SecondsSinceBoot();
    }
}

int Run(const AppOptions& options, const std::string& firstScene, const char* title) {
    Device::Open(options.data);
    Preferences::Open(options.data, options.presets);

    SDL_InitSubSystem(SDL_INIT_EVENTS);    // also without a window: Ctrl-C comes as an event
    SDL_SetHint(SDL_HINT_APP_NAME, title); // the desktop shows it as what keeps the screen awake
    // A click that gives the window the focus is a tap too.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    const bool offscreen = options.offscreen || !OpenDisplay();
    if (offscreen && !options.offscreen) Log("There is no display: the game runs without a window.");
    // Not a static: when the display goes away, its library calls exit, and by then the window can't be
    // closed any more.
    Canvas window(offscreen ? Canvas::Kind::Offscreen : Canvas::Kind::Window, 540, 960, title);
    canvas = &window;

    LoadContent("content");
    if (window.Window()) SDL_SetWindowIcon(window.Window(), Atlas::Paint("window_icon", 128).get());
    Scenes::SetReader(SceneFile::Read);
    Scenes::Load(options.scene.empty() ? firstScene : options.scene);
    if (!options.script.empty()) World::Persistent().NewChild("Script")->Add<Script>().Play(options.script);

    speed = options.speed;
    // Opened last, so that the time spent loading counts too.
    if (!options.clock.empty()) sharedClock.emplace(options.clock);
    Loop();

    SetPaused(true);
    World::Reset();
    Preferences::Save();
    canvas = nullptr;
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
    return *std::exchange(exitCode, std::nullopt);
}

} // namespace App
