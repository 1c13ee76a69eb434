#pragma once

#include "engine/Callback.h"
#include "engine/WeakRef.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

class Component;
template <class T = void> class Task;
/// A step routine: a function that waits with co_await and goes on in a later frame. Component::Start runs
/// it.
using Routine = Task<void>;

/// What a waiting routine waits for. It's checked once a frame, from the next frame on; only EndOfFrame may
/// end in the frame in which it began.
struct Wait {
    enum Kind { Frame, EndOfFrame, GameTime, RealTime, Condition } kind = Frame;
    double time = 0; // in seconds; once the wait has begun, the time at which it ends
    std::function<bool()> condition;
};

inline Wait NextFrame() { return {}; }
/// A wait for the end of this frame, when its layout is done.
inline Wait EndOfFrame() { return {Wait::EndOfFrame}; }
/// A wait in game time, the usual choice. It passes like real time unless a test stops it.
inline Wait Seconds(double seconds) { return {Wait::GameTime, seconds}; }
/// A wait in real time, for what goes on even when game time stands still: countdowns, the server clock, the
/// next try of a request.
inline Wait RealSeconds(double seconds) { return {Wait::RealTime, seconds}; }
inline Wait Until(std::function<bool()> condition) { return {Wait::Condition, 0, std::move(condition)}; }

/// A started routine, together with those that it awaits.
struct Run;

/// Stops or awaits a started routine; harmless on one that has ended or was refused.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<Run> run)
        : run_(std::move(run)) {}
    void Stop();
    bool Done() const;

private:
    std::shared_ptr<Run> run_;
};

/// Base of the promises of all routines: knows the run that the routine belongs to, the routine that awaits
/// it, and the component whose member function it is.
struct RoutinePromise {
    Run* run = nullptr;
    RoutinePromise* awaitedBy = nullptr;
    std::coroutine_handle<> frame;
    WeakRef<Weakable> self;
    bool isMember = false;

    void Suspend(Wait wait);

    struct Finish {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) noexcept {
            return Finished(ended.promise());
        }
        void await_resume() noexcept {}
    };
    static std::coroutine_handle<> Finished(RoutinePromise& promise) noexcept;

    std::suspend_always initial_suspend() noexcept { return {}; }
    Finish final_suspend() noexcept { return {}; }
    /// An exception ends this routine only; the one that awaits it goes on.
    void unhandled_exception() noexcept;

    struct Pause {
        RoutinePromise& promise;
        Wait wait;
        bool await_ready() { return false; }
        void await_suspend(std::coroutine_handle<>) { promise.Suspend(std::move(wait)); }
        void await_resume() {}
    };
    Pause await_transform(Wait wait) { return {*this, std::move(wait)}; }
    Pause await_transform(RoutineHandle other) {
        return {*this, Until([other] { return other.Done(); })};
    }
    template <class T> auto await_transform(Task<T>&& task);
};

template <class T> struct TaskPromise : RoutinePromise {
    std::optional<T> result;
    void return_value(T value) { result = std::move(value); }
};
template <> struct TaskPromise<void> : RoutinePromise {
    void return_void() {}
};

/// A routine with a result: co_await gives std::optional<T>, empty when the routine failed.
template <class T> class [[nodiscard("Component::Start or co_await runs it")]] Task {
public:
    struct promise_type : TaskPromise<T> {
        promise_type() { this->frame = Frame(); }
        template <class Self, class... Args> explicit promise_type(Self& self, Args&...) {
            this->frame = Frame();
            if constexpr (std::is_base_of_v<Weakable, Self>) {
                this->self = WeakRef<Weakable>(&self);
                this->isMember = true;
            }
        }
        std::coroutine_handle<> Frame() { return std::coroutine_handle<promise_type>::from_promise(*this); }
        Task get_return_object() { return Task(*this); }
    };

    Task(Task&& other) noexcept
        : promise_(std::exchange(other.promise_, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(promise_, other.promise_);
        return *this;
    }
    ~Task() {
        if (promise_) promise_->frame.destroy();
    }
    promise_type& Promise() const { return *promise_; }

private:
    explicit Task(promise_type& promise)
        : promise_(&promise) {}
    promise_type* promise_;
};

template <class T> struct AwaitedTask {
    RoutinePromise& waiting;
    Task<T> task;
    bool await_ready() { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<>);
    auto await_resume() {
        if constexpr (!std::is_void_v<T>) return std::move(task.Promise().result);
    }
};

template <class T> auto RoutinePromise::await_transform(Task<T>&& task) {
    return AwaitedTask<T>{*this, std::move(task)};
}

std::coroutine_handle<> StartAwaited(RoutinePromise& awaited, RoutinePromise& waiting);

template <class T> std::coroutine_handle<> AwaitedTask<T>::await_suspend(std::coroutine_handle<>) {
    return StartAwaited(task.Promise(), waiting);
}

/// Runs and resumes all routines; the frame loop drives it.
namespace Routines {
RoutineHandle Start(Component& owner, Routine routine);
void EndAllOf(const Component& owner);
/// Ends the routines whose own object is destroyed, before its memory is freed: they may hold things that
/// still need it.
void EndDestroyed();
void Resume();           // once a frame
void ResumeEndOfFrame(); // after layout
void EndAll();
int Count();
} // namespace Routines

// Whether a routine's arguments last as long as the routine. It stores them, but neither what a reference
// refers to nor a lambda's captures. Only the object of a member function may be a reference, since it is
// watched (see RoutinePromise::self).
template <class First, class... Rest>
inline constexpr bool routineArgumentsLast =
    (!std::is_reference_v<First> || std::is_base_of_v<Weakable, std::remove_cvref_t<First>> ||
     std::is_empty_v<std::remove_cvref_t<First>>) &&
    (!std::is_reference_v<Rest> && ...);

template <class T, class First, class... Rest> struct std::coroutine_traits<Task<T>, First, Rest...> {
    static_assert(routineArgumentsLast<First, Rest...>,
                  "A routine takes its arguments by value, and is no lambda with captures: both dangle after "
                  "the first wait.");
    using promise_type = typename Task<T>::promise_type;
};
