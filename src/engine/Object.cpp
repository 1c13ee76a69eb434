#include "engine/Object.h"

#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/World.h"

#include <unordered_map>

// ---- tree

WeakRef<Object> Object::Child(int index) const {
    if (index < 0 || index >= ChildCount()) return nullptr;
    return children_[index].get();
}

const Object* Object::FindChild(std::string_view wanted) const {
    for (const auto& child : children_)
        if (child->name == wanted) return child.get();
    for (const auto& child : children_)
        if (const Object* found = child->name.empty() ? child->FindChild(wanted) : nullptr) return found;
    return nullptr;
}

WeakRef<Object> Object::Find(std::string_view path) const {
    const std::string_view whole = path;
    const Object* object = this;
    while (!path.empty() && object) {
        const size_t slash = std::min(path.find('/'), path.size());
        object = object->FindChild(path.substr(0, slash));
        path.remove_prefix(std::min(slash + 1, path.size()));
    }
    NoneError::missingPath = object ? "" : whole;
    return const_cast<Object*>(object);
}

bool Object::IsDescendantOf(const Object& other) const {
    for (const Object* ancestor = parent_; ancestor; ancestor = ancestor->parent_)
        if (ancestor == &other) return true;
    return false;
}

std::string Object::Path() const {
    if (!parent_) return name;
    const std::string parentPath = parent_->Path();
    return parentPath + (parentPath.empty() || name.empty() ? "" : "/") + name;
}

int Object::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    return int(std::find_if(siblings.begin(), siblings.end(),
                            [this](const auto& each) { return each.get() == this; }) -
               siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!parent_) return;
    auto& siblings = parent_->children_;
    const auto from = siblings.begin() + SiblingIndex();
    const auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    if (from < to) std::rotate(from, from + 1, to + 1);
    if (to < from) std::rotate(to, from, from + 1);
    World::TreeChanged();
}

std::unique_ptr<Object> Object::Detach() {
    auto& siblings = parent_->children_;
    const auto place = siblings.begin() + SiblingIndex();
    std::unique_ptr<Object> self = std::move(*place);
    siblings.erase(place);
    parent_ = nullptr;
    World::TreeChanged();
    return self;
}

void Object::AddChild(std::unique_ptr<Object> child) {
    Object& added = *child;
    added.parent_ = this;
    children_.push_back(std::move(child));
    added.MarkMoved();
    World::TreeChanged();
    if (!isCreated_) return;
    if (added.isCreated_)
        added.Show(showing_ && added.active_);
    else
        added.CreateComponents();
}

void Object::SetParent(Object& parent) {
    if (parent_ == &parent || !parent_) return;
    parent.AddChild(Detach());
}

std::unique_ptr<Object> Object::NewDetached(std::string name) {
    std::unique_ptr<Object> object(new Object);
    object->name = std::move(name);
    return object;
}

WeakRef<Object> Object::NewChild(std::string childName) {
    std::unique_ptr<Object> child = NewDetached(std::move(childName));
    Object* added = child.get();
    added->layer = layer;
    AddChild(std::move(child));
    return added;
}

void Object::Destroy() {
    if (!parent_) return;
    const WeakRef<Object> self = this;
    Show(false);
    if (!self || !parent_) return; // a handler destroyed it meanwhile
    std::unique_ptr<Object> detached = Detach();
    DestroyComponents();
    World::FreeLater(std::move(detached));
}

void Object::DestroyComponents() {
    for (size_t i = 0; i < components_.size(); ++i) {
        Component& component = *components_[i];
        if (component.created_) RunGuarded([&] { component.OnDestroy(); });
        if (component.hadRoutines_) Routines::EndAllOf(component);
        component.InvalidateRefs();
    }
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->DestroyComponents();
    InvalidateRefs();
}

void Object::DestroyChildren() {
    while (!children_.empty()) children_.back()->Destroy();
}

void Object::SetLayer(int newLayer) {
    layer = newLayer;
    for (const auto& child : children_) child->SetLayer(newLayer);
    World::TreeChanged();
}

// ---- copies

using Copies = std::unordered_map<const Object*, Object*>;

std::unique_ptr<Object> Object::Duplicate(Copies& copies) const {
    std::unique_ptr<Object> copy(new Object);
    copies[this] = copy.get();
    copy->name = name;
    copy->layer = layer;
    copy->active_ = active_;
    copy->position_ = position_;
    copy->scale_ = scale_;
    copy->rotation_ = rotation_;
    for (const auto& component : components_) copy->Attach(*component->type_);
    for (const auto& child : children_) copy->AddChild(child->Duplicate(copies));
    return copy;
}

static void CopyField(const Field& from, const Field& to, const Copies& copies) {
    std::visit(
        [&](const auto& source) {
            const auto& target = std::get<std::remove_cvref_t<decltype(source)>>(to.value);
            if constexpr (std::is_same_v<std::remove_cvref_t<decltype(source)>, Reference>) {
                Object* object = source.get();
                const auto copy = copies.find(object);
                target.set(copy == copies.end() ? object : copy->second);
            } else if constexpr (std::is_same_v<std::remove_cvref_t<decltype(source)>, Enumeration>) {
                source.CopyTo(target);
            } else {
                *target = *source;
            }
        },
        from.value);
}

WeakRef<Object> Object::CopyTo(Object& parent) const {
    Copies copies;
    std::unique_ptr<Object> copy = Duplicate(copies);
    for (const auto& [from, to] : copies) {
        for (size_t i = 0; i < from->components_.size(); ++i) {
            FieldList source, target;
            from->components_[i]->Fields(source);
            to->components_[i]->Fields(target);
            for (size_t field = 0; field < source.fields.size(); ++field)
                CopyField(source.fields[field], target.fields[field], copies);
        }
    }
    copy->position_ = {};
    copy->scale_ = {1, 1};
    copy->rotation_ = 0;
    Object* added = copy.get();
    parent.AddChild(std::move(copy));
    return added;
}

// ---- life of components

static std::unordered_map<std::string_view, const ComponentType*>& Types() {
    static std::unordered_map<std::string_view, const ComponentType*> types;
    return types;
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto type = Types().find(name);
    return type == Types().end() ? nullptr : type->second;
}

bool ComponentType::Register(const ComponentType* type) { return Types().emplace(type->name, type).second; }

Component& Object::Attach(const ComponentType& type) {
    components_.push_back(type.make());
    Component& component = *components_.back();
    component.object_ = this;
    component.type_ = &type;
    if (isCreated_) {
        Create(component);
        World::TreeChanged();
    }
    return component;
}

WeakRef<Component> Object::Add(std::string_view className) {
    const ComponentType* type = ComponentType::Find(className);
    if (type) return &Attach(*type);
    LogError(Path() + ": there is no component class " + std::string(className));
    return nullptr;
}

void Object::Create(Component& component) {
    if (component.created_) return;
    component.created_ = true;
    World::AddToFrameLoop(component);
    RunGuarded([&] { component.OnCreate(); });
    NotifyShowing(component);
}

template <class Visit> void Object::VisitChildren(Visit visit) {
    const WeakRef<Object> self = this;
    for (size_t i = 0; self && i < children_.size();) {
        Object* child = children_[i].get();
        visit(*child);
        if (i < children_.size() && children_[i].get() == child) ++i;
    }
}

void Object::CreateComponents() {
    isCreated_ = true;
    showing_ = active_ && (!parent_ || parent_->showing_);
    const WeakRef<Object> self = this;
    for (size_t i = 0; self && i < components_.size(); ++i) Create(*components_[i]);
    VisitChildren([](Object& child) {
        if (!child.isCreated_) child.CreateComponents();
    });
}

void Object::SetActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    if (isCreated_) Show(active && (!parent_ || parent_->showing_));
}

void Object::Show(bool showing) {
    if (showing_ == showing) return;
    showing_ = showing;
    World::TreeChanged();
    const WeakRef<Object> self = this;
    // Handlers may hide, copy or destroy anything here: look again before each step.
    for (size_t i = 0; self && i < components_.size() && showing_ == showing; ++i)
        NotifyShowing(*components_[i]);
    VisitChildren([&](Object& child) {
        if (showing_ == showing && child.active_) child.Show(showing);
    });
}

void Object::NotifyShowing(Component& component) {
    if (!showing_ && component.hadRoutines_) Routines::EndAllOf(component);
    if (!component.created_ || component.shown_ == showing_) return;
    component.shown_ = showing_;
    if (showing_) {
        World::QueueStart(component);
        RunGuarded([&] { component.OnShow(); });
    } else {
        RunGuarded([&] { component.OnHide(); });
    }
}

// ---- position, scale and rotation

void Object::MarkMoved() {
    if (moved_) return;
    moved_ = true;
    if (showing_) World::LooksChanged();
    for (const auto& child : children_) child->MarkMoved();
}

void Object::SetPosition(Vec2 position) {
    if (position_ == position) return;
    position_ = position;
    MarkMoved();
}

void Object::SetScale(Vec2 scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    MarkMoved();
}

void Object::SetRotation(float degrees) {
    if (rotation_ == degrees) return;
    rotation_ = degrees;
    MarkMoved();
}

void Object::SetShift(Vec2 shift) {
    if (shift_ == shift) return;
    shift_ = shift;
    MarkMoved();
}

const Transform& Object::WorldTransform() const {
    if (!moved_) return world_;
    const Transform local = Transform::Of(position_ + shift_, rotation_, scale_);
    world_ = parent_ ? parent_->WorldTransform() * local : local;
    moved_ = false;
    return world_;
}

void Object::SetWorldPosition(Vec2 position) {
    SetPosition((parent_ ? parent_->WorldTransform().Inverse() * position : position) - shift_);
}

// ---- components

RoutineHandle Component::Start(Routine routine) {
    hadRoutines_ = true;
    return Routines::Start(*this, std::move(routine));
}

void Component::StopRoutines() { Routines::EndAllOf(*this); }

void Component::ReportMissing(std::string_view type, std::string_view path) const {
    LogError(std::string(type_->name) + ": no " + std::string(type) + " at " + object_->Path() + "/" +
             std::string(path));
}
