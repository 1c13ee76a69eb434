/*
 * Shows a text as letter quads that are laid out only when someone asks for them. A setter stores
 * a changed value and calls RequestRebuild, which marks the layout as out of date. Layout() does
 * the work on the next call of Size, Ink, Caret or Draw and keeps the result in mutable members. A
 * label with a key takes its text from the shared translator and remembers the key, so that it can
 * be translated again.
 */
#include "engine/ui/Label.h"

#include "engine/Fields.h"
#include "engine/Utf8.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/TexturePages.h"

#include <algorithm>

COMPONENT(Label);

static std::function<std::string(const std::string&)> translate;

// Labels that exist already keep their text until TranslateAll runs.
void Label::SetTranslator(std::function<std::string(const std::string&)> translator) {
    translate = std::move(translator);
}

void Label::TranslateAll() {
    for (Object* root : {&World::Scene(), &World::Persistent()})
        for (Label* label : root->GetInChildren<Label>()) label->Translate();
}

void Label::OnCreate() { Translate(); }

void Label::Translate() {
    if (key_.empty()) return;
    // SetText clears key_, so the key is copied first and put back afterwards. Otherwise
    // TranslateAll would skip the label from then on.
    std::string key = key_;
    SetText(translate ? translate(key) : key);
    key_ = std::move(key);
}

void Label::SetText(std::string_view text) {
    if (text_ == text) return;
    text_ = text;
    key_.clear();
    scrolledTo_.reset();
    RequestRebuild();
}

void Label::ScrollTo(size_t byte) {
    if (scrolledTo_ == byte) return;
    scrolledTo_ = byte;
    RequestRebuild();
}

void Label::SetVerbatim(bool verbatim) {
    if (verbatim_ == verbatim) return;
    verbatim_ = verbatim;
    RequestRebuild();
}

void Label::SetFontSize(float size) {
    if (fontSize_ == size) return;
    fontSize_ = size;
    RequestRebuild();
}

void Label::SetBold(bool bold) {
    if (bold_ == bold) return;
    bold_ = bold;
    RequestRebuild();
}

void Label::SetAlign(Align align) {
    if (align_ == align) return;
    align_ = align;
    RequestRebuild();
}

void Label::SetOutline(Color color) { SetOutline(color, outline_); }

void Label::SetOutline(Color color, float width) {
    if (outlineColor_ == color && outline_ == width) return;
    outlineColor_ = color;
    outline_ = width;
    RequestRebuild();
}

void Label::SetGradient(Color lower) {
    if (lower_ == lower) return;
    lower_ = lower;
    RequestRebuild();
}

void Label::RequestRebuild() {
    layoutRevision_ = -1;
    RequestRedraw();
}

/// Replaces each backslash followed by "n" with a line break.
static std::string WithLineBreaks(const std::string& text) {
    std::string shown;
    for (size_t i = 0; i < text.size(); ++i) {
        // On the last character, compare sees only that one, so a backslash at the very end stays.
        // After a match, i also skips the "n".
        const bool breaks = text.compare(i, 2, "\\n") == 0;
        shown += breaks ? '\n' : text[i];
        i += breaks;
    }
    return shown;
}

const TextLayout& Label::Layout() const {
    // Without the alpha, so that a label that fades isn't laid out again; Draw hands its alpha to
    // the canvas.
    const Color color = GetColor().WithAlpha(1);
    if (layoutRevision_ == TexturePages::Revision() && laidOut_ == color) return layout_;
    // Noted before the text is laid out: if that changes the revision, the next call lays it out
    // again.
    layoutRevision_ = TexturePages::Revision();
    laidOut_ = color;
    TextStyle style{.size = fontSize_,
                    .bold = bold_,
                    .color = color,
                    .lower = lower_.WithAlpha(1),
                    .gradient = lower_.a > 0,
                    .outline = outline_,
                    .outlineColor = outlineColor_,
                    .align = align_,
                    .width = fit_ || ellipsis_ ? 0 : GivenSize().x,
                    .lineSpacing = spacing_,
                    .verbatim = verbatim_};
    const bool plain = verbatim_ || text_.find('\\') == text_.npos || object().name == "LabelLineBreak";
    std::string text = plain ? text_ : WithLineBreaks(text_);
    if (ellipsis_ || verbatim_) std::ranges::replace(text, '\n', ' ');
    layout_.Set(text, style, Pivot());
    // The whole text is laid out first, because EllipsisPosition measures it in layout_ before Set
    // replaces it.
    if (ellipsis_ && GivenSize().x > 0 && layout_.Size().x > GivenSize().x)
        layout_.Set(text.substr(0, EllipsisPosition(text)) + "…", style, Pivot());
    const float room = GivenSize().x;
    if (fit_ && scrolledTo_ && room > 0) {
        layout_.ScrollTo(*scrolledTo_, -room * Pivot().x, room);
        return layout_;
    }
    // Letters are whole pixels high and wide, so the first try may still be too wide.
    for (int tries = 0; fit_ && room > 0 && layout_.Size().x > room && tries < 4; ++tries) {
        // A text 400 wide in a room of 300 shrinks by 0.75. One 303 wide would give 0.99, which
        // might change nothing, so 0.95 is the weakest step. After four tries the text stays as it
        // is.
        style.size *= std::min(room / layout_.Size().x, 0.95f);
        layout_.Set(text, style, Pivot());
    }
    return layout_;
}

/// Where a text that is too long has to end, so that the dots still fit.
size_t Label::EllipsisPosition(const std::string& text) const {
    // Keeps one font size free for the dots: with a width of 200 and a font size of 32, the cut
    // lies at most 168 from the start. It falls where a character begins, never between the bytes
    // of one.
    const float end = layout_.Caret(0).x + GivenSize().x - fontSize_;
    size_t cut = 0;
    for (size_t at = 0; at < text.size() && layout_.Caret(at).x <= end; ++at)
        if (BeginsCharacter(text[at])) cut = at;
    return cut;
}

Vec2 Label::Size() const { return Layout().Size(); }

Rect Label::Area() const {
    // The pivot is the origin: 200 by 40 with the pivot (0.5, 1) reaches from -100 to 100 across
    // and from -40 to 0 upwards.
    const Vec2 size{std::max(Size().x, GivenSize().x), Size().y}, corner = size * Pivot() * -1;
    return {corner.x, corner.y, corner.x + size.x, corner.y + size.y};
}

Rect Label::Ink() const {
    std::optional<Rect> ink;
    for (const Quad& quad : Layout().Quads()) {
        const Vec2 low = quad.corners[0].at, high = quad.corners[2].at;
        const Rect letter{low.x, low.y, high.x, high.y};
        // Starts from the first letter, as an empty rectangle would draw the origin in.
        ink = ink.value_or(letter).Including(letter);
    }
    return ink.value_or(Rect());
}

Vec2 Label::Caret(size_t byte) const { return Layout().Caret(byte); }

void Label::Draw(Canvas& canvas, float alpha) {
    canvas.Draw(Layout().Quads(), object().WorldTransform(), Color{1, 1, 1, alpha});
}

void Label::Fields(FieldList& field) {
    Widget::Fields(field);
    // These go to the members directly. For spacing, fit and ellipsis, which have no setter, it's
    // the only way in.
    field("text", text_);
    field("key", key_);
    field("font", fontSize_);
    field("bold", bold_);
    field("outline", outline_);
    field("outlineColor", outlineColor_);
    field("lower", lower_);
    field("align", align_, "left centre right");
    field("spacing", spacing_);
    field("verbatim", verbatim_);
    field("fit", fit_);
    field("ellipsis", ellipsis_);
}
