#pragma once

#include "engine/Call.h"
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

enum class Loop { Restart, ThereAndBack, AddUp };

/// A value on its way. The handle changes it while it runs, and is harmless afterwards. Only the end, Kill or
/// the destruction of the owner stops a tween; one on a hidden object goes on, as many of them are clocks.
class Tween {
public:
    /// Calls back with the eased part of the way, and the part at the previous call: 0 to 1, further when
    /// adding up.
    using Apply = std::function<void(float part, float before)>;

    Tween() = default;
    Tween(Living& owner, float seconds, Apply apply);
    /// From what the getter gives when the tween begins (after its delay) to the end value.
    template <class T, class Get, class Set>
    static Tween To(Living& owner, Get get, Set set, T end, float seconds);

    Tween& Easing(Ease ease);
    Tween& Delay(float seconds);
    Tween& Loops(int count, Loop kind = Loop::Restart); // below 0: for ever
    Tween& InRealTime();                                // else in game time: see RealSeconds
    Tween& StartAfter(const Tween& other);              // begins when the other ends; killed with it
    Tween& OnEnd(Call<> call);
    Tween& OnLoop(Call<> call); // at the end of each loop

    void Kill();     // leaves the value where it is and calls nobody
    void Complete(); // jumps to the end
    bool Running() const;

    struct State;

private:
    std::shared_ptr<State> state_;
};

Tween MoveTo(Object& object, Vec2 position, float seconds);
Tween MoveXTo(Object& object, float x, float seconds);
/// Relative moves of one object add up.
Tween MoveBy(Object& object, Vec2 way, float seconds);
Tween ScaleTo(Object& object, Vec2 scale, float seconds);
Tween TurnTo(Object& object, float degrees, float seconds);
Tween TurnBy(Object& object, float degrees, float seconds);

/// A clock: calls back after the time, hidden or not.
Tween CallAfter(Living& owner, float seconds, Call<> call);

namespace Tweens {
void Advance(); // once a frame
void KillAllOf(const Living& owner);
void KillAll();
int Count();
} // namespace Tweens

template <class T, class Get, class Set>
Tween Tween::To(Living& owner, Get get, Set set, T end, float seconds) {
    struct Way {
        T start{};
        bool begun = false;
    };
    return Tween(owner, seconds, [get, set, end, way = Way()](float part, float) mutable {
        if (!way.begun) way = {get(), true};
        set(part == 1 ? end : T(way.start + (end - way.start) * part));
    });
}
