#include "engine/Script.h"

#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/ui/Blemishes.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"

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

std::optional<Vec2> Script::Reach(const Object& object) {
    if (const auto point = Screen::TouchPoint(object)) return point;
    const Ref<ScrollView> list = object.GetInParents<ScrollView>();
    if (!list || !object.Showing()) return std::nullopt;
    list->ScrollTo(object);
    return Screen::TouchPoint(object);
}

Task<bool> Script::Tap(std::string path) {
    const double until = Clock::Real() + 10;
    std::optional<Vec2> point;
    for (Ref<Object> object; !(object = World::Find(path)) || !(point = Reach(*object));) {
        if (Clock::Real() > until) co_return false;
        co_await NextFrame();
    }
    Input::Press(*point);
    co_await NextFrame();
    Input::Release(*point);
    co_return true;
}

Routine Script::Run(std::vector<std::string> lines) {
    for (const std::string& line : lines) {
        std::istringstream words(line);
        std::string step, target, text;
        words >> step;
        if (step == "type") words >> std::quoted(target);
        std::getline(words >> std::ws, step == "type" ? text : target);

        if (step == "wait") {
            co_await RealSeconds(std::strtod(target.c_str(), nullptr));
        } else if (step == "tap" || step == "type") {
            if (!(co_await Tap(target)).value_or(false)) {
                Fail(line, "nothing to touch there within 10 seconds");
                co_return;
            }
            if (step == "type") {
                Input::Type(text);
                Input::Key(TextInput::Key::Return);
            }
        } else if (step == "back") {
            Input::Back();
        } else if (step == "shot") {
            co_await EndOfFrame();
            if (!App::SaveShot(target)) Fail(line, "the picture can't be saved");
        } else if (step == "print") {
            const Ref<Object> object = World::Find(target);
            const Ref<Label> label = object ? object->Get<Label>() : nullptr;
            if (!label) {
                Fail(line, "no label there");
                co_return;
            }
            std::printf("%s\n", label->Text().c_str());
        } else if (step == "quit") {
            App::Quit();
        } else {
            Fail(line, "no such step");
            co_return;
        }
        co_await NextFrame();
        for (const std::string& blemish : Blemishes()) LogError(blemish);
    }
}
