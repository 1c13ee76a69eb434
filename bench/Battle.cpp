// The main scene while the battle runs in it.

#include "BareDrawing.h"
#include "SignIn.h"
#include "core/state/EventManager.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Http.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "engine/ui/SceneFile.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/PrefabManager.h"

/// Plays a frame, once the server has answered: a battle that outran it would stand still.
static void Step() {
    while (PendingHttpRequests() > 0) std::this_thread::sleep_for(std::chrono::microseconds(50));
    App::Frame(1 / 60.0);
}

/// The main scene some seconds into the battle, for a player of one of the server's starts.
struct MainScene {
    LocalServer server;
    DataManager& data = Data();

    explicit MainScene(const std::string& start)
        : server([] { return DateTime::Since1970(Clock::DeviceTime()); }, start) {
        LoadContent(SOURCE_DIR "/content");
        SceneFile::SetFolder(SOURCE_DIR "/scenes");
        SignIn(server);
        for (const char* name : {"Unit", "Costume", "BattleBackground"})
            data.assetbundle_list.push_back(std::make_shared<Model::bl_assetbundle>(
                0, name, BundleCache::PackedVersion(name).value_or(0)));
        LoadAssetBundle& bundles = LoadAssetBundle::Ins();
        const RoutineHandle loading = bundles.Start(bundles.LoadFromMemoryAsync(nullptr, nullptr));
        while (!loading.Done()) App::Frame(1 / 60.0);

        PrefabManager::Ins().LoadTemplates();
        Scenes::SetReader(SceneFile::Read);
        Scenes::Load("MainScene");
        for (int i = 0; i < 600; ++i) Step();
    }
    ~MainScene() { World::Reset(); }
};

/// All that a frame does but the drawing: at most 0.1 ms.
static void Frame(benchmark::State& state, const char* start) {
    const MainScene scene(start);
    const BigInteger before = scene.data.p_info->monster_kill;
    for (auto _ : state) Step();
    const double minutes = double(state.iterations()) / 3600;
    state.counters["kills_a_minute"] = double(scene.data.p_info->monster_kill - before) / minutes;
}
BENCHMARK_CAPTURE(Frame, New, "new")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, Grown, "grown")->Unit(benchmark::kMicrosecond);

static void Draw(benchmark::State& state) {
    const MainScene scene("grown");
    Canvas canvas(Canvas::Kind::Offscreen, 1080, 1920);
    CompareToBareDrawing(state, canvas);
}
BENCHMARK(Draw)->UseManualTime()->Unit(benchmark::kMillisecond);

/// Plays a battle with the decoration of its continent, and without it as the bare way, painted as on a
/// machine without a graphics card: at most 1.4 times bare.
static void Decoration(benchmark::State& state, int continent_id) {
    const MainScene scene("grown");
    EventManager::Ins().PostNotification(MAP_CHANGE, nullptr, {continent_id});
    Object& decoration = *World::Find("BackGound1/" + std::to_string(continent_id));
    Canvas canvas(Canvas::Kind::Offscreen, 1080, 1920);
    const auto play = [&](bool isDecorated) {
        decoration.SetActive(isDecorated);
        int painted = 0;
        for (int frame = 0; frame < 60; ++frame) {
            Step();
            canvas.Begin();
            Screen::Draw(canvas);
            painted += canvas.Present();
        }
        return painted;
    };
    play(true); // paints the pictures that show for the first time
    CompareToBare(state, [&] { return play(true); }, [&] { return play(false); });
}
BENCHMARK_CAPTURE(Decoration, Fireflies, 310101)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Decoration, Sand, 310102)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Decoration, Snow, 310103)->UseManualTime()->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
