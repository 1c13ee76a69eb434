#pragma once

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/Object.h"

#include <functional>
#include <memory>

// clang-format off
enum class Ease {
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InSine, OutSine, InOutSine,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
    Default = OutQuad,
};
// clang-format on
float Eased(Ease ease, float part);

enum class Loop { Restart, PingPong, Accumulate };

/// Changes a value over time. This handle adjusts the tween while it runs, and is harmless afterwards. Only
/// the end, Kill or the destruction of the owner stops a tween; one on a hidden object goes on, as many of
/// them serve as timers.
class Tween {
public:
    /// Gets the eased part of the way, and the one of the previous call. 0 is the start and 1 the end;
    /// Loop::Accumulate goes further.
    using Apply = std::function<void(float part, float before)>;

    Tween() = default;
    Tween(Weakable& owner, float seconds, Apply apply);
    /// A tween from what the getter gives when it begins (after its delay) to the end value.
    template <class T, class Get, class Set>
    static Tween To(Weakable& owner, Get get, Set set, T end, float seconds);

    Tween& Easing(Ease ease);
    Tween& Delay(float seconds);
    Tween& Loops(int count, Loop kind = Loop::Restart); // below 0: for ever
    Tween& InRealTime();                                // else in game time: see RealSeconds
    Tween& StartAfter(const Tween& other);              // begins when the other ends; is killed with it
    Tween& OnEnd(Callback<> callback);
    Tween& OnLoop(Callback<> callback); // at the end of each loop

    void Kill();     // leaves the value where it is and calls no callback
    void Complete(); // jumps to the end
    bool Running() const;

    struct State;

private:
    std::shared_ptr<State> state_;
};

Tween MoveTo(Object& object, Vec2 position, float seconds);
Tween MoveXTo(Object& object, float x, float seconds);
/// Moves an object by a distance. Several such moves of one object add up.
Tween MoveBy(Object& object, Vec2 distance, float seconds);
Tween ScaleTo(Object& object, Vec2 scale, float seconds);
Tween RotateTo(Object& object, float degrees, float seconds);
Tween RotateBy(Object& object, float degrees, float seconds);

/// Calls back after this many seconds, whether the owner is hidden or not.
Tween CallAfter(Weakable& owner, float seconds, Callback<> callback);

namespace Tweens {
void Advance(); // once a frame
void KillAllOf(const Weakable& owner);
void KillAll();
int Count();
} // namespace Tweens

template <class T, class Get, class Set>
Tween Tween::To(Weakable& owner, Get get, Set set, T end, float seconds) {
    struct Start {
        T value{};
        bool isKnown = false;
    };
    return Tween(owner, seconds, [get, set, end, start = Start()](float part, float) mutable {
        if (!start.isKnown) start = {get(), true};
        set(part == 1 ? end : T(start.value + (end - start.value) * part));
    });
}
