#include "engine/Scenes.h"

#include "engine/World.h"

#include <vector>

namespace Scenes {

static Reader readScene;
static std::string current;
static std::string requested;
static std::vector<std::function<void()>> afterLoad;
static std::unique_ptr<Object> prepared;

void SetReader(Reader reader) { readScene = std::move(reader); }
const std::string& Current() { return current; }

void Load(std::string name, std::function<void()> then) {
    requested = std::move(name);
    if (then) afterLoad.push_back(std::move(then));
}

void Prepare(std::string name) {
    if (!Prepared(name)) prepared = readScene(name);
}

bool Prepared(std::string_view name) { return prepared && prepared->name == name; }

void Activate(std::string name) { Load(std::move(name)); }

void ChangeIfRequested() {
    if (requested.empty()) return;
    current = std::exchange(requested, {});
    const auto actions = std::exchange(afterLoad, {});
    std::unique_ptr<Object> scene = Prepared(current) ? std::move(prepared) : readScene(current);
    World::ClearScene();
    World::Scene().Adopt(std::move(scene));
    for (const auto& action : actions) Guarded(action);
}

} // namespace Scenes
