/*
 * Switches a button between a lit and an unlit look, whose sprites and colours the scene file can
 * set.
 */
#include "shell/widgets/LitButton.h"

#include "engine/Fields.h"
#include "engine/ui/TouchArea.h"

COMPONENT(LitButton);

void LitButton::Fields(FieldList& field) {
    field("onSprite", onSprite_);
    field("offSprite", offSprite_);
    field("letters", letters_);
    field("lettersOff", lettersOff_);
    field("outlineOn", outlineOn_);
}

void LitButton::Light(bool isOn) {
    object().Get<Sprite>()->SetSprite(isOn ? onSprite_ : offSprite_);
    LightLabel(isOn);
}

void LitButton::LightLabel(bool isOn) {
    // Only the lit outline is a field; the unlit one is white for every button.
    SetColors(label(), isOn ? letters_ : lettersOff_, isOn ? outlineOn_ : Color::Hex(0xffffff));
}

// Look and touch change together here, whereas Light alone leaves the button as touchable as it
// was.
void LitButton::SetUsable(bool isUsable) {
    Light(isUsable);
    SetTouchable(object(), isUsable);
}
