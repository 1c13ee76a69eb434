#pragma once

#include "engine/draw/Quad.h"
#include "engine/draw/Surface.h"

#include <SDL_render.h>
#include <vector>

/// Textures that hold many glyphs and pictures each, so that nearly all of a screen is drawn in one call.
/// Their pixels live in memory and are uploaded when next drawn: text can be measured and pictures painted
/// before there is a window.
class TexturePages {
public:
    /// Copies a picture to a page that has room.
    static TextureRegion Add(const Surface& picture);

    /// The opaque rows in the middle columns of a page's first picture, as fractions of the page's size: from
    /// them a box is stretched. Empty unless the picture reaches over the page's middle, as a large one does.
    static Rect OpaquePart(int page);

    /// Pixels per canvas unit. Setting another value drops all pages: what they hold is made to measure.
    static float PixelsPerUnit();
    static void SetPixelsPerUnit(float pixels);

    /// The number of times that the pages were dropped. Quads and pictures from before the last time are
    /// invalid and must be made anew.
    static int Revision();
    /// Drops all pages: what is still needed will be painted anew.
    static void Drop();
    /// Drops all pages when they take too much memory, or allows them more if they have filled up again soon
    /// after the last time. Called between two frames.
    static void DropIfTooLarge();

    /// The page's pixels, premultiplied with their alpha; none for a page that is no more.
    static const Surface* Pixels(int page);
    /// The page as a texture, with all that was added so far; none for a page that is no more.
    static SDL_Texture* Texture(int page, SDL_Renderer* renderer);
    /// To be called before the renderer of the textures is destroyed, as they don't outlive it.
    static void DestroyTextures();
};
