#pragma once

#include "Ratio.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Screen.h"

#include <dlfcn.h>
#include <pixman.h>

/// The pictures that a frame lays over each other, recorded to be laid again without any widgets.
struct Recording {
    struct Layer {
        pixman_image_t* picture; // tinted and stretched already
        int x, y, width, height;
    };
    std::vector<Layer> layers;
    bool on = false;
};
inline Recording recording;

/// Replaces pixman's function of this name in this program.
extern "C" void pixman_image_composite32(pixman_op_t op, pixman_image_t* source, pixman_image_t* mask,
                                         pixman_image_t* target, int sourceX, int sourceY, int maskX,
                                         int maskY, int x, int y, int width, int height) {
    static const auto composite =
        reinterpret_cast<decltype(&pixman_image_composite32)>(dlsym(RTLD_NEXT, "pixman_image_composite32"));
    if (recording.on) {
        pixman_image_t* copy = pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0);
        composite(PIXMAN_OP_SRC, source, mask, copy, sourceX, sourceY, maskX, maskY, 0, 0, width, height);
        recording.layers.push_back({copy, x, y, width, height});
    }
    composite(op, source, mask, target, sourceX, sourceY, maskX, maskY, x, y, width, height);
}

/// Draws the screen, and hands the same pictures straight to pixman, which needn't tint or stretch them any
/// more: at most 2.5 times bare.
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

    pixman_image_t* screen = pixman_image_create_bits(PIXMAN_a8r8g8b8, 1080, 1920, nullptr, 0);
    CompareToBare(state, draw, [&] {
        for (const Recording::Layer& layer : recording.layers)
            pixman_image_composite32(PIXMAN_OP_OVER, layer.picture, nullptr, screen, 0, 0, 0, 0, layer.x,
                                     layer.y, layer.width, layer.height);
        return 0;
    });
    pixman_image_unref(screen);
    for (const Recording::Layer& layer : recording.layers) pixman_image_unref(layer.picture);
    recording.layers.clear();
}
