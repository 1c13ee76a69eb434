#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A button that is lit while a tap would do something, and grey otherwise. The scene file has both looks:
///
///     <Button name="ButtonJoin" class="TwoStateButton" onSprite="character_btn1"
///     offSprite="character_btn1_off"
///             letters="#0028ae" outlineOn="#fbffec"/>
class TwoStateButton : public Component {
public:
    static constexpr Color greyLetters = Color::Hex(0x343434);

    void ShowEnabled(bool isOn);
    /// Lights the letters alone.
    void ShowLabelEnabled(bool isOn);
    /// Makes the button lit and touchable, or grey and untouchable.
    void SetEnabled(bool isUsable);

    Label& label() const { return *Find<Label>("Label"); }

    void Fields(FieldList& field) override;

private:
    std::string onSprite_ = "btn_up_on";
    std::string offSprite_ = "btn_up_off";
    Color letters_ = Color::Hex(0x642200);
    Color lettersOff_ = greyLetters;
    Color outlineOn_ = Color::Hex(0xffffff);
};

inline void SetColors(Label& label, Color letters, Color outline) {
    label.SetColor(letters);
    label.SetOutline(outline);
}
