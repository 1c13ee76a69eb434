// Templates of Object and Component; included by Object.h only.
#pragma once

/// Whether a class has an OnFrame of its own: only those are called each frame.
template <class T>
inline constexpr bool hasOnFrame = !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;

template <class T> const ComponentType* ComponentType::Of() {
    static const ComponentType type{TypeName<T>(), [] { return std::unique_ptr<Component>(new T); },
                                    hasOnFrame<T>};
    return &type;
}

template <class T> WeakRef<T> Object::Get() const {
    for (const auto& component : components_)
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T> WeakRef<T> Object::GetInParents() const {
    for (const Object* object = this; object; object = object->parent_)
        if (WeakRef<T> found = object->Get<T>()) return found;
    return nullptr;
}

template <class T> std::vector<T*> Object::GetInChildren() const {
    std::vector<T*> found;
    for (const auto& component : components_)
        if (auto* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    for (const auto& child : children_)
        for (T* match : child->GetInChildren<T>()) found.push_back(match);
    return found;
}

template <class T> T& Object::Add() { return static_cast<T&>(Attach(*ComponentType::Of<T>())); }

template <class T> WeakRef<T> Component::Find(std::string_view path) const {
    const WeakRef<Object> found = object_->Find(path);
    if constexpr (std::is_same_v<T, Object>) {
        return found;
    } else {
        const WeakRef<T> component = found ? found->template Get<T>() : nullptr;
        if (!component) NoneError::missingPath = path;
        return component;
    }
}

template <class T> void Component::Bind(WeakRef<T>& field, std::string_view path) {
    field = Find<T>(path);
    if (!field) ReportMissing(TypeName<T>(), path);
}
