/*
 * Plays a script file step by step in a chain of routines. Play reads the lines and starts Run,
 * which awaits RunStep for one line after another; RunStep awaits Tap or Await where a step may
 * need many frames. A failure travels back as a text, and Run hands it to Fail, which logs it and
 * quits. Time limits count in real time, so they also pass while game time stands still.
 */
#include "engine/Script.h"

#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/MissingContent.h"
#include "engine/ui/Screen.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iomanip>
#include <sstream>

COMPONENT(Script);

void Script::Play(const std::filesystem::path& file) {
    std::ifstream text(file);
    if (!text) {
        Fail(file.string(), "can't be read");
        return;
    }
    std::vector<std::string> lines;
    for (std::string line; std::getline(text, line);)
        if (!line.empty() && line[0] != '#') lines.push_back(line);
    Start(Run(std::move(lines)));
}

void Script::Fail(const std::string& line, const std::string& why) {
    LogError("script: " + line + ": " + why);
    App::Quit(1);
}

std::optional<Vec2> Script::ScrollToTouchPoint(const Object& object) {
    if (const auto point = Screen::TouchPoint(object)) return point;
    const WeakRef<ScrollView> list = object.GetInParents<ScrollView>();
    if (!list || !object.Showing()) return std::nullopt;
    list->ScrollTo(object);
    return Screen::TouchPoint(object);
}

// Looks the object up anew in each frame, since it may appear, move or be replaced meanwhile. The
// wait ends once it exists, has a touch point and a tap there finds a target.
Task<bool> Script::Tap(std::string path) {
    const double until = Clock::RealTime() + 10;
    std::optional<Vec2> point;
    for (WeakRef<Object> object; !(object = World::Find(path)) || !(point = ScrollToTouchPoint(*object)) ||
                                 !Input::TapTargetAt(*point);) {
        if (Clock::RealTime() > until) co_return false;
        co_await NextFrame();
    }
    Input::Press(*point);
    // Press and release fall in different frames, but at the same point even if the object moves.
    co_await NextFrame();
    Input::Release(*point);
    co_return true;
}

Task<bool> Script::Await(std::function<bool()> condition) {
    // The condition is checked before the first wait, so one that holds already costs no frame.
    for (const double until = Clock::RealTime() + 120; !condition(); co_await NextFrame())
        if (Clock::RealTime() > until) co_return false;
    co_return true;
}

/// The text of the label at a path, or else the texts of all labels that show below it.
static std::vector<std::string> TextsAt(const std::string& path) {
    const WeakRef<Object> object = World::Find(path);
    if (!object) return {};
    if (const WeakRef<Label> label = object->Get<Label>()) return {label->Text()};
    std::vector<std::string> texts;
    for (const Label* label : object->GetInChildren<Label>())
        if (label->Showing()) texts.push_back(label->Text());
    return texts;
}

Task<std::string> Script::RunStep(std::string line) {
    std::istringstream words(line);
    std::string step, target, text;
    words >> step;
    const bool hasText = step == "type" || step == "see";
    if (hasText) words >> std::quoted(target);
    // Only "type" and "see" split the rest: see "Shop/Btn Buy" Buy now gives the path Shop/Btn Buy
    // and the text Buy now. Elsewhere the whole rest is the target, spaces included.
    std::getline(words >> std::ws, hasText ? text : target);

    if (step == "wait") {
        co_await RealSeconds(std::strtod(target.c_str(), nullptr));
    } else if (step == "tap" || step == "type") {
        if (!(co_await Tap(target)).value_or(false)) co_return "nothing to touch there within 10 seconds";
        if (step == "type") {
            Input::Type(text);
            Input::Key(TextInput::Key::Return);
        }
    } else if (step == "see" || step == "await") {
        const auto isThere = [=] {
            return hasText ? std::ranges::count(TextsAt(target), text) > 0 : std::filesystem::exists(target);
        };
        if (!(co_await Await(isThere)).value_or(false)) co_return "waited in vain";
    } else if (step == "back") {
        Input::Back();
    } else if (step == "shot") {
        co_await EndOfFrame();
        if (!App::SaveScreenshot(target)) co_return "the picture can't be saved";
    } else if (step == "print") {
        const std::vector<std::string> texts = TextsAt(target);
        if (texts.empty()) co_return "no label there";
        for (const std::string& each : texts) std::printf("%s\n", each.c_str());
    } else if (step == "quit") {
        App::Quit();
    } else {
        co_return "no such step";
    }
    co_return "";
}

Routine Script::Run(std::vector<std::string> lines) {
    for (const std::string& line : lines) {
        // An empty text means success. No value at all means that RunStep ended by an exception,
        // which must count as a failure too.
        const std::string failure = (co_await RunStep(line)).value_or("it failed");
        if (!failure.empty()) {
            Fail(line, failure);
            co_return;
        }
        // Gives the game at least one frame to react before the next step.
        co_await NextFrame();
        for (const std::string& missing : MissingContent()) LogError(missing);
    }
}
