#include "Ratio.h"
#include "engine/Clock.h"
#include "engine/Tween.h"
#include "engine/World.h"

#include <benchmark/benchmark.h>

struct Ticker : Component {
    int ticks = 0;
    Routine EveryFrame() {
        for (;; ++ticks) co_await NextFrame();
    }
    Routine EverySecond() {
        for (;; ++ticks) co_await RealSeconds(1);
    }
};

static Ticker& NewTicker() { return World::Scene().NewChild("ticker")->Add<Ticker>(); }

/// One frame of 1,000 routines: half of them go on, the others wait for a second to pass. The bare way is to
/// call those that go on.
static void Routines1000(benchmark::State& state) {
    Ticker& ticker = NewTicker();
    for (int i = 0; i < 500; ++i) {
        ticker.Start(ticker.EveryFrame());
        ticker.Start(ticker.EverySecond());
    }
    const std::vector<std::function<void()>> steps(500, [&ticker] { ++ticker.ticks; });
    const auto advance = [] {
        Clock::Advance(1 / 60.0);
        Routines::Resume();
        return 0;
    };
    const auto callSteps = [&] {
        for (const auto& step : steps) step();
        return ticker.ticks;
    };
    CompareToBare(state, advance, callSteps);
    World::Reset();
}
BENCHMARK(Routines1000)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// One frame of 1,000 moving objects. The bare way is to set their positions.
static void Tweens1000(benchmark::State& state) {
    std::vector<Object*> objects;
    for (int i = 0; i < 1000; ++i) {
        objects.push_back(&NewTicker().object());
        MoveTo(*objects.back(), {100, 100}, 1).Loops(-1, Loop::PingPong);
    }
    const auto advance = [] {
        Clock::Advance(1 / 60.0);
        Tweens::Advance();
        return 0;
    };
    float part = 0;
    const auto place = [&] {
        part += 0.0001f;
        for (Object* object : objects) object->SetPosition(Vec2{100, 100} * Eased(Ease::Default, part));
        return 0;
    };
    CompareToBare(state, advance, place);
    Tweens::KillAll();
    World::Reset();
}
BENCHMARK(Tweens1000)->UseManualTime()->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
