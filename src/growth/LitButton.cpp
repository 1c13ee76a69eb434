/*
 * Switches a sprite and its label between a lit and a grey look; Bind must run first, as it stores
 * the references and the look.
 */
#include "growth/LitButton.h"

#include "engine/ui/TouchArea.h"

void LitButton::Bind(Component& screen, const std::string& path, const Look& look, Call<Object*> click) {
    screen.Bind(sprite_, path);
    screen.Bind(label_, path + "/Label");
    // This copies pointers to the sprite names, not their text, so the names must outlive the
    // button.
    look_ = look;
    SetClick(object(), std::move(click));
}

void LitButton::Light(bool isOn) {
    sprite_->SetSprite(isOn ? look_.on : look_.off);
    LightLabel(isOn);
}

void LitButton::LightLabel(bool isOn) {
    SetColors(*label_, isOn ? look_.letters : lettersOff, isOn ? look_.outline : outlineOff);
}
