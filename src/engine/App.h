#pragma once

#include "engine/Call.h"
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
    std::filesystem::path clock;         // a file that tells the local server the time
    Preferences::Presets presets;        // each given as --preset KEY=TEXT

    /// Logs what it doesn't understand and returns false.
    bool Read(int count, char** words);
};

/// The program as the system sees it: a window, a frame loop, and being sent to the background.
namespace App {
/// Shows a scene and runs until the player quits. Gives the exit code.
int Run(const AppOptions& options, const std::string& firstScene, const char* title);
void Quit(int exitCode = 0);
/// What is still to be done when the player quits. The program ends with this routine.
void OnQuit(std::function<RoutineHandle()> farewell);
void SetFrameRate(int framesPerSecond);

/// True when the program goes to the background, false when it returns. The clock stands still in between.
void OnPause(Call<bool> call);
/// Makes those calls, as the frame loop does.
void TellPause(bool pause);

/// One frame without drawing it: everything that moves goes on by this time.
void Frame(double seconds);
/// Draws the scene as it is and saves it as a PNG.
bool SaveShot(const std::string& file);
} // namespace App
