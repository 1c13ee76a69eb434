#include "shell/widgets/TwoStateButton.h"

#include "engine/Fields.h"
#include "engine/ui/TouchArea.h"

COMPONENT(TwoStateButton);

void TwoStateButton::Fields(FieldList& field) {
    field("onSprite", onSprite_);
    field("offSprite", offSprite_);
    field("textColor", textColor_);
    field("textColorOff", textColorOff_);
    field("outlineOn", outlineOn_);
}

void TwoStateButton::ShowEnabled(bool isEnabled) {
    object().Get<Sprite>()->SetSprite(isEnabled ? onSprite_ : offSprite_);
    ShowLabelEnabled(isEnabled);
}

void TwoStateButton::ShowLabelEnabled(bool isEnabled) {
    SetColors(label(), isEnabled ? textColor_ : textColorOff_, isEnabled ? outlineOn_ : Color::Hex(0xffffff));
}

void TwoStateButton::SetEnabled(bool isEnabled) {
    ShowEnabled(isEnabled);
    SetTouchable(object(), isEnabled);
}
