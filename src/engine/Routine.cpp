#include "engine/Routine.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Object.h"

struct Run {
    const Component* owner; // only compared: it may be destroyed
    Routine routine;
    RoutinePromise* current = nullptr; // the innermost routine; none once the run has ended
    Wait wait;
    uint64_t waitsSince = 0; // frame in which the wait began; only EndOfFrame may end in the same one
    bool running = false;
};

static std::vector<std::shared_ptr<Run>> runs;

/// Ends a run. Its coroutines are destroyed now or, if one of them is running, after its current step.
static void End(Run& run) {
    run.current = nullptr;
    if (run.running) return;
    Routine ended = std::move(run.routine);
}

void RoutineHandle::Stop() {
    if (run_ && run_->current) End(*run_);
}

bool RoutineHandle::Done() const { return !run_ || !run_->current; }

void RoutinePromise::Suspend(Wait newWait) {
    if (newWait.kind == Wait::GameTime) newWait.time += Clock::GameTime();
    if (newWait.kind == Wait::RealTime) newWait.time += Clock::RealTime();
    run->wait = std::move(newWait);
    run->waitsSince = Clock::FrameNumber();
}

void RoutinePromise::unhandled_exception() noexcept {
    try {
        throw;
    } catch (const std::exception& failure) {
        LogFailure(failure);
    } catch (...) {
        LogError("a routine failed with something that is no std::exception");
    }
}

/// Skips the routines of a run whose own object is destroyed, with all that they await. The routine
/// that awaited them goes on next. True if there were any.
static bool SkipDestroyed(Run& run) {
    RoutinePromise* goesOn = run.current;
    for (RoutinePromise* promise = run.current; promise; promise = promise->awaitedBy)
        if (promise->isMember && !promise->self) goesOn = promise->awaitedBy;
    return std::exchange(run.current, goesOn) != goesOn;
}

std::coroutine_handle<> RoutinePromise::Finished(RoutinePromise& promise) noexcept {
    Run& run = *promise.run;
    if (!run.current) return std::noop_coroutine();
    run.current = promise.awaitedBy;
    SkipDestroyed(run);
    return run.current ? run.current->frame : std::noop_coroutine();
}

std::coroutine_handle<> StartAwaited(RoutinePromise& awaited, RoutinePromise& waiting) {
    awaited.run = waiting.run;
    awaited.awaitedBy = &waiting;
    // A run that was ended during this very step goes no further.
    if (!waiting.run->current) return std::noop_coroutine();
    waiting.run->current = &awaited;
    return awaited.frame;
}

static void Continue(Run& run) {
    SkipDestroyed(run);
    if (run.current) {
        run.running = true;
        run.current->frame.resume();
        run.running = false;
    }
    if (!run.current) End(run);
}

static bool IsOver(const Wait& wait) {
    // Frame lengths don't add up exactly, and one-second ticks must not drift by a frame.
    constexpr double rounding = 1e-6;
    switch (wait.kind) {
    case Wait::Frame:
    case Wait::EndOfFrame:
        return true;
    case Wait::GameTime:
        return Clock::GameTime() >= wait.time - rounding;
    case Wait::RealTime:
        return Clock::RealTime() >= wait.time - rounding;
    case Wait::Condition:
        return wait.condition();
    }
    return true;
}

/// Continues a run whose wait is over. A condition that throws ends the routine that waits for it, as any
/// other exception in it would.
static void ResumeIfOver(Run& run) {
    bool over = false;
    try {
        over = IsOver(run.wait);
    } catch (const std::exception& failure) {
        LogFailure(failure);
        run.current = run.current->awaitedBy;
        over = true;
    }
    if (over) Continue(run);
}

namespace Routines {

RoutineHandle Start(Component& owner, Routine routine) {
    if (!owner.Showing()) return {};
    auto run = std::make_shared<Run>(Run{&owner, std::move(routine)});
    run->current = &run->routine.Promise();
    run->current->run = run.get();
    runs.push_back(run);
    Continue(*run);
    return RoutineHandle(run);
}

void EndAllOf(const Component& owner) {
    for (size_t i = 0; i < runs.size(); ++i) {
        const auto run = runs[i];
        if (run->current && run->owner == &owner) End(*run);
    }
}

void EndDestroyed() {
    for (size_t i = 0; i < runs.size(); ++i) {
        const auto run = runs[i];
        if (!run->running && SkipDestroyed(*run)) Continue(*run);
    }
}

static void ResumeAll(bool endOfFrame) {
    const size_t count = runs.size(); // those started meanwhile wait for the next frame
    for (size_t i = 0; i < count; ++i) {
        const auto run = runs[i];
        if (!run->current || run->running || (run->wait.kind == Wait::EndOfFrame) != endOfFrame) continue;
        if (!endOfFrame && run->waitsSince == Clock::FrameNumber()) continue;
        ResumeIfOver(*run);
    }
}

void Resume() {
    ResumeAll(false);
    std::erase_if(runs, [](const auto& run) { return !run->current && !run->running; });
}

void ResumeEndOfFrame() { ResumeAll(true); }

void EndAll() {
    for (size_t i = 0; i < runs.size(); ++i) End(*runs[i]);
    runs.clear();
}

int Count() { return int(runs.size()); }

} // namespace Routines
