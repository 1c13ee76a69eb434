#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A button that is coloured while a tap would do something, and grey otherwise. The scene file has both
/// looks:
///
///     <Button name="ButtonJoin" class="TwoStateButton" textColor="#0028ae" outlineOn="#fbffec"
///             onSprite="character_btn1" offSprite="character_btn1_off"/>
class TwoStateButton : public Component {
public:
    static constexpr Color greyText = Color::Hex(0x343434);

    void ShowEnabled(bool isEnabled);
    void ShowLabelEnabled(bool isEnabled);
    /// Shows the button as enabled or not, and lets it take taps only if it is.
    void SetEnabled(bool isEnabled);

    Label& label() const { return *Find<Label>("Label"); }

    void Fields(FieldList& field) override;

private:
    std::string onSprite_ = "btn_up_on";
    std::string offSprite_ = "btn_up_off";
    Color textColor_ = Color::Hex(0x642200);
    Color textColorOff_ = greyText;
    Color outlineOn_ = Color::Hex(0xffffff);
};

inline void SetColors(Label& label, Color text, Color outline) {
    label.SetColor(text);
    label.SetOutline(outline);
}
