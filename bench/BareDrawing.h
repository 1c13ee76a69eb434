#pragma once

#include "engine/draw/Canvas.h"
#include "engine/ui/Screen.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <dlfcn.h>

/// What a frame hands to SDL, kept to be handed over once more without any widgets.
struct Recording {
    struct Call {
        SDL_Renderer* renderer;
        SDL_Texture* texture;
        std::vector<SDL_Vertex> corners;
        std::vector<int> order;
    };
    std::vector<Call> calls;
    bool on = false;
};
inline Recording recording;

/// Stands before SDL's own function in this program.
extern "C" int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* corners,
                                  int cornerCount, const int* order, int orderCount) {
    static const auto draw =
        reinterpret_cast<decltype(&SDL_RenderGeometry)>(dlsym(RTLD_NEXT, "SDL_RenderGeometry"));
    if (recording.on)
        recording.calls.push_back(
            {renderer, texture, {corners, corners + cornerCount}, {order, order + orderCount}});
    return draw(renderer, texture, corners, cornerCount, order, orderCount);
}

/// Of this thread alone: what else runs on the machine doesn't count.
inline double Seconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

/// Draws the screen in turn with the same triangles handed straight to SDL. "ratio" is the price of the
/// widget layer: at most 1.5.
inline void CompareToBareDrawing(benchmark::State& state, Canvas& canvas) {
    const auto draw = [&] {
        canvas.Forget(); // all of it, each time
        canvas.Begin();
        Screen::Draw(canvas);
        canvas.Present();
    };
    draw();
    recording = {{}, true};
    draw();
    recording.on = false;

    double widgets = 0, bare = 0;
    for (auto _ : state) {
        const double start = Seconds();
        draw();
        const double middle = Seconds();
        SDL_Renderer* renderer = recording.calls.front().renderer;
        SDL_RenderSetClipRect(renderer, nullptr);
        SDL_RenderClear(renderer);
        for (const Recording::Call& call : recording.calls)
            SDL_RenderGeometry(call.renderer, call.texture, call.corners.data(), int(call.corners.size()),
                               call.order.data(), int(call.order.size()));
        SDL_RenderPresent(renderer);
        widgets += middle - start;
        bare += Seconds() - middle;
    }
    state.counters["ratio"] = widgets / bare;
}
