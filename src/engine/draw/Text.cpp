#include "engine/draw/Text.h"

#include "engine/Utf8.h"
#include "engine/draw/Fonts.h"

#include <charconv>
#include <cmath>
#include <unicode/brkiter.h>
#include <unicode/uchar.h>
#include <utility>

namespace {

// A line is a bit higher than its letters. Capitals, digits and ideographs then stand in its middle.
constexpr float LineHeight = 1.25f;
constexpr float BaseLine = 0.995f; // below the upper edge

/// Whether a character only changes the look of the one before it, and isn't shown itself.
bool IsModifier(char32_t c) { return c == 0x200d || (c >= 0xfe00 && c <= 0xfe0f); }

/// Whether a break that the dictionary allows tears a word. It splits words that it lacks into single
/// ideographs, and takes their endings in hiragana for words.
bool TearsWord(const icu::UnicodeString& text, int at, icu::BreakIterator& breaks) {
    const auto isIdeograph = [&](int i) { return u_hasBinaryProperty(text.char32At(i), UCHAR_IDEOGRAPHIC); };
    const auto isSingle = [&](int i) {
        return isIdeograph(i) && (!isIdeograph(i + 1) || breaks.isBoundary(i + 1));
    };
    const UChar32 before = text.char32At(at - 1), letter = text.char32At(at);
    const bool isHiragana = ublock_getCode(letter) == UBLOCK_HIRAGANA;
    const bool isEnding = u_isalpha(before) && (isHiragana || u_isdigit(letter));         // 倒|し, 第|1
    const bool isSuffix = isIdeograph(at - 1) && isSingle(at);                            // 防御|型
    const bool hasPrefix = isSingle(at - 1) && !isIdeograph(at - 2) && u_isalpha(letter); // 再|挑戦
    return isEnding || isSuffix || hasPrefix;
}

SDL_Color Between(SDL_Color a, SDL_Color b, float part) {
    const auto mix = [&](int x, int y) { return Uint8(std::lround(float(x) + float(y - x) * part)); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

} // namespace

int TextLayout::Pixels(const TextStyle& style) {
    return std::max(int(std::lround(style.size * TexturePages::PixelsPerUnit())), 1);
}

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 pivot) {
    Read(text, style);
    Break(style);
    PlaceLines(style, pivot);
}

void TextLayout::Read(std::string_view text, const TextStyle& style) {
    letters_.clear();
    colors_.clear();
    const int pixels = Pixels(style);
    const SDL_Color plain = ToBytes(style.color);
    for (size_t at = 0; at < text.size();) {
        if (!style.verbatim && text.substr(at, 3) == "[-]") {
            if (!colors_.empty()) colors_.pop_back();
            at += 3;
            continue;
        }
        if (!style.verbatim && text[at] == '[' && at + 7 < text.size() && text[at + 7] == ']') {
            uint32_t rgb = 0;
            const char* end = text.data() + at + 7;
            if (std::from_chars(text.data() + at + 1, end, rgb, 16).ptr == end) {
                colors_.push_back(ToBytes(Color::Hex(rgb, style.color.a)));
                at += 8;
                continue;
            }
        }
        const auto byte = uint32_t(at);
        const char32_t code = NextCharacter(text, at);
        if (IsModifier(code)) continue;
        const int advance = code < ' ' ? 0 : Fonts::Get(code, pixels, style.bold).advance;
        letters_.push_back(
            {code, byte, colors_.empty() ? plain : colors_.back(), !colors_.empty(), 0, advance});
    }
}

void TextLayout::FindLineBreaks() {
    // These rules are for Japanese phrases, but they keep the words of Chinese and Korean whole, too.
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<icu::BreakIterator> breaks(
        icu::BreakIterator::createLineInstance("ja@lw=phrase", error));
    if (!breaks) throw std::runtime_error(std::string("no line breaks: ") + u_errorName(error));
    icu::UnicodeString text;
    for (const Letter& letter : letters_) text.append(UChar32(letter.code));
    breaks->setText(text);
    int at = 0;
    for (Letter& letter : letters_) {
        letter.mayBeginLine = breaks->isBoundary(at) && !TearsWord(text, at, *breaks);
        at += U16_LENGTH(letter.code);
    }
}

void TextLayout::Break(const TextStyle& style) {
    lines_.clear();
    const float limit = style.width > 0 ? style.width * TexturePages::PixelsPerUnit() : INFINITY;
    size_t begin = 0;
    int x = 0;
    bool areBreaksKnown = false; // most texts need none
    const auto end = [&](size_t last, size_t next) {
        size_t shown = last; // blanks at the end take no room
        while (shown > begin && letters_[shown - 1].code == ' ') --shown;
        lines_.push_back(
            {begin, last, shown > begin ? letters_[shown - 1].x + letters_[shown - 1].width : 0, 0, 0});
        begin = next;
        x = 0;
    };
    const auto breakAt = [&](size_t at, size_t read) {
        end(at, at);
        for (size_t i = at; i < read; ++i) {
            letters_[i].x = x;
            x += letters_[i].width;
        }
    };
    const auto endParagraph = [&](size_t last, size_t next) {
        const bool isBroken = !lines_.empty() && lines_.back().end == begin;
        // Not while the text is being typed: words would hop about under the caret.
        if (isBroken && !style.verbatim) {
            const size_t at = BalancedLastLine(x, limit);
            begin = lines_.back().begin;
            lines_.pop_back();
            breakAt(at, last);
        }
        end(last, next);
    };
    for (size_t i = 0; i < letters_.size(); ++i) {
        Letter& letter = letters_[i];
        if (letter.code == '\n') {
            letter.x = x;
            endParagraph(i, i + 1);
            continue;
        }
        if (float(x + letter.width) > limit && letter.code != ' ' && i > begin) {
            if (!std::exchange(areBreaksKnown, true)) FindLineBreaks();
            size_t at = i;
            while (at > begin && !letters_[at].mayBeginLine) --at;
            breakAt(at > begin ? at : i, i); // a word wider than the line breaks anywhere
        }
        letter.x = x;
        x += letter.width;
    }
    endParagraph(letters_.size(), letters_.size());
}

size_t TextLayout::BalancedLastLine(int width, float limit) const {
    const Line& before = lines_.back();
    const int end = letters_[before.end - 1].x + letters_[before.end - 1].width + width;
    size_t begin = before.end;
    for (size_t i = begin - 1; i > before.begin && float(width) < limit / 4; --i) {
        if (end - letters_[i].x > letters_[i].x) break;
        if (!letters_[i].mayBeginLine) continue;
        begin = i;
        width = end - letters_[i].x;
    }
    return begin;
}

void TextLayout::PlaceLines(const TextStyle& style, Vec2 pivot) {
    quads_.clear();
    unitsPerPixel_ = 1 / TexturePages::PixelsPerUnit();
    const int pixels = Pixels(style);
    const int step = int(std::lround((style.size * LineHeight + style.lineSpacing) / unitsPerPixel_));
    const int high =
        int(std::lround(style.size * LineHeight / unitsPerPixel_)) + step * (int(lines_.size()) - 1);
    int wide = 0;
    for (const Line& line : lines_) wide = std::max(wide, line.width);
    const int room = style.width > 0 ? int(std::lround(style.width / unitsPerPixel_)) : wide;
    size_ = {float(wide) * unitsPerPixel_, float(high) * unitsPerPixel_};

    const int left = -int(std::lround(float(room) * pivot.x));
    const int top = int(std::lround(float(high) * (1 - pivot.y)));
    for (size_t i = 0; i < lines_.size(); ++i) {
        const int rest = room - lines_[i].width;
        lines_[i].x = left + (style.align == Align::Left ? 0 : style.align == Align::Right ? rest : rest / 2);
        lines_[i].y = top - int(i) * step;
    }

    const int outline =
        style.outline > 0 ? std::max(int(std::lround(style.outline / 2 / unitsPerPixel_)), 1) : 0;
    if (outline) AddQuads(style, pixels, outline);
    AddQuads(style, pixels, 0);
}

void TextLayout::AddQuads(const TextStyle& style, int pixels, int outline) {
    const int base = int(std::lround(float(pixels) * BaseLine));
    const SDL_Color upper = ToBytes(style.color), lower = ToBytes(style.lower);
    const SDL_Color around = ToBytes(style.outlineColor.WithAlpha(style.outlineColor.a * style.color.a));
    for (const Line& line : lines_)
        for (size_t i = line.begin; i < line.end; ++i) {
            const Letter& letter = letters_[i];
            if (letter.code <= ' ') continue;
            const Glyph& glyph = Fonts::Get(letter.code, pixels, style.bold, outline);
            if (glyph.region.page < 0 || (outline && glyph.colored)) continue;

            const int left = line.x + letter.x + glyph.box.x, top = line.y - base + glyph.box.y;
            const Rect area{float(left) * unitsPerPixel_, float(top - glyph.box.h) * unitsPerPixel_,
                            float(left + glyph.box.w) * unitsPerPixel_, float(top) * unitsPerPixel_};
            SDL_Color high = outline ? around : letter.color, low = high;
            if (glyph.colored) {
                high = low = {255, 255, 255, upper.a};
            } else if (style.gradient && !outline && !letter.tinted) {
                // The gradient runs over the height of the capitals, the same for all letters of a line.
                const auto at = [&](int y) {
                    const float part = float(line.y - y) / float(pixels);
                    return Between(upper, lower, std::clamp((part - 0.25f) / 0.75f, 0.f, 1.f));
                };
                high = at(top);
                low = at(top - glyph.box.h);
            }
            AddQuad(quads_, glyph.region, area, high, low);
        }
}

void TextLayout::ScrollTo(size_t byte, float left, float room) {
    const float begin = Caret(0).x, wide = Caret(SIZE_MAX).x - begin;
    if (wide <= room) return;
    const float hidden = std::clamp(Caret(byte).x - begin - room / 2, 0.f, wide - room);
    const int shift = int(std::lround((left - hidden - begin) / unitsPerPixel_));
    for (Line& line : lines_) line.x += shift;
    for (Quad& quad : quads_)
        for (Vertex& corner : quad.corners) corner.at.x += float(shift) * unitsPerPixel_;
    CutQuads(quads_, {left, -INFINITY, left + room, INFINITY});
    size_.x = room;
}

Vec2 TextLayout::Caret(size_t byte) const {
    if (lines_.empty()) return {};
    const Line* line = &lines_.front();
    int x = 0;
    for (const Line& l : lines_) {
        if (l.begin < letters_.size() && letters_[l.begin].byte > byte) break;
        line = &l;
    }
    for (size_t i = line->begin; i < line->end && letters_[i].byte < byte; ++i)
        x = letters_[i].x + letters_[i].width;
    return {float(line->x + x) * unitsPerPixel_, float(line->y) * unitsPerPixel_};
}
