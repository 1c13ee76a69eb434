/*
 * Keeps at most one requested scene change and carries it out when ChangeIfRequested runs, with a
 * tree that Prepare built before or one that the reader builds now.
 */
#include "engine/Scenes.h"

#include "engine/World.h"

namespace Scenes {

static Reader readScene;
static std::string current;
static std::string requested;
static std::function<void()> afterLoad;
static std::unique_ptr<Object> prepared;

void SetReader(Reader reader) { readScene = std::move(reader); }
const std::string& Current() { return current; }

void Load(std::string name, std::function<void()> then) {
    requested = std::move(name);
    if (then) afterLoad = std::move(then);
}

static bool IsPrepared(const std::string& name) { return prepared && prepared->name == name; }

void Prepare(const std::string& name) {
    if (!IsPrepared(name)) prepared = readScene(name);
}

void ChangeIfRequested() {
    if (requested.empty()) return;
    // Request and action are taken out first, so a Load called by the new scene or by the action
    // waits for the next change.
    const std::string name = std::exchange(requested, {});
    const std::function<void()> action = std::exchange(afterLoad, {});
    std::unique_ptr<Object> scene = IsPrepared(name) ? std::move(prepared) : readScene(name);
    World::ClearScene();
    current = name;
    World::Scene().AddChild(std::move(scene));
    if (action) RunGuarded(action);
}

} // namespace Scenes
