#pragma once

#include "engine/Object.h"

#include <filesystem>

/// Plays the program the way a player does. A script has one step a line:
///
///     wait SECONDS           tap PATH            type PATH TEXT
///     back                   shot FILE.png       print PATH           quit
///     see PATH TEXT          await FILE
///
/// PATH begins at any object: "PopUp_Update/BtnMoveStore". A tap waits up to 10 seconds until the object can
/// be touched; then it fails, and with it the program, with exit code 1. "type" ends with the return key.
/// "print" writes the label at PATH, or else all labels that show below it. "see" waits until one of those
/// labels shows TEXT, "await" until a file is there, such as another game's shot; both fail after two
/// minutes.
class Script : public Component {
public:
    void Play(const std::filesystem::path& file);

    /// Where a finger can touch an object now, if anywhere. Scrolls the list that holds it, if need be.
    static std::optional<Vec2> ScrollToTouchPoint(const Object& object);

private:
    Routine Run(std::vector<std::string> lines);
    /// Runs one step. Gives the reason why it failed, or an empty text.
    Task<std::string> RunStep(std::string line);
    Task<bool> Tap(std::string path);
    Task<bool> Await(std::function<bool()> condition);
    void Fail(const std::string& line, const std::string& why);
};
