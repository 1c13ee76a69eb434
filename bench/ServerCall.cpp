/*
 * Times a MissionDataLoad against a local server, from the call until its callback has run, and
 * counts the frames that pass meanwhile.
 */
#include "SignIn.h"
#include "engine/App.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"

#include <benchmark/benchmark.h>

struct Caller : Component {};

/// One call with its network check, at 60 frames a second.
static void Call60(benchmark::State& state) {
    const LocalServer server;
    SignIn(server);
    Caller& caller = World::Scene().NewChild("caller")->Add<Caller>();
    int frames = 0;
    for (auto _ : state) {
        // The callback writes here by reference; the loop below doesn't leave the iteration before
        // it has.
        std::optional<int> result;
        DataUpdateManager::Ins().MissionDataLoad({&caller, [&](int code) { result = code; }});
        while (!result) {
            // Sleeps for about a sixtieth of a second, so that frames pass in real time while the
            // server works.
            std::this_thread::sleep_for(std::chrono::microseconds(16'667));
            App::Frame(1 / 60.0);
            ++frames;
        }
        // Codes below 1 count as a refusal.
        if (*result < 1) {
            state.SkipWithError("the request was refused");
            break;
        }
    }
    state.counters["frames"] = double(frames) / double(state.iterations()); // at most 4
    World::Reset();
}
BENCHMARK(Call60)->Unit(benchmark::kMillisecond)->UseRealTime();

BENCHMARK_MAIN();
