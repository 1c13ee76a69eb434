#pragma once

#include "engine/Object.h"

#include <filesystem>

/// Plays the program the way a player does. A script has one step a line:
///
///     wait SECONDS           tap PATH            type PATH TEXT
///     back                   shot FILE.png       print PATH           quit
///     see PATH TEXT          await FILE
///
/// PATH begins at any object: "PopUp_Update/BtnMoveStore". A tap waits up to 10 seconds for the object to
/// become touchable. "type" ends with the return key. "print" writes the label at PATH, or else all labels
/// that show below it. "see" waits up to two minutes until one of those labels shows TEXT, "await" until a
/// file is there, such as another game's shot. A step that fails ends the program with exit code 1.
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
