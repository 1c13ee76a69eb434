#pragma once

#include "engine/draw/Text.h"
#include "engine/ui/Widget.h"

#include <functional>
#include <optional>
#include <string>

/// A text. "[RRGGBB]" colours what follows, "[-]" returns to the colour before. Lines break at a backslash
/// followed by "n", except on an object named "LabelLineBreak", and at the width that is set, if any.
class Label : public Widget {
public:
    void SetText(std::string_view text);
    /// The text exactly as it was set.
    const std::string& Text() const { return text_; }
    /// The size of the text as drawn, known as soon as the text is set.
    Vec2 Size() const override;
    Rect Area() const override;
    /// The rectangle around its letters, in units of the object.
    Rect Ink() const;

    /// Shows the text as it was typed, without colours and line breaks: for what other players have written.
    void SetVerbatim(bool verbatim);
    bool Verbatim() const { return verbatim_; }

    void SetFontSize(float size);
    void SetBold(bool bold);
    void SetAlign(Align align);
    void SetOutline(Color color);
    void SetOutline(Color color, float width); // width 0: none
    /// Colours the letters from the label's colour at their upper edge to this one at their lower edge.
    void SetGradient(Color lower);

    /// For a text that is being typed: if it's too long for its width, it shows the part around this byte
    /// instead of shrinking. Holds until another text is set.
    void ScrollTo(size_t byte);
    /// The upper end of a caret before this byte of the text, in units of the object.
    Vec2 Caret(size_t byte) const;
    float FontSize() const { return fontSize_; }

    /// Sets the function that finds the text of a key, which scene files write as "@KEY".
    static void SetTranslator(std::function<std::string(const std::string& key)> translator);
    /// Translates all labels that still show the text of a key, once the texts are loaded or the language has
    /// changed.
    static void TranslateAll();

    void OnCreate() override;
    void Draw(Canvas& canvas, float alpha) override;
    void Fields(FieldList& field) override;

protected:
    void RequestRebuild() override;

private:
    const TextLayout& Layout() const;
    size_t EllipsisPosition(const std::string& text) const;
    void Translate();

    std::string text_;
    std::string key_; // from the scene file; empty once code has set another text
    float fontSize_ = 32;
    bool bold_ = true;
    float outline_ = 0;
    Color outlineColor_ = Color::Hex(0x20180f);
    Color lower_{0, 0, 0, 0};
    Align align_ = Align::Centre;
    float spacing_ = 0;
    bool verbatim_ = false;
    bool ellipsis_ = false; // stays one line, which ends in dots if it's too long for its width
    bool fit_ = false;      // shrinks to its width instead of breaking into lines, so that all languages fit
    std::optional<size_t> scrolledTo_;

    mutable TextLayout layout_;
    mutable int layoutRevision_ = -1; // TexturePages::Revision when it was laid out
    mutable Color laidOut_;           // the label's colour at that time, which the letters have
};
