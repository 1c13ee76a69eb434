#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <functional>
#include <string>
#include <variant>

/// A reference from a component to an object or component, which scene files write as a path.
struct Reference {
    std::function<Object*()> get;
    std::function<void(Object*)> set;
};

struct Field {
    std::string_view name;
    std::variant<bool*, int*, float*, std::string*, Vec2*, Color*, Reference> value;
    std::string_view choices; // an enumeration's names in their order, separated by blanks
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
    /// An enumeration, which scene files write by name, or as its number where no names are given.
    template <class T>
        requires std::is_enum_v<T>
    void operator()(std::string_view name, T& field, std::string_view choices = {}) {
        static_assert(sizeof(T) == sizeof(int));
        fields.push_back({name, reinterpret_cast<int*>(&field), choices});
    }

    std::vector<Field> fields;
};
