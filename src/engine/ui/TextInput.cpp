/*
 * Keeps the typed text in value_ and mirrors it into a label, with the input method's unfinished
 * text inserted at the caret, or the hint while there is nothing to show. Typing, pasting and
 * erasing lead to Change, which marks the text as edited, shows it and calls the change handler;
 * SetValue and the caret keys only show it. One input at a time has the focus, kept in a static
 * weak reference, and losing it submits edited text. The caret is a child object of the label that
 * Focus makes and Blur destroys.
 */
#include "engine/ui/TextInput.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/Utf8.h"
#include "engine/ui/Sprite.h"

COMPONENT(TextInput);

static WeakRef<TextInput> focused;
WeakRef<TextInput> TextInput::Focused() { return focused; }

// ---- UTF-8

static size_t Before(const std::string& text, size_t at) {
    // Steps back over continuation bytes to the first byte of the character: in "aé" from 3 it
    // passes 2 and stops at 1. At 0 it stays there.
    while (at > 0 && !BeginsCharacter(text[--at])) {
    }
    return at;
}

static size_t After(const std::string& text, size_t at) {
    // The first step leaves the character that begins at `at`; without it the loop would stop at
    // once.
    if (at < text.size()) ++at;
    while (at < text.size() && !BeginsCharacter(text[at])) ++at;
    return at;
}

// ---- what is shown

static constexpr float hintAlpha = 0.6f; // so that it isn't taken for typed text

void TextInput::OnCreate() {
    if (!label_)
        if (const auto labels = object().GetInChildren<Label>(); !labels.empty()) label_ = labels.front();
    if (!label_) return LogError("TextInput: no Label below " + object().Path());
    label_->SetVerbatim(true);
    label_->SetAlpha(hintAlpha);
}

/// Makes the label's text the hint if this input didn't write it there.
void TextInput::ReadHint() {
    if (!label_ || label_->Text() == shown_) return;
    hint_ = label_->Text();
    // The caret goes back together with the text, because Show inserts at caret_ and
    // std::string::insert throws beyond the end.
    value_.clear();
    caret_ = 0;
}

void TextInput::Show() {
    if (!label_) return;
    shown_ = value_;
    shown_.insert(caret_, composed_);
    const bool hint = shown_.empty() && focused.Get() != this;
    label_->SetText(hint ? hint_ : shown_);
    label_->SetAlpha(hint && hintIsDim_ ? hintAlpha : 1);
    if (!hint) label_->ScrollTo(focused.Get() == this ? caret_ + composed_.size() : 0);
    // shown_ has to equal the label's text again, or ReadHint would take the hint for a text that
    // code wrote.
    if (hint) shown_ = hint_;
    // Starts the blinking anew, so the caret is lit for half a second after each edit or move.
    blink_ = Clock::RealTime();
}

void TextInput::SetValue(std::string_view value) {
    // Comes before the comparison, since it may clear value_.
    ReadHint();
    if (value_ == value) return Show();
    // The caret stays before the same text: a handler may take back a letter typed in the middle.
    const std::string after = value_.substr(caret_);
    value_ = value;
    // With "abc" and the caret at 2, `after` is "c"; if the handler sets "ac", the caret lands at
    // 2 - 1 = 1. If the new text ends differently, it goes to the end.
    const bool stays = focused.Get() == this && value_.ends_with(after);
    caret_ = value_.size() - (stays ? after.size() : 0);
    Show();
}

Rect TextInput::CaretArea() const {
    if (!label_) return {};
    const Vec2 top = label_->Caret(caret_ + composed_.size());
    return label_->object().WorldTransform() *
           Rect{top.x, top.y - label_->FontSize() * 1.2f, top.x + 3, top.y};
}

// ---- focus

void TextInput::Focus() {
    if (focused.Get() == this) return;
    // Blur does nothing for an input without the focus, so the old one must be blurred before
    // `focused` changes.
    if (focused) focused->Blur();
    ReadHint();
    focused = this;
    edited_ = false;
    caret_ = value_.size();
    Show();
    if (!label_) return;
    caretObject_ = label_->object().NewChild("Caret");
    Sprite& line = caretObject_->Add<Sprite>();
    line.SetSprite("white");
    line.SetPivot({0, 1});
    line.SetSize({3, label_->FontSize() * 1.2f});
    line.SetColor(label_->GetColor());
}

void TextInput::Blur() {
    if (focused.Get() != this) return;
    // Type clears composed_ first, so it gets a text moved out of there, not a view of composed_
    // itself.
    if (!composed_.empty()) Type(std::exchange(composed_, {})); // the unfinished syllable
    // Cleared before Show, which gives a focused input no hint, and before the submit handler
    // runs.
    focused = nullptr;
    if (caretObject_) caretObject_->Destroy();
    Show();
    Submit();
}

void TextInput::Submit() {
    if (!std::exchange(edited_, false)) return;
    onSubmit_();
}

void TextInput::Click() {
    Focus();
    TouchArea::Click();
}

void TextInput::OnHide() {
    TouchArea::OnHide();
    edited_ = false; // text that is hidden isn't submitted
    // Emptied before Blur, which would otherwise type it, set edited_ again and submit the hidden
    // text.
    composed_.clear();
    Blur();
}

void TextInput::OnFrame() {
    if (focused.Get() != this || !caretObject_ || !label_) return;
    caretObject_->SetPosition(label_->Caret(caret_ + composed_.size()));
    const bool on = std::fmod(Clock::RealTime() - blink_, 1.0) < 0.5;
    caretObject_->Get<Sprite>()->SetAlpha(on ? 1 : 0);
}

// ---- typing

void TextInput::Change() {
    edited_ = true;
    Show();
    onChange_();
}

void TextInput::Type(std::string_view text) {
    composed_.clear();
    const std::string fitting(limit_ > 0 ? CutToUtf16(text, limit_ - Utf16Length(value_)) : text);
    // Even if nothing fits, the label must lose the composed text that was just cleared.
    if (fitting.empty()) return Show();
    value_.insert(caret_, fitting);
    caret_ += fitting.size();
    Change();
}

void TextInput::Paste(std::string_view text) {
    constexpr char32_t broken = 0xfffd, erase = 0x7f;
    std::string typable;
    for (size_t at = 0; at < text.size();) {
        const size_t begin = at;
        const char32_t code = NextCharacter(text, at);
        if (code >= ' ' && code != erase && code != broken) typable += text.substr(begin, at - begin);
    }
    Type(typable);
}

void TextInput::Compose(std::string_view text) {
    composed_ = text;
    Show();
}

void TextInput::Erase(size_t begin, size_t end) {
    if (begin == end) return;
    value_.erase(begin, end - begin);
    // Moves the caret back for Backspace; for Delete it already stands at `begin`.
    caret_ = begin;
    Change();
}

void TextInput::Edit(Key key) {
    if (!composed_.empty()) return; // the key is for the input method
    switch (key) {
    case Key::Return:
        // Return submits a text even if it's unchanged, but an empty one only if it was edited.
        edited_ |= !value_.empty();
        return Blur();
    case Key::Backspace:
        return Erase(Before(value_, caret_), caret_);
    case Key::Delete:
        return Erase(caret_, After(value_, caret_));
    case Key::Left:
        caret_ = Before(value_, caret_);
        break;
    case Key::Right:
        caret_ = After(value_, caret_);
        break;
    case Key::Home:
        caret_ = 0;
        break;
    case Key::End:
        caret_ = value_.size();
        break;
    }
    Show();
}

void TextInput::Fields(FieldList& field) {
    TouchArea::Fields(field);
    field("label", label_);
    field("limit", limit_);
}
