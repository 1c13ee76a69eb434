#include "engine/World.h"

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "engine/Tween.h"

struct Everything {
    std::unique_ptr<Object> scene;
    std::unique_ptr<Object> persistent;
    std::vector<WeakRef<Component>> toStart;
    std::vector<WeakRef<Component>> everyFrame;
    std::vector<std::unique_ptr<Object>> destroyed;
};

static Everything all;

Object& World::Root(std::unique_ptr<Object>& root) {
    if (!root) {
        root.reset(new Object);
        root->CreateComponents();
    }
    return *root;
}

Object& World::Scene() { return Root(all.scene); }
Object& World::Persistent() { return Root(all.persistent); }

static WeakRef<Object> FindBelow(const Object& object, std::string_view path) {
    if (WeakRef<Object> found = object.Find(path)) return found;
    for (int i = 0; i < object.ChildCount(); ++i)
        if (WeakRef<Object> found = FindBelow(*object.Child(i), path)) return found;
    return nullptr;
}

WeakRef<Object> World::Find(std::string_view path) {
    if (WeakRef<Object> found = FindBelow(Scene(), path)) return found;
    return FindBelow(Persistent(), path);
}

void World::MakePersistent(Object& object) { object.SetParent(Persistent()); }

void World::ClearScene() {
    if (all.scene) all.scene->DestroyChildren();
    FreeDestroyed();
}

void World::Reset() {
    ClearScene();
    Persistent().DestroyChildren();
    FreeDestroyed();
    Routines::EndAll();
    Tweens::KillAll();
    all = {};
}

void World::AddToFrameLoop(Component& component) {
    if (component.type_->everyFrame) all.everyFrame.push_back(&component);
}

void World::QueueStart(Component& component) {
    if (!component.started_) all.toStart.push_back(&component);
}

void World::FreeLater(std::unique_ptr<Object> object) { all.destroyed.push_back(std::move(object)); }

static uint64_t treeVersion;
uint64_t World::TreeVersion() { return treeVersion; }
void World::TreeChanged() {
    ++treeVersion;
    LooksChanged();
}

static uint64_t looksVersion;
uint64_t World::LooksVersion() { return looksVersion; }
void World::LooksChanged() { ++looksVersion; }

void World::StartComponents() {
    // What starts may show others, which start in this same frame.
    for (size_t i = 0; i < all.toStart.size(); ++i) {
        const WeakRef<Component> component = all.toStart[i];
        if (!component || component->started_ || !component->Showing()) continue;
        component->started_ = true;
        RunGuarded([&] { component->OnStart(); });
    }
    all.toStart.clear();
}

void World::CallEveryFrame() {
    const size_t count = all.everyFrame.size();
    bool gone = false;
    for (size_t i = 0; i < count; ++i) {
        Component* component = all.everyFrame[i].Get();
        gone |= !component;
        if (!component || !component->started_ || !component->Showing()) continue;
        try {
            component->OnFrame();
        } catch (const std::exception& failure) {
            LogFailure(failure);
        }
    }
    if (gone) std::erase_if(all.everyFrame, [](const WeakRef<Component>& component) { return !component; });
}

void World::FreeDestroyed() {
    while (!all.destroyed.empty()) { // destructors and routines may destroy more
        const auto freed = std::exchange(all.destroyed, {});
        Routines::EndDestroyed();
    }
}
