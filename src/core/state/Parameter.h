#pragma once

#include "engine/BigInteger.h"
#include "engine/Object.h"

#include <any>
#include <initializer_list>
#include <memory>
#include <string>
#include <variant>
#include <vector>

/// One value that an event carries: a number, a flag, a text, a record, a component, a list or a callback.
/// Reading it as something else throws, except that a whole number may be read as any kind of number that is
/// large enough for it.
class Parameter {
public:
    Parameter(std::nullptr_t) {}
    template <class T>
        requires std::is_arithmetic_v<T> || std::is_enum_v<T>
    Parameter(T number) {
        if constexpr (std::is_same_v<T, bool>)
            value_ = number;
        else if constexpr (std::is_floating_point_v<T>)
            value_ = float(number);
        else
            value_ = int64_t(number);
    }
    Parameter(BigInteger number)
        : value_(std::move(number)) {}
    Parameter(std::string text)
        : value_(std::move(text)) {}
    Parameter(const char* text)
        : value_(std::string(text)) {}
    template <std::derived_from<Weakable> T>
    Parameter(T* component)
        : value_(WeakRef<Weakable>(component)) {}
    template <class T>
    Parameter(const WeakRef<T>& component)
        : Parameter(component.Get()) {}
    template <class T>
    Parameter(std::shared_ptr<T> record)
        : value_(std::any(std::move(record))) {}
    template <class T>
    Parameter(std::vector<T> list)
        : value_(std::any(std::move(list))) {}
    template <class... Args>
    Parameter(Callback<Args...> callback)
        : value_(std::any(std::move(callback))) {}

    int Int() const;
    int64_t Long() const;
    float Float() const;
    BigInteger Big() const;
    bool Flag() const;
    const std::string& Text() const;

    /// The posted record; none when none was posted.
    template <class T> std::shared_ptr<T> Record() const { return As<std::shared_ptr<T>>(); }
    /// The posted component; none when none was posted, or when it has been destroyed since.
    template <class T> WeakRef<T> Component() const { return dynamic_cast<T*>(ComponentOrNone()); }
    template <class T> const std::vector<T>& List() const { return As<std::vector<T>>(); }
    template <class... Args> const ::Callback<Args...>& Callback() const { return As<::Callback<Args...>>(); }

private:
    [[noreturn]] static void Fail(std::string_view wanted);
    Weakable* ComponentOrNone() const;

    template <class T> const T& As() const {
        static const T none;
        if (std::holds_alternative<std::monostate>(value_)) return none;
        if (const auto* any = std::get_if<std::any>(&value_))
            if (const T* found = std::any_cast<T>(any)) return *found;
        Fail(TypeName<T>());
    }

    std::variant<std::monostate, int64_t, float, bool, BigInteger, std::string, WeakRef<Weakable>, std::any>
        value_;
};

/// The values that an event carries.
class Parameters {
public:
    Parameters() = default;
    Parameters(std::initializer_list<Parameter> list)
        : list_(list) {}

    size_t size() const { return list_.size(); }
    /// Throws for an index that the event doesn't have.
    const Parameter& operator[](size_t index) const;

private:
    std::vector<Parameter> list_;
};
