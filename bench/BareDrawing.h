#pragma once

#include "Ratio.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Screen.h"

#include <dlfcn.h>

/// The calls that a frame makes to SDL, recorded to be repeated without any widgets.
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

/// Replaces SDL's function of this name in this program.
extern "C" int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* corners,
                                  int cornerCount, const int* order, int orderCount) {
    static const auto draw =
        reinterpret_cast<decltype(&SDL_RenderGeometry)>(dlsym(RTLD_NEXT, "SDL_RenderGeometry"));
    if (recording.on)
        recording.calls.push_back(
            {renderer, texture, {corners, corners + cornerCount}, {order, order + orderCount}});
    return draw(renderer, texture, corners, cornerCount, order, orderCount);
}

/// Draws the screen, and hands the same triangles straight to SDL: at most 1.5 times bare.
inline void CompareToBareDrawing(benchmark::State& state, Canvas& canvas) {
    const auto draw = [&] {
        canvas.RequestFullRepaint(); // all of it, each time
        canvas.Begin();
        Screen::Draw(canvas);
        return canvas.Present();
    };
    draw();
    recording = {{}, true};
    draw();
    recording.on = false;

    CompareToBare(state, draw, [] {
        SDL_Renderer* renderer = recording.calls.front().renderer;
        SDL_RenderSetClipRect(renderer, nullptr);
        SDL_RenderClear(renderer);
        for (const Recording::Call& call : recording.calls)
            SDL_RenderGeometry(call.renderer, call.texture, call.corners.data(), int(call.corners.size()),
                               call.order.data(), int(call.order.size()));
        SDL_RenderPresent(renderer);
        return 0;
    });
}
