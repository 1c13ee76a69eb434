/*
 * Times drawing a list through Canvas against plain SDL, laying out a text that changes, and
 * building a list's quads. List makes the quads of its widgets once; Screen flattens them into one
 * vertex and one index array, then times canvas.Draw and SDL_RenderGeometry in turn on the same
 * renderer. The replaced operator new counts allocations, and the benchmarks take the difference
 * around their work to report an average per iteration.
 */
#include "engine/draw/Atlas.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pages.h"
#include "engine/draw/Text.h"

#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <ctime>
#include <new>

// Atomic, as operator new may be called from any thread of the program.
static std::atomic<long> allocations;
void* operator new(size_t size) {
    ++allocations;
    return std::malloc(size);
}
// The operator new above takes its memory from malloc, so both forms of delete must hand it to
// free. The array forms forward to these by default.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

/// A screen as the game has many: a list of rows with pictures, texts and buttons. 300 widgets in all.
struct List {
    struct Widget {
        std::vector<Quad> quads;
        Transform place;
    };
    std::vector<Widget> widgets;

    List() {
        Atlas::Load(SOURCE_DIR "/content/art");
        AddPicture("ground", {0, 0}, {1080, 1920});
        // The rows run from y = 900 down to -900 in steps of 50, so papers 46 high leave gaps of
        // 4.
        for (int i = 0; i < 37; ++i) {
            const float y = 900 - 50 * float(i);
            AddPicture("paper", {0, y}, {1000, 46});
            AddPicture("7210" + std::to_string(11 + i % 4), {-470, y}, {40, 40});
            AddPicture(i % 3 ? "button" : "button_off", {400, y}, {160, 40});
            AddText("Ruby of Wrath", {-300, y}, 0);
            AddText("Lv. " + std::to_string(i), {0, y}, 0);
            AddText("+120.0%", {150, y}, 0);
            AddText("1.204a", {400, y}, 4);
        }
    }

    void AddPicture(const std::string& name, Vec2 at, Vec2 size) {
        // The quads lie around the origin, and the transform, an identity with a shift, moves them
        // into place at each draw.
        widgets.push_back({{}, {1, 0, 0, 1, at.x, at.y}});
        ::AddPicture(widgets.back().quads, Atlas::Common().Get(name), Rect::Around({}, size));
    }
    void AddText(const std::string& text, Vec2 at, float outline) {
        TextLayout layout;
        layout.Set(text, {.size = 26, .color = Color::Hex(0x292526), .outline = outline});
        // The quads are copied, since the layout ends with this call.
        widgets.push_back({{layout.Quads().begin(), layout.Quads().end()}, {1, 0, 0, 1, at.x, at.y}});
    }
};

/// Of this thread alone: what else runs on the machine doesn't count.
static double Seconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

/// The same quads through the canvas and, all worked out beforehand, straight to SDL: the ratio is the price
/// of the canvas.
static void Screen(benchmark::State& state) {
    // SDL reads these hints when the window and its renderer are made, so they must come before
    // the canvas.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    Canvas canvas(Canvas::Kind::Window, 1080, 1920);
    const List list;

    std::vector<SDL_Vertex> corners;
    std::vector<int> order;
    for (const List::Widget& widget : list.widgets)
        for (const Quad& quad : widget.quads) {
            const int first = int(corners.size());
            for (const Corner& corner : quad.corners) {
                const Vec2 at = widget.place * corner.at;
                // From an origin in the middle with y upwards to SDL's top left corner with y
                // downwards, on whole pixels: (0, 900) becomes (540, 60).
                corners.push_back({{std::round(at.x + 540), std::round(960 - at.y)},
                                   corner.color,
                                   {corner.uv.x, corner.uv.y}});
            }
            // Two triangles that share corners 1 and 3. For the second quad, first is 4, which
            // gives 4, 5, 7 and 5, 6, 7.
            for (const int i : {0, 1, 3, 1, 2, 3}) order.push_back(first + i);
        }

    const auto draw = [&] {
        canvas.Begin();
        for (const List::Widget& widget : list.widgets) canvas.Draw(widget.quads, widget.place);
        canvas.Present();
    };
    // Drawn once outside the sums, so that work needed only for a first frame isn't counted.
    draw();
    double ours = 0, bare = 0;
    long made = 0;
    SDL_Renderer* renderer = SDL_GetRenderer(canvas.Window());
    for (auto _ : state) {
        const long before = allocations;
        double start = Seconds();
        draw();
        ours += Seconds() - start;
        // Taken before the bare way runs, so its allocations stay out.
        made += allocations - before;

        start = Seconds();
        SDL_RenderClear(renderer);
        // One call with one texture: the bare way takes all its quads from page 0.
        SDL_RenderGeometry(renderer, Pages::Texture(0, renderer), corners.data(), int(corners.size()),
                           order.data(), int(order.size()));
        SDL_RenderPresent(renderer);
        bare += Seconds() - start;
    }
    state.counters["quads"] = double(corners.size()) / 4;
    state.counters["ratio"] = ours / bare;
    state.counters["allocations"] = double(made) / double(state.iterations());
}
BENCHMARK(Screen)->Unit(benchmark::kMillisecond);

/// A countdown or a damage number: the text changes each frame.
static void ChangingText(benchmark::State& state) {
    TextLayout layout;
    int number = 0;
    const auto change = [&] {
        char text[32];
        std::snprintf(text, sizeof text, "%d.%02da", number / 100 % 1000, number % 100);
        ++number;
        layout.Set(text, {.size = 40, .outline = 6});
    };
    // Shows "0.00a" to "9.99a" first, so each digit has stood in each place before the allocations
    // are counted.
    for (int i = 0; i < 1000; ++i) change();
    const long before = allocations;
    for (auto _ : state) change();
    state.counters["allocations"] = double(allocations - before) / double(state.iterations());
}
BENCHMARK(ChangingText);

/// Painting the pictures of a screen that opens for the first time.
static void FirstLook(benchmark::State& state) {
    // List's constructor also calls Atlas::Load, so that call is part of the reported time.
    for (auto _ : state) benchmark::DoNotOptimize(List());
}
BENCHMARK(FirstLook)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
