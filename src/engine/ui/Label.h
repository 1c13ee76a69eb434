#pragma once

#include "engine/draw/Text.h"
#include "engine/ui/Widget.h"

#include <functional>
#include <optional>
#include <string>

/// Text. "[RRGGBB]" colours what follows, "[-]" returns to the colour before. Backslash and "n" break the
/// line, except on an object named "LabelLineBreak". A width set on it breaks the lines too.
class Label : public Widget {
public:
    void SetText(std::string_view text);
    /// Exactly what was set.
    const std::string& Text() const { return text_; }
    /// The drawn text's, right after it is set.
    Vec2 Size() const override;
    Rect Area() const override;
    /// Around what its letters cover, in units of the object.
    Rect Ink() const;

    /// For what other players have written: it shows as it was typed, without colours and line breaks.
    void SetVerbatim(bool verbatim);
    bool Verbatim() const { return verbatim_; }

    void SetFont(float size);
    void SetBold(bool bold);
    void SetAlign(Align align);
    void SetOutline(Color color);
    void SetOutline(Color color, float width); // width 0: none
    /// From the upper edge of the letters, which has the label's colour, to the lower one.
    void SetGradient(Color lower);

    /// For what is typed: a line that is too long for its width keeps its size instead of shrinking, and
    /// shows the part around this byte. Until another text is set.
    void ScrollTo(size_t byte);
    /// The upper end of a caret before this byte of the text, in units of the object.
    Vec2 Caret(size_t byte) const;
    float Font() const { return font_; }

    /// Finds the text of a key: what scene files write as "@KEY". The game sets it once.
    static void SetTranslator(std::function<std::string(const std::string& key)> translator);
    /// Translates all labels that still show the text of a key, after the texts came or the language changed.
    static void TranslateAll();

    void OnCreate() override;
    void Draw(Canvas& canvas, float alpha) override;
    void Fields(FieldList& field) override;

protected:
    void Reshape() override;

private:
    const TextLayout& Layout() const;
    size_t CutAt(const std::string& text) const;
    void Translate();

    std::string text_;
    std::string key_; // from the scene file; empty once code has set another text
    float font_ = 32;
    bool bold_ = true;
    float outline_ = 0;
    Color outlineColor_ = Color::Hex(0x20180f);
    Color lower_{0, 0, 0, 0};
    Align align_ = Align::Centre;
    float spacing_ = 0;
    bool verbatim_ = false;
    bool cut_ = false; // stays one line: what is too long for its width ends in dots
    bool fit_ = false; // shrinks to its width instead of breaking into lines: one place for all languages
    std::optional<size_t> scrolledTo_;

    mutable TextLayout layout_;
    mutable int revision_ = -1; // of the pages, when it was laid out
    mutable Color laidOut_;     // the letters bear their colour
};
