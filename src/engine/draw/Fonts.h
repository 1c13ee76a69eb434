#pragma once

#include "engine/draw/TexturePages.h"

#include <string_view>

/// A letter on a page. Positions are in pixels from the pen on the base line, y upwards.
struct Glyph {
    TextureRegion region; // none: nothing to draw, as for a blank
    SDL_Rect box{};
    int advance = 0;
    bool colored = false; // an emoji, which keeps its own colours
};

class Fonts {
public:
    /// Chooses the language's variants of the ideographs, for all texts. The language is "ko", "ja", "en",
    /// "zh-CN" or "zh-TW".
    static void SetLanguage(std::string_view language);
    static const Glyph& Get(char32_t code, int pixels, bool bold, int outline = 0);
    /// A line of white text as a picture. None without the font.
    static Surface RenderText(const char* text, int pixels);
    /// A picture of the emoji font, 128 pixels high; several code points may make one emoji. Without the font
    /// there is none.
    static Surface RenderEmoji(const char* text);
};
