#include "core/state/DataManager.h"
#include "engine/App.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"
#include "tests/LocalServer.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

struct Caller : Component {};

static void SignIn(const LocalServer& server) {
    Device::Open(server.folder.path / "device");
    Preferences::Open(server.folder.path / "device");
    const Document login(LocalServer::Post(
        "api/Start/CheckPlayerLoginEX",
        {{"account_id", "player"}, {"pw", Device::ShortId()}, {"store_type", "PLAYSTORE"}}));
    Data().p_account = login.Single<Model::p_account>();
}

/// One call with its network check, at 60 frames a second.
static void Call60(benchmark::State& state) {
    const LocalServer server;
    SignIn(server);
    Caller& caller = World::Scene().NewChild("caller")->Add<Caller>();
    int frames = 0;
    for (auto _ : state) {
        bool isOver = false;
        DataUpdateManager::Ins().MissionDataLoad({&caller, [&](int) { isOver = true; }});
        while (!isOver) {
            std::this_thread::sleep_for(std::chrono::microseconds(16'667));
            App::Frame(1 / 60.0);
            ++frames;
        }
    }
    state.counters["frames"] = double(frames) / double(state.iterations()); // at most 4
    World::Reset();
}
BENCHMARK(Call60)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

BENCHMARK_MAIN();
