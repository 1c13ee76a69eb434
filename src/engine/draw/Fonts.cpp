#include "engine/draw/Fonts.h"
#include "engine/Log.h"
#include "engine/draw/Bitmap.h"
#include <SDL_ttf.h>
#include <map>
#include <string>
#include <unordered_map>

namespace {

constexpr const char* TextFiles[] = {"/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
                                     "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"};
constexpr const char* EmojiFile = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";
constexpr int EmojiSize = 109; // the only one that font has
constexpr int Faces = 5;

/// Places of the languages' faces in the files.
enum Face { Japanese, Korean, SimplifiedChinese, TraditionalChinese, HongKong };

struct State {
    TTF_Font* texts[2][Faces] = {};
    TTF_Font* emoji = nullptr;
    bool missing = false; // said once
    Face face = Korean;
    std::unordered_map<uint64_t, Glyph> glyphs;
    int revision = 0;
} state;

TTF_Font* Open(TTF_Font*& font, const char* file, int size, int index) {
    if (font || state.missing) return font;
    if (!TTF_WasInit()) TTF_Init();
    font = TTF_OpenFontIndex(file, size, index);
    if (!font) {
        LogError(std::string("No font, so texts stay empty: ") + TTF_GetError());
        state.missing = true;
        return nullptr;
    }
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    return font;
}

TTF_Font* TextFont(bool bold) { return Open(state.texts[bold][state.face], TextFiles[bold], 32, state.face); }
TTF_Font* EmojiFont() { return Open(state.emoji, EmojiFile, EmojiSize, 0); }

std::string Utf8(char32_t c) {
    if (c < 0x80) return {char(c)};
    if (c < 0x800) return {char(0xc0 | c >> 6), char(0x80 | (c & 63))};
    if (c < 0x10000) return {char(0xe0 | c >> 12), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
    return {char(0xf0 | c >> 18), char(0x80 | (c >> 12 & 63)), char(0x80 | (c >> 6 & 63)),
            char(0x80 | (c & 63))};
}

/// The part of a picture that isn't clear.
SDL_Rect Inked(SDL_Surface* s) {
    int left = s->w, right = 0, top = s->h, bottom = 0;
    for (int y = 0; y < s->h; ++y) {
        const auto* row = reinterpret_cast<const Uint32*>(static_cast<const char*>(s->pixels) + y * s->pitch);
        for (int x = 0; x < s->w; ++x) {
            if (row[x] >> 24 == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    return {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

Glyph DrawEmoji(char32_t code, int pixels) {
    SDL_Surface* drawn = Fonts::Emoji(Utf8(code).c_str());
    if (!drawn) return {};
    const int height = std::max(int(float(pixels) * 1.15f), 1);
    const int width = std::max(drawn->w * height / drawn->h, 1);
    SDL_Surface* scaled = Bitmap(drawn).Scaled(width, height).ToSurface();
    SDL_FreeSurface(drawn);
    Glyph glyph{Pages::Add(scaled), {0, int(float(pixels) * 0.95f), width, height}, width, true};
    SDL_FreeSurface(scaled);
    return glyph;
}

Glyph DrawLetter(TTF_Font* font, char32_t code, int pixels, int outline) {
    TTF_SetFontSize(font, pixels);
    TTF_SetFontOutline(font, 0);
    int minX = 0, advance = 0;
    TTF_GlyphMetrics32(font, code, &minX, nullptr, nullptr, nullptr, &advance);
    const int ascent = TTF_FontAscent(font);
    if (outline) TTF_SetFontOutline(font, outline);
    SDL_Surface* drawn = TTF_RenderGlyph32_Blended(font, code, {255, 255, 255, 255});
    if (!drawn) return {{}, {}, advance};

    Glyph glyph{{}, {}, advance};
    const SDL_Rect ink = Inked(drawn);
    if (ink.w > 0) {
        SDL_Surface* cut = SDL_CreateRGBSurfaceWithFormat(0, ink.w, ink.h, 32, SDL_PIXELFORMAT_ARGB8888);
        SDL_SetSurfaceBlendMode(drawn, SDL_BLENDMODE_NONE);
        SDL_BlitSurface(drawn, &ink, cut, nullptr);
        glyph.patch = Pages::Add(cut);
        glyph.box = {ink.x + std::min(minX, 0) - outline, ascent + outline - ink.y, ink.w, ink.h};
        SDL_FreeSurface(cut);
    }
    SDL_FreeSurface(drawn);
    return glyph;
}

} // namespace

void Fonts::SetLanguage(std::string_view language) {
    state.face = language == "ja"      ? Japanese
                 : language == "zh-CN" ? SimplifiedChinese
                 : language == "zh-TW" ? TraditionalChinese
                                       : Korean;
}

const Glyph& Fonts::Get(char32_t code, int pixels, bool bold, int outline) {
    if (state.revision != Pages::Revision()) {
        state.glyphs.clear();
        state.revision = Pages::Revision();
    }
    const uint64_t key = code | uint64_t(state.face) << 21 | uint64_t(bold) << 24 |
                         uint64_t(outline & 255) << 25 | uint64_t(pixels) << 33;
    const auto found = state.glyphs.find(key);
    if (found != state.glyphs.end()) return found->second;

    Glyph glyph;
    TTF_Font* font = TextFont(bold);
    const bool letter = font && TTF_GlyphIsProvided32(font, code);
    if (!letter && EmojiFont() && TTF_GlyphIsProvided32(EmojiFont(), code))
        glyph = DrawEmoji(code, pixels);
    else if (font)
        glyph = DrawLetter(font, code, pixels, outline);
    return state.glyphs.emplace(key, glyph).first->second;
}

SDL_Surface* Fonts::Write(const char* text, int pixels) {
    TTF_Font* font = TextFont(true);
    if (!font) return nullptr;
    TTF_SetFontSize(font, pixels);
    TTF_SetFontOutline(font, 0);
    return TTF_RenderUTF8_Blended(font, text, {255, 255, 255, 255});
}

SDL_Surface* Fonts::Emoji(const char* text) {
    TTF_Font* font = EmojiFont();
    return font ? TTF_RenderUTF8_Blended(font, text, {255, 255, 255, 255}) : nullptr;
}
