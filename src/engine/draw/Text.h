#pragma once

#include "engine/draw/Quad.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

enum class Align { Left, Centre, Right };

struct TextStyle {
    float size = 32;
    bool bold = true;
    Color color; // of the upper edge
    Color lower; // of the lower edge, when `gradient` is set
    bool gradient = false;
    float outline = 0; // width of a line along the letters' edges, of which the outer half shows
    Color outlineColor = Color::Hex(0x20180f);
    Align align = Align::Centre;
    float width = 0;       // lines break at this width; 0: only where the text says so
    float lineSpacing = 0; // added between two lines
    bool verbatim = false; // all brackets are text

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// Text laid out once and drawn often. "[RRGGBB]" changes the colour of what follows and "[-]" takes the last
/// change back; all other brackets are text.
class TextLayout {
public:
    /// Lays out a text. `pivot` is the point that the quads are laid around: (0, 0) the lower left, (1, 1)
    /// the upper right corner of the text, or of its fixed width.
    void Set(std::string_view text, const TextStyle& style, Vec2 pivot = {0.5f, 0.5f});

    /// Shows only the part of a line around this byte, as much as fits into `room`, which begins at `left`.
    void ScrollTo(size_t byte, float left, float room);

    /// The size that the text takes up, known at once.
    Vec2 Size() const { return size_; }
    int Lines() const { return int(lines_.size()); }
    /// The letters, relative to the pivot. Valid until `TexturePages::Revision` changes.
    std::span<const Quad> Quads() const { return quads_; }
    /// The upper end of a caret before this byte of the text, relative to the pivot.
    Vec2 Caret(size_t byte) const;

private:
    // All in pixels, so that letters stand on whole ones.
    struct Letter {
        char32_t code;
        uint32_t byte; // where it begins in the text
        SDL_Color color;
        bool tinted; // by a bracket, which wins over the gradient
        int x, width;
        bool mayBeginLine = false; // see FindLineBreaks
    };
    struct Line {
        size_t begin, end; // letters
        int width, x, y;   // x, y: upper left corner, relative to the pivot
    };

    static int Pixels(const TextStyle& style);
    void Read(std::string_view text, const TextStyle& style);
    /// Finds out which letters a line may begin with: those that begin a word. Japanese and Chinese have no
    /// blanks, so a dictionary knows their words.
    void FindLineBreaks();
    void Break(const TextStyle& style);
    /// Where the last line should begin. One that is shorter than a quarter of the limit takes words from the
    /// line before, but never gets longer than that line.
    size_t BalancedLastLine(int width, float limit) const;
    void PlaceLines(const TextStyle& style, Vec2 pivot);
    void AddQuads(const TextStyle& style, int pixels, int outline);

    std::vector<Letter> letters_;
    std::vector<Line> lines_;
    std::vector<Quad> quads_;
    std::vector<SDL_Color> colors_;
    Vec2 size_;
    float unitsPerPixel_ = 1;
};
