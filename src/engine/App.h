#pragma once

#include "engine/Callback.h"
#include "engine/Preferences.h"
#include "engine/Routine.h"

#include <filesystem>
#include <string>

/// What the command line says.
struct AppOptions {
    bool offscreen = false;              // no window
    std::filesystem::path data = "data"; // preferences, device id, downloads: a new folder is a new device
    int speed = 1;                       // all time runs this many times as fast
    std::filesystem::path script;        // steps to play, see Script.h
    std::string scene;                   // shown in place of the first one
    std::filesystem::path join;          // the data folder of another game, whose server is used
    std::filesystem::path clock;         // the local server's clock, see SharedClock.h
    Preferences::Presets presets;        // each given as --preset KEY=TEXT

    /// Reads the command line. Logs a word that it doesn't understand, and then returns false.
    bool Read(int count, char** words);
};

/// The program as the system sees it: a window, a frame loop, and being sent to the background.
namespace App {
/// Shows a scene and runs until the player quits. Gives the exit code.
int Run(const AppOptions& options, const std::string& firstScene, const char* title);
void Quit(int exitCode = 0);
/// Sets a routine that is started when the player quits. The program ends when the routine has ended.
void OnQuit(std::function<RoutineHandle()> routine);
void SetFrameRate(int framesPerSecond);

/// Adds a callback that gets true when the program goes to the background, and false when it returns. No
/// frames are played in between.
void OnPause(Callback<bool> callback);
/// Calls all callbacks given to OnPause, as the frame loop does.
void NotifyPause(bool pause);

/// Plays one frame of this length, without drawing it.
void Frame(double seconds);
/// Draws the scene as it is and saves it as a PNG.
bool SaveScreenshot(const std::string& file);
} // namespace App
