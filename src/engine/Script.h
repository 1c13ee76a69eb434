#pragma once

#include "engine/Object.h"

#include <filesystem>

/// Plays the program the way a player does. A script has one step a line:
///
///     wait SECONDS           tap PATH            type PATH TEXT
///     back                   shot FILE.png       print PATH           quit
///
/// PATH begins at any object: "PopUp_Update/BtnMoveStore". A tap waits up to 10 seconds until the object can
/// be touched; then it fails, and with it the program, with exit code 1. What is typed ends with the return
/// key.
class Script : public Component {
public:
    void Play(const std::filesystem::path& file);

    /// Where a finger can touch an object now; its list is scrolled to it.
    static std::optional<Vec2> Reach(const Object& object);

private:
    Routine Run(std::vector<std::string> lines);
    Task<bool> Tap(std::string path);
    void Fail(const std::string& line, const std::string& why);
};
