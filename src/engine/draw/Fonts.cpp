#include "engine/draw/Fonts.h"

#include "engine/Log.h"
#include "engine/draw/Bitmap.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <string>
#include <sys/mman.h>
#include <unistd.h>
#include <unordered_map>

namespace {

/// A font file mapped into memory, since each new letter takes a dozen reads all over it. None if the file
/// can't be read.
SDL_RWops* Map(const char* file) {
    const int handle = open(file, O_RDONLY | O_CLOEXEC);
    const off_t size = lseek(handle, 0, SEEK_END);
    void* memory = size > 0 ? mmap(nullptr, size_t(size), PROT_READ, MAP_PRIVATE, handle, 0) : MAP_FAILED;
    close(handle);
    return memory == MAP_FAILED ? nullptr : SDL_RWFromConstMem(memory, int(size));
}

/// A face of a font file, opened when first needed.
struct Face {
    const char* file;
    int index = 0; // in the file
    int size = 32;
    TTF_Font* font = nullptr;
    bool tried = false;

    TTF_Font* Open() {
        if (tried) return font;
        tried = true;
        if (!TTF_WasInit()) TTF_Init();
        font = TTF_OpenFontIndexRW(Map(file), true, size, index);
        if (font)
            TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
        else
            LogError(std::string("Texts and pictures lack their font: ") + file);
        return font;
    }
};

constexpr const char* Regular = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc";
constexpr const char* Bold = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";

/// The index of each language's face in both font files.
enum Variant { Japanese, Korean, SimplifiedChinese, TraditionalChinese, Variants };

struct FontState {
    Face regular[Variants] = {{Regular, 0}, {Regular, 1}, {Regular, 2}, {Regular, 3}};
    Face bold[Variants] = {{Bold, 0}, {Bold, 1}, {Bold, 2}, {Bold, 3}};
    Face emoji{"/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf", 0, 109}; // the only size that it has
    Variant variant = Korean;
    std::unordered_map<uint64_t, Glyph> glyphs;
    int revision = 0;
} fonts;

TTF_Font* TextFont(bool bold) { return (bold ? fonts.bold : fonts.regular)[fonts.variant].Open(); }

/// The part of a picture that isn't fully transparent.
SDL_Rect InkRect(const Surface& s) {
    int left = s->w, right = 0, top = s->h, bottom = 0;
    for (int y = 0; y < s->h; ++y) {
        const Uint32* row = RowOf(s, y);
        for (int x = 0; x < s->w; ++x) {
            if (row[x] >> 24 == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    return {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

Glyph DrawEmoji(char32_t code, int pixels) {
    const Surface drawn(TTF_RenderGlyph32_Blended(fonts.emoji.Open(), code, {255, 255, 255, 255}));
    if (!drawn) return {};
    const int height = std::max(int(float(pixels) * 1.15f), 1);
    const int width = std::max(drawn->w * height / drawn->h, 1);
    const TextureRegion region = TexturePages::Add(Bitmap(drawn).Scaled(width, height).ToSurface());
    return {region, {0, int(float(pixels) * 0.95f), width, height}, width, true};
}

Glyph DrawLetter(TTF_Font* font, char32_t code, int pixels, int outline) {
    TTF_SetFontSize(font, pixels);
    TTF_SetFontOutline(font, 0);
    int minX = 0, advance = 0;
    TTF_GlyphMetrics32(font, code, &minX, nullptr, nullptr, nullptr, &advance);
    const int ascent = TTF_FontAscent(font);
    if (outline) TTF_SetFontOutline(font, outline);
    const Surface drawn(TTF_RenderGlyph32_Blended(font, code, {255, 255, 255, 255}));
    const SDL_Rect ink = drawn ? InkRect(drawn) : SDL_Rect{};
    if (ink.w == 0) return {{}, {}, advance};

    const Surface cut = MakeSurface(ink.w, ink.h);
    for (int y = 0; y < ink.h; ++y) std::copy_n(RowOf(drawn, ink.y + y) + ink.x, ink.w, RowOf(cut, y));
    const SDL_Rect box{ink.x + std::min(minX, 0) - outline, ascent + outline - ink.y, ink.w, ink.h};
    return {TexturePages::Add(cut), box, advance};
}

} // namespace

void Fonts::SetLanguage(std::string_view language) {
    const Variant variant = language == "ja"      ? Japanese
                            : language == "zh-CN" ? SimplifiedChinese
                            : language == "zh-TW" ? TraditionalChinese
                                                  : Korean;
    if (variant == fonts.variant) return;
    fonts.variant = variant;
    TexturePages::Drop();
}

const Glyph& Fonts::Get(char32_t code, int pixels, bool bold, int outline) {
    if (fonts.revision != TexturePages::Revision()) {
        fonts.glyphs.clear();
        fonts.revision = TexturePages::Revision();
    }
    const uint64_t key = code | uint64_t(bold) << 21 | uint64_t(outline & 255) << 22 | uint64_t(pixels) << 32;
    const auto found = fonts.glyphs.find(key);
    if (found != fonts.glyphs.end()) return found->second;

    Glyph glyph;
    TTF_Font* font = TextFont(bold);
    const bool letter = font && TTF_GlyphIsProvided32(font, code);
    if (!letter && fonts.emoji.Open() && TTF_GlyphIsProvided32(fonts.emoji.Open(), code))
        glyph = DrawEmoji(code, pixels);
    else if (font)
        glyph = DrawLetter(font, code, pixels, outline);
    return fonts.glyphs.emplace(key, glyph).first->second;
}

Surface Fonts::RenderText(const char* text, int pixels) {
    TTF_Font* font = TextFont(true);
    if (!font) return nullptr;
    TTF_SetFontSize(font, pixels);
    TTF_SetFontOutline(font, 0);
    return Surface(TTF_RenderUTF8_Blended(font, text, {255, 255, 255, 255}));
}

Surface Fonts::RenderEmoji(const char* text) {
    TTF_Font* font = fonts.emoji.Open();
    return Surface(font ? TTF_RenderUTF8_Blended(font, text, {255, 255, 255, 255}) : nullptr);
}
