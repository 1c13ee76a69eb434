#pragma once

#include "engine/Object.h"

/// All objects there are: those of the scene, and those that survive the change of scene.
class World {
public:
    /// The root of the loaded scene.
    static Object& Scene();
    /// The root of the objects that survive scene changes.
    static Object& Persistent();
    /// The first object of this name anywhere, hidden ones included; none if there is no such object. A path
    /// begins at such an object: "UI/Top/Gold".
    static WeakRef<Object> Find(std::string_view path);
    template <class T> static WeakRef<T> Find();
    /// Moves an object to those that survive scene changes.
    static void MakePersistent(Object& object);

    /// Destroys the scene, its objects' memory included.
    static void ClearScene();
    /// Ends everything, at exit and between tests.
    static void Reset();

    static void StartComponents(); // calls OnStart of what shows for the first time
    static void CallEveryFrame();
    static void FreeDestroyed(); // at the end of the frame

    /// A number that rises whenever something is shown, hidden, added, removed or reordered, which may change
    /// what is drawn in which order.
    static uint64_t TreeVersion();
    static void TreeChanged();
    /// A number that rises whenever something that shows looks different. While it stays, the screen isn't
    /// drawn again.
    static uint64_t LooksVersion();
    static void LooksChanged();

private:
    friend class Object;
    static Object& Root(std::unique_ptr<Object>& root);
    static void AddToFrameLoop(Component& component);
    static void QueueStart(Component& component);
    static void FreeLater(std::unique_ptr<Object> object);
};

template <class T> WeakRef<T> World::Find() {
    for (Object* root : {&Scene(), &Persistent()})
        if (auto found = root->GetInChildren<T>(); !found.empty()) return found.front();
    return nullptr;
}

/// The single instance of a service. If there is none anywhere, it's added to the scene, on a new object
/// named after the class.
template <class T> T& Single(std::string_view name = TypeName<T>()) {
    static WeakRef<T> instance;
    if (!instance) instance = World::Find<T>();
    if (!instance) instance = &World::Scene().NewChild(std::string(name))->template Add<T>();
    return *instance;
}
