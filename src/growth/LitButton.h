#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A button that is lit while a tap would do something, and grey otherwise: a member of the screen that has
/// it.
class LitButton {
public:
    struct Look {
        const char* on; // sprites
        const char* off;
        Color letters; // while it's lit
        Color outline = Color::Hex(0xffffff);
    };
    static constexpr Color lettersOff = Color::Hex(0x343434), outlineOff = Color::Hex(0xffffff);

    /// The sprite at this path below the screen, and its child "Label".
    void Bind(Component& screen, const std::string& path, const Look& look, Call<Object*> click);
    void Light(bool isOn);
    /// The letters alone.
    void LightLabel(bool isOn);

    Object& object() const { return sprite_->object(); }
    Label& label() const { return *label_; }

private:
    Ref<Sprite> sprite_;
    Ref<Label> label_;
    Look look_;
};

inline void SetColors(Label& label, Color letters, Color outline) {
    label.SetColor(letters);
    label.SetOutline(outline);
}
