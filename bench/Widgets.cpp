/*
 * Times drawing a page among hidden ones, walking its widgets, a frame in which nothing changes,
 * and a label with a new text each frame. Screens builds the pages in the World's scene and clears
 * it when destroyed. The program puts its own operator new and SDL surface function before the
 * libraries' to count calls, and two benchmarks report an error when a count rises where it should
 * stand still.
 */
#include "BareDrawing.h"
#include "engine/App.h"
#include "engine/World.h"
#include "engine/art/Atlas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <benchmark/benchmark.h>

static long allocations;
void* operator new(size_t size) {
    ++allocations;
    return std::malloc(size);
}
// Pairs with the malloc in operator new; the sized form must do the same.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

static int surfaces; // each letter is painted on one
// The program's own definition is found before SDL's. RTLD_NEXT then asks for the one behind it; a
// plain call by name would end in this function again.
extern "C" SDL_Surface* SDL_CreateRGBSurfaceWithFormat(Uint32 flags, int width, int height, int depth,
                                                       Uint32 format) {
    static const auto create = reinterpret_cast<decltype(&SDL_CreateRGBSurfaceWithFormat)>(
        dlsym(RTLD_NEXT, "SDL_CreateRGBSurfaceWithFormat"));
    ++surfaces;
    return create(flags, width, height, depth, format);
}

static void Draw(Canvas& canvas) {
    canvas.Begin();
    Screen::Draw(canvas);
    canvas.Present();
}

/// A screen that shows 300 widgets while 3,000 more wait hidden, as the game's other screens do.
struct Screens {
    Screens() {
        Atlas::Load(SOURCE_DIR "/content/art");
        // 11 pages of 60 rows, each row with an icon and three labels: 300 widgets a page, of
        // which one page is shown.
        for (int page = 0; page < 11; ++page) {
            Object& root = *World::Scene().NewChild("page");
            root.SetActive(false);
            for (int i = 0; i < 60; ++i) AddRow(root, i);
        }
        // Counts among all children of the scene, so this is the sixth page only if the scene was
        // empty before.
        World::Scene().Child(5)->SetActive(true);
    }
    ~Screens() { World::Reset(); }

    static void AddRow(Object& page, int i) {
        Sprite& row = page.NewChild("row")->Add<Sprite>();
        row.SetSprite("paper");
        row.SetSize({500, 56});
        // Two columns of 30 rows: rows 0 and 1 lie at y = 900, rows 58 and 59 at -840. Widths of
        // 500 around -260 and 260 leave a gap of 20.
        row.object().SetPosition({i % 2 ? 260.f : -260.f, 900 - 60.f * float(i / 2)});
        Sprite& icon = row.object().NewChild("icon")->Add<Sprite>();
        icon.SetSprite("710101");
        icon.SetSize({44, 44});
        icon.object().SetPosition({-200, 0});
        for (int x : {-100, 50, 180}) {
            Label& label = row.object().NewChild("label")->Add<Label>();
            label.SetText(std::to_string(x * i));
            label.SetColor(Color::Hex(0x292526));
            label.object().SetPosition({float(x), 0});
        }
    }
};

static void DrawAmongHidden(benchmark::State& state) {
    const Screens screens;
    Canvas canvas(Canvas::Kind::Offscreen, 1080, 1920);
    CompareToBareDrawing(state, canvas);
}
BENCHMARK(DrawAmongHidden)->UseManualTime()->Unit(benchmark::kMillisecond);

/// What walking the widgets costs without their pixels, and what it costs after a change of the tree.
static void Walk(benchmark::State& state) {
    const Screens screens;
    // So small that hardly any pixels are painted.
    Canvas canvas(Canvas::Kind::Offscreen, 8, 8);
    for (auto _ : state) {
        // With argument 1, each draw follows a notice that the tree has changed.
        if (state.range(0)) World::TreeChanged();
        Draw(canvas);
    }
}
BENCHMARK(Walk)->Arg(0)->Arg(1)->ArgName("treeChanged")->Unit(benchmark::kMicrosecond);

static void FrameWithoutChange(benchmark::State& state) {
    const Screens screens;
    Canvas canvas(Canvas::Kind::Offscreen, 540, 960);
    const auto frame = [&] {
        App::Frame(1 / 60.0);
        if (Screen::NeedsDrawing()) Draw(canvas);
    };
    // Lets the changes from building the screens be drawn first, as they may allocate.
    for (int i = 0; i < 3; ++i) frame();
    long allocated = 0;
    for (auto _ : state) {
        const long before = allocations;
        frame();
        allocated += allocations - before;
    }
    // A single allocation in any iteration is enough to fail.
    if (allocated) state.SkipWithError("a frame without a change allocates");
}
BENCHMARK(FrameWithoutChange)->Unit(benchmark::kMicrosecond);

/// A countdown or a damage number: the text changes in each frame.
static void ChangingText(benchmark::State& state) {
    Canvas canvas(Canvas::Kind::Offscreen, 540, 960);
    Label& label = World::Scene().NewChild("label")->Add<Label>();
    label.SetOutline(Color::Hex(0x20180f), 6);
    int number = 0;
    const auto change = [&] {
        char text[32];
        std::snprintf(text, sizeof text, "%d.%02da", number / 100 % 1000, number % 100);
        ++number;
        label.SetText(text);
        Draw(canvas);
    };
    // Runs through "0.00a" to "9.99a", so each digit has been shown in each place before the
    // surfaces are counted.
    for (int i = 0; i < 1000; ++i) change();
    const int before = surfaces;
    for (auto _ : state) change();
    // Once its letters are painted, a new text must make no more surfaces.
    if (surfaces != before) state.SkipWithError("a changing text paints its letters anew");
    World::Reset();
}
BENCHMARK(ChangingText)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
