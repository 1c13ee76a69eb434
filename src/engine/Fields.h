#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <cstring>
#include <functional>
#include <string>
#include <variant>

/// A reference from a component to an object or component, which scene files write as a path.
struct Reference {
    std::function<Object*()> get;
    std::function<void(Object*)> set;
};

/// An enumeration's value. It is copied as bytes: compilers assume that no pointer to an int leads to it.
struct Enumeration {
    void* field;
    std::string_view choices; // the names in their order, separated by blanks
    void Set(int value) const { std::memcpy(field, &value, sizeof value); }
    void CopyTo(const Enumeration& other) const { std::memcpy(other.field, field, sizeof(int)); }
};

struct Field {
    std::string_view name;
    std::variant<bool*, int*, float*, std::string*, Vec2*, Color*, Enumeration, Reference> value;
};

/// The fields that a component offers to scene files and to copies of itself.
class FieldList {
public:
    template <class T> void operator()(std::string_view name, T& field) { fields.push_back({name, &field}); }
    void operator()(std::string_view name, WeakRef<Object>& field) {
        fields.push_back(
            {name, Reference{[&field] { return field.Get(); }, [&field](Object* to) { field = to; }}});
    }
    template <class T> void operator()(std::string_view name, WeakRef<T>& field) {
        fields.push_back({name, Reference{[&field] { return field ? &field->object() : nullptr; },
                                          [&field](Object* to) { field = to ? to->Get<T>() : nullptr; }}});
    }
    /// An enumeration, which scene files write by name.
    template <class T>
        requires std::is_enum_v<T>
    void operator()(std::string_view name, T& field, std::string_view choices) {
        static_assert(sizeof(T) == sizeof(int));
        fields.push_back({name, Enumeration{&field, choices}});
    }

    std::vector<Field> fields;
};
