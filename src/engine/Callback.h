#pragma once

#include "engine/WeakRef.h"

#include <functional>
#include <memory>
#include <string>

/// Runs game code from the platform layer: a failure is logged and ends only this call.
void RunGuarded(const std::function<void()>& code);
void LogFailure(const std::exception& failure);

/// A callback, made of a component and one of its member functions: the type of every handler and end
/// callback. It can't be made without its owner, does nothing once the owner is destroyed, and still runs
/// while the owner is only hidden.
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    /// Calls a member function of the owner. Two callbacks are equal if their owners and functions are.
    template <class T, class Base>
        requires std::is_base_of_v<Base, T>
    Callback(T* owner, void (Base::*function)(Args...))
        : Callback(owner, [owner, function](Args... args) { (owner->*function)(args...); }, Key(function)) {}

    /// Calls a member function that takes none of the arguments.
    template <class T, class Base>
        requires(std::is_base_of_v<Base, T> && sizeof...(Args) > 0)
    Callback(T* owner, void (Base::*function)())
        : Callback(owner, [owner, function](Args...) { (owner->*function)(); }, Key(function)) {}

    /// Calls any other code; equal only to its own copies.
    template <class T, class Code>
        requires std::is_invocable_v<Code, Args...>
    Callback(T* owner, Code code)
        : Callback(owner, std::move(code), std::string()) {}

    /// Whether there is something to run: set, and its owner not destroyed.
    explicit operator bool() const { return target_ && target_->owner; }

    void operator()(Args... args) const {
        const auto target = target_; // the handler may replace itself
        if (!target || !target->owner) return;
        try {
            target->code(args...);
        } catch (const std::exception& failure) {
            LogFailure(failure);
        }
    }

    friend bool operator==(const Callback& a, const Callback& b) {
        if (a.target_ == b.target_) return true;
        if (!a.target_ || !b.target_ || a.target_->function.empty()) return false;
        return a.target_->owner == b.target_->owner && a.target_->function == b.target_->function;
    }

private:
    struct Target {
        WeakRef<Weakable> owner;
        std::function<void(Args...)> code;
        std::string function; // the bytes of the pointer to the member function; empty for other code
    };

    Callback(Weakable* owner, std::function<void(Args...)> code, std::string function)
        : target_(std::make_shared<Target>(Target{owner, std::move(code), std::move(function)})) {}

    template <class Function> static std::string Key(Function function) {
        return {reinterpret_cast<const char*>(&function), sizeof function};
    }

    std::shared_ptr<const Target> target_;
};
