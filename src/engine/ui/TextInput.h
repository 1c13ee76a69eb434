#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/TouchArea.h"

/// Takes typed text and shows it in a label. Before anything is typed the label keeps what code or the scene
/// file wrote in it, as a hint; afterwards it holds exactly the typed text.
class TextInput : public TouchArea {
public:
    const std::string& Value() const { return value_; }
    /// Whether nothing has been typed, nor begun with an input method.
    bool IsEmpty() const { return value_.empty() && composed_.empty(); }
    /// Sets the text without calling the handler of changes, so that this handler may correct the text.
    void SetValue(std::string_view value);
    /// Sets the handler that is called after each change by the player.
    void OnChange(Callback<> callback) { onChange_ = std::move(callback); }
    /// Sets the handler that is called on losing the focus, if anything was typed since the last time. Return
    /// submits the same text once more, since what is done with it may have failed.
    void OnSubmit(Callback<> callback) { onSubmit_ = std::move(callback); }

    /// Sets whether the hint is dim, so that it isn't taken for typed text. Turned off for a hint that shows
    /// the value in force. Takes effect at the next SetValue or change of focus.
    void DimHint(bool isDim) { hintIsDim_ = isDim; }

    /// The most that can be typed, in UTF-16 units as the server counts; 0: no limit.
    void SetLimit(int units) { limit_ = units; }

    void Focus();
    void Blur();
    /// The input that is being typed into, or none.
    static WeakRef<TextInput> Focused();

    // Called by the input.
    void Type(std::string_view text);
    /// Types a text from anywhere, such as the clipboard, without the characters that can't be typed.
    void Paste(std::string_view text);
    /// Shows what the input method is putting together, until it's typed.
    void Compose(std::string_view text);
    enum class Key { Return, Backspace, Delete, Left, Right, Home, End };
    void Edit(Key key);
    /// Where the caret is, in canvas units, for the input method's list of candidates.
    Rect CaretArea() const;

    void Click() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnHide() override;
    void Fields(FieldList& field) override;

private:
    void ReadHint();
    void Show();
    void Change();
    void Submit();
    void Erase(size_t begin, size_t end);

    WeakRef<Label> label_;
    int limit_ = 0;

    std::string value_;
    std::string hint_;
    bool hintIsDim_ = true;
    std::string shown_; // what this wrote to the label; another text there comes from code and is a hint
    std::string composed_;
    size_t caret_ = 0;    // byte
    bool edited_ = false; // there is something to submit
    WeakRef<Object> caretObject_;
    double blink_ = 0; // when the caret began to blink
    Callback<> onChange_;
    Callback<> onSubmit_;
};
