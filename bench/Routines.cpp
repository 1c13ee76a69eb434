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

/// One frame of 1,000 routines: half of them go on, the others wait for a second to pass.
static void Routines1000(benchmark::State& state) {
    Ticker& ticker = NewTicker();
    for (int i = 0; i < 500; ++i) {
        ticker.Start(ticker.EveryFrame());
        ticker.Start(ticker.EverySecond());
    }
    for (auto _ : state) {
        Clock::Advance(1 / 60.0);
        Routines::Resume();
    }
    benchmark::DoNotOptimize(ticker.ticks);
    World::Reset();
}
BENCHMARK(Routines1000)->Unit(benchmark::kMicrosecond);

/// One frame of 1,000 moving objects.
static void Tweens1000(benchmark::State& state) {
    for (int i = 0; i < 1000; ++i) MoveTo(NewTicker().object(), {100, 100}, 1).Loops(-1, Loop::ThereAndBack);
    for (auto _ : state) {
        Clock::Advance(1 / 60.0);
        Tweens::Advance();
    }
    Tweens::KillAll();
    World::Reset();
}
BENCHMARK(Tweens1000)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
