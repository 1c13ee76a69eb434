#pragma once

#include "engine/Geometry.h"
#include "engine/Routine.h"
#include "engine/WeakRef.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Component;
class FieldList;
struct ComponentType;

/// A class's name as written in its source.
template <class T> constexpr std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__; // "... TypeName() [T = Label]"
    name.remove_prefix(name.find("T = ") + 4);
    name.remove_suffix(1);
    return name;
}

/// A node of the scene: a name, a position, children, and components that give it looks and behaviour.
class Object final : public Weakable {
public:
    std::string name;
    int layer = 0; // which cameras show it

    // ---- tree
    WeakRef<Object> Parent() const { return parent_; }
    int ChildCount() const { return int(children_.size()); } // hidden ones too
    WeakRef<Object> Child(int index) const;                  // none outside the range
    /// The object at a path like "Top/Cost/Label", hidden ones included; none if there is no such object.
    /// Objects without a name are left out of paths.
    WeakRef<Object> Find(std::string_view path) const;
    bool IsDescendantOf(const Object& other) const; // at any depth
    std::string Path() const;                       // for log lines
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    /// Moves this object below another parent. Position, scale and rotation keep their values, so it may
    /// jump on the screen.
    void SetParent(Object& parent);
    WeakRef<Object> NewChild(std::string childName);
    /// A new object outside the scene, on which a tree can be built. OnCreate of its components is called
    /// when it is added to a parent in the scene.
    static std::unique_ptr<Object> NewDetached(std::string name);
    void AddChild(std::unique_ptr<Object> child);
    /// Copies this object, and all its descendants, to a parent, at its origin, unrotated and at scale 1. The
    /// copy is inactive if this object is. It has all values that a scene file can set; references to what is
    /// copied point into the copy.
    WeakRef<Object> CopyTo(Object& parent) const;
    /// Removes this object from its parent at once. Its memory is freed at the end of the frame.
    void Destroy();
    void DestroyChildren();
    /// Sets the layer of this object and all its descendants.
    void SetLayer(int newLayer);

    // ---- visibility
    void SetActive(bool active);
    bool Active() const { return active_; }   // its own switch; a parent may still hide it
    bool Showing() const { return showing_; } // whether it and all its parents are active

    // ---- position, scale and rotation, relative to the parent
    Vec2 Position() const { return position_; }
    Vec2 Scale() const { return scale_; }
    float Rotation() const { return rotation_; } // degrees, anticlockwise
    void SetPosition(Vec2 position);
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale({scale, scale}); }
    void SetRotation(float degrees);
    const Transform& WorldTransform() const; // from units of this object to canvas units
    Vec2 WorldPosition() const { return {WorldTransform().x, WorldTransform().y}; }
    void SetWorldPosition(Vec2 position);
    /// Sets an offset on top of the position, for a button under the finger or a scrolled list. Children
    /// and WorldPosition follow it.
    void SetShift(Vec2 shift);
    Vec2 Shift() const { return shift_; }

    // ---- components
    template <class T> WeakRef<T> Get() const;
    template <class T> WeakRef<T> GetInParents() const;       // here or at the nearest parent that has one
    template <class T> std::vector<T*> GetInChildren() const; // here and below, hidden ones included
    template <class T> T& Add();
    /// Adds a component by its class name, as scene files do; none (and one log line) for an unknown name.
    WeakRef<Component> Add(std::string_view className);
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

private:
    friend class World;
    Object() = default;

    const Object* FindChild(std::string_view wanted) const; // a child, or one below a child without a name
    Component& Attach(const ComponentType& type);
    std::unique_ptr<Object> Detach();
    std::unique_ptr<Object> Duplicate(std::unordered_map<const Object*, Object*>& copies) const;
    void CreateComponents(); // of a whole tree, parents first
    void Create(Component& component);
    void Show(bool showing);
    void NotifyShowing(Component& component);
    /// Visits all children, also when a visit moves or destroys some of them: one may then be visited twice.
    template <class Visit> void VisitChildren(Visit visit);
    void MarkMoved();
    void DestroyComponents(); // of a whole tree; their memory is freed later

    Object* parent_ = nullptr;
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool active_ = true;
    bool showing_ = false;
    bool isCreated_ = false;
    Vec2 position_;
    Vec2 scale_{1, 1};
    float rotation_ = 0;
    Vec2 shift_;
    mutable bool moved_ = true;
    mutable Transform world_;
};

/// Behaviour or looks of an object. All callbacks are optional.
class Component : public Weakable {
public:
    Object& object() const { return *object_; }
    bool Showing() const { return object_->Showing(); }

    /// Called once, when the whole tree is built, for parents first, and for hidden objects too.
    virtual void OnCreate() {}
    /// Called each time the object becomes visible, also through a parent, and right after OnCreate if it's
    /// visible then. Parents are called first, when their descendants don't count as showing yet.
    virtual void OnShow() {}
    /// Called once, when the object has become visible for the first time: before its first OnFrame, and
    /// before it is drawn.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    /// Called each time the object becomes hidden, also before it is destroyed.
    virtual void OnHide() {}
    virtual void OnDestroy() {}
    /// Names the fields that scene files can set and copies get from their original.
    virtual void Fields(FieldList&) {}

    /// Starts a step routine; its first step runs before this returns. Hiding the object ends the routine for
    /// good, and on a hidden object none starts.
    RoutineHandle Start(Routine routine);
    void StopRoutines();

    /// Sets a field to the object or component at a path below this object. A missing one is logged with its
    /// full path.
    template <class T> void Bind(WeakRef<T>& field, std::string_view path);
    /// The object or component at a path below this object, or none.
    template <class T = Object> WeakRef<T> Find(std::string_view path) const;

private:
    friend class Object;
    friend class World;

    void ReportMissing(std::string_view type, std::string_view path) const;

    Object* object_ = nullptr;
    const ComponentType* type_ = nullptr;
    bool created_ = false;
    bool shown_ = false; // OnShow has been called, and no OnHide since
    bool started_ = false;
    bool hadRoutines_ = false;
};

/// A component class: its name for scene files, and how to make a component of it.
struct ComponentType {
    std::string_view name;
    std::unique_ptr<Component> (*make)();
    bool everyFrame; // whether the class has an OnFrame of its own

    template <class T> static const ComponentType* Of();
    /// The registered class of this name, or none.
    static const ComponentType* Find(std::string_view name);
    static bool Register(const ComponentType* type);
};

/// Makes a component class known to scene files. Used once, in the class's source file.
#define COMPONENT(Class)                                                                                     \
    [[maybe_unused]] static const bool registered##Class = ComponentType::Register(ComponentType::Of<Class>())

#include "engine/Object.inl"
