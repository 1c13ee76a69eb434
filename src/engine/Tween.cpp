/*
 * Changes values along easing curves, frame by frame. A Tween handle and the list `tweens` share
 * one State: the handle's setters adjust it, and Tweens::Advance feeds it the frame's time.
 * State::Advance then goes through waiting, delay and loops, and Move passes the eased part to the
 * apply function. A tween that ends or is killed through its handle stays in the list, marked as
 * ended, until Tweens::Advance has finished its pass.
 */
#include "engine/Tween.h"

#include "engine/Clock.h"

#include <cmath>
#include <numbers>
#include <vector>

// ---- easing

static float BounceOut(float t) {
    // Four parabolas that meet at height 1, as n is d squared: the first gives n / (d * d) = 1 at
    // t = 1 / d. The later ones dip to 0.75, 0.9375 and 0.984375 in between.
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return t -= 1.5f / d, n * t * t + 0.75f;
    if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + 0.9375f;
    return t -= 2.625f / d, n * t * t + 0.984375f;
}

/// After Linear, `Ease` lists three forms of each of these, in this order: in, out, in and out.
enum class Curve { Quad, Cubic, Quint, Expo, Sine, Circ, Back, Bounce };

/// The "in" form of each curve; the others are made from it.
static float EaseIn(Curve curve, float t) {
    switch (curve) {
    case Curve::Quad:
        return t * t;
    case Curve::Cubic:
        return t * t * t;
    case Curve::Quint:
        return t * t * t * t * t;
    case Curve::Expo:
        return t == 0 ? 0 : std::exp2(10 * (t - 1));
    case Curve::Sine:
        return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    case Curve::Circ:
        return 1 - std::sqrt(std::max(0.f, 1 - t * t));
    case Curve::Back:
        // Dips below 0 first, to about -0.088 at t = 0.5, so eased values may leave the range from
        // 0 to 1.
        return t * t * (2.70158f * t - 1.70158f);
    case Curve::Bounce:
        break;
    }
    return 1 - BounceOut(1 - t);
}

float Eased(Ease ease, float part) {
    if (ease == Ease::Linear || part <= 0 || part >= 1) return std::clamp(part, 0.f, 1.f);
    // InOutCubic is 6: (6 - 1) / 3 = 1 is Cubic, and 5 % 3 = 2 is "in and out". So `Ease` and
    // `Curve` must keep the same order.
    const auto curve = Curve((int(ease) - 1) / 3);
    switch ((int(ease) - 1) % 3) {
    case 0:
        return EaseIn(curve, part);
    case 1:
        return 1 - EaseIn(curve, 1 - part);
    default:
        return part < 0.5f ? EaseIn(curve, part * 2) / 2 : 1 - EaseIn(curve, 2 - part * 2) / 2;
    }
}

// ---- running tweens

struct Tween::State {
    WeakRef<Weakable> owner;
    float seconds;
    Apply apply;
    Ease ease = Ease::Default;
    float delay = 0;
    int loops = 1;
    Loop kind = Loop::Restart;
    bool realTime = false;
    std::shared_ptr<State> waitsFor; // the tween at whose end this one begins
    Callback<> onEnd;
    Callback<> onLoop;

    double elapsed = 0; // since the end of the delay
    int loop = 0;
    float previousPart = 0;
    bool ended = false;
    bool killed = false;

    void Move(float part);
    void Advance(double time);
    void EndLoop();
    void End();
};

static std::vector<std::shared_ptr<Tween::State>> tweens;

void Tween::State::Move(float part) {
    const float eased = Eased(ease, part);
    // In the second loop, where `loop` is 1, an eased 0.25 stays 0.25 for Restart, but becomes
    // 0.75 for PingPong and 1.25 for Accumulate.
    float now = eased;
    if (kind == Loop::PingPong && loop % 2 == 1) now = 1 - eased;
    if (kind == Loop::Accumulate) now = float(loop) + eased;
    apply(now, previousPart);
    previousPart = now;
}

void Tween::State::EndLoop() {
    Move(1);
    ++loop;
    onLoop();
    // onLoop may have killed the tween, and then onEnd must not run.
    if (!ended && loops >= 0 && loop >= loops) End();
}

void Tween::State::End() {
    ended = true;
    onEnd();
}

void Tween::State::Advance(double time) {
    if (waitsFor) {
        if (!waitsFor->ended) return;
        if (waitsFor->killed) {
            ended = killed = true;
            return;
        }
        waitsFor = nullptr;
    }
    if (delay > 0) {
        delay -= float(time);
        if (delay > 0) return;
        // The rest of the frame counts for the tween: a delay of 0.01 and a frame of 0.016 leave
        // 0.006.
        time = -delay;
    }
    constexpr double rounding = 1e-6;
    elapsed += time;
    // A long frame may end several loops: with a length of 0.5 and 1.2 elapsed, two loops end and
    // 0.2 remains, so Move below gets 0.4. The tolerance keeps a rounding error from putting off
    // the end by a frame.
    while (!ended && elapsed >= seconds - rounding) {
        elapsed = std::max(0.0, elapsed - seconds);
        EndLoop();
        if (seconds <= 0) break; // an endless tween without length runs one loop a frame
    }
    if (!ended) Move(float(elapsed / std::max(seconds, 1e-6f)));
}

Tween::Tween(Weakable& owner, float seconds, Apply apply)
    : state_(std::make_shared<State>(State{&owner, seconds, std::move(apply)})) {
    tweens.push_back(state_);
}

Tween& Tween::Easing(Ease ease) { return state_->ease = ease, *this; }
Tween& Tween::Delay(float seconds) { return state_->delay = seconds, *this; }
Tween& Tween::Loops(int count, Loop kind) { return state_->loops = count, state_->kind = kind, *this; }
Tween& Tween::InRealTime() { return state_->realTime = true, *this; }
Tween& Tween::StartAfter(const Tween& other) { return state_->waitsFor = other.state_, *this; }
Tween& Tween::OnEnd(Callback<> callback) { return state_->onEnd = std::move(callback), *this; }
Tween& Tween::OnLoop(Callback<> callback) { return state_->onLoop = std::move(callback), *this; }

bool Tween::Running() const { return state_ && !state_->ended && state_->owner; }

void Tween::Kill() {
    if (state_ && !state_->ended) state_->ended = state_->killed = true;
}

void Tween::Complete() {
    if (!Running()) return;
    State& state = *state_;
    // Skips to the last loop, without onLoop, so that Move gives the final value: two PingPong
    // loops end at 0, three of Accumulate at 3. An endless tween ends with its current loop.
    if (state.loops > 0) state.loop = state.loops - 1;
    state.Move(1);
    state.End();
}

namespace Tweens {

void Advance() {
    const size_t count = tweens.size(); // those begun meanwhile start with the next frame
    for (size_t i = 0; i < count; ++i) {
        // A copy of the pointer, not a reference: a callback may begin a tween, and `tweens` may
        // then move its elements.
        const auto tween = tweens[i];
        // Must come before the tween advances, as the usual targets hold their object by
        // reference.
        if (!tween->owner) tween->ended = tween->killed = true;
        if (tween->ended) continue;
        try {
            tween->Advance(tween->realTime ? Clock::RealDelta() : Clock::Delta());
        } catch (const std::exception& failure) { // it would fail again in every frame
            LogFailure(failure);
            tween->ended = tween->killed = true;
        }
    }
    std::erase_if(tweens, [](const auto& tween) { return tween->ended; });
}

void KillAllOf(const Weakable& owner) {
    for (const auto& tween : tweens)
        if (tween->owner.Get() == &owner) tween->ended = tween->killed = true;
}

void KillAll() { tweens.clear(); }

int Count() { return int(tweens.size()); }

} // namespace Tweens

// ---- the usual targets

Tween MoveTo(Object& object, Vec2 position, float seconds) {
    return Tween::To(
        object, [&object] { return object.Position(); }, [&object](Vec2 p) { object.SetPosition(p); },
        position, seconds);
}

Tween MoveXTo(Object& object, float x, float seconds) {
    return Tween::To(
        object, [&object] { return object.Position().x; },
        [&object](float to) { object.SetPosition({to, object.Position().y}); }, x, seconds);
}

Tween MoveBy(Object& object, Vec2 distance, float seconds) {
    // Adds only the step since the last call: from part 0.25 to 0.75, half the distance. When
    // Restart begins a new loop, the step is negative and takes the move back.
    return Tween(object, seconds, [&object, distance](float part, float before) {
        object.SetPosition(object.Position() + distance * (part - before));
    });
}

Tween ScaleTo(Object& object, Vec2 scale, float seconds) {
    return Tween::To(
        object, [&object] { return object.Scale(); }, [&object](Vec2 s) { object.SetScale(s); }, scale,
        seconds);
}

Tween RotateTo(Object& object, float degrees, float seconds) {
    return Tween::To(
        object, [&object] { return object.Rotation(); }, [&object](float t) { object.SetRotation(t); },
        degrees, seconds);
}

Tween RotateBy(Object& object, float degrees, float seconds) {
    return Tween(object, seconds, [&object, degrees](float part, float before) {
        object.SetRotation(object.Rotation() + degrees * (part - before));
    });
}

Tween CallAfter(Weakable& owner, float seconds, Callback<> callback) {
    // Changes nothing while it runs; its length is the waiting time.
    return Tween(owner, seconds, [](float, float) {}).OnEnd(std::move(callback));
}
