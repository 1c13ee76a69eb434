#include "shell/widgets/TwoStateButton.h"

#include "engine/Fields.h"
#include "engine/ui/TouchArea.h"

COMPONENT(TwoStateButton);

void TwoStateButton::Fields(FieldList& field) {
    field("onSprite", onSprite_);
    field("offSprite", offSprite_);
    field("textColor", letters_);
    field("textColorOff", lettersOff_);
    field("outlineOn", outlineOn_);
}

void TwoStateButton::ShowEnabled(bool isOn) {
    object().Get<Sprite>()->SetSprite(isOn ? onSprite_ : offSprite_);
    ShowLabelEnabled(isOn);
}

void TwoStateButton::ShowLabelEnabled(bool isOn) {
    SetColors(label(), isOn ? letters_ : lettersOff_, isOn ? outlineOn_ : Color::Hex(0xffffff));
}

void TwoStateButton::SetEnabled(bool isUsable) {
    ShowEnabled(isUsable);
    SetTouchable(object(), isUsable);
}
