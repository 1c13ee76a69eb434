/*
 * Draws a level-up button either lit or grey from two conditions, and replays the sparks of a row
 * that has grown. Show sets every text, color and sprite anew on each call, so nothing is left
 * over from the previous state.
 */
#include "growth/LevelUpButton.h"

#include "engine/Fields.h"
#include "engine/motion/Particles.h"
#include "shell/services/EffectManager.h"
#include "shell/services/PrefabManager.h"

COMPONENT(LevelUpButton);

static constexpr Color lettersOff = Color::Hex(0x343434);
static constexpr Color priceOff = Color::Hex(0xd83d45);

void LevelUpButton::Fields(FieldList& field) {
    field("gain", gain_);
    field("price", price_);
    field("priceGround", priceGround_);
    field("onSprite", onSprite_);
    field("onGround", onGround_);
    field("letters", letters_);
}

void LevelUpButton::Show(const std::string& gain, const std::string& price, bool payable, bool allowed) {
    const bool isOn = payable && allowed;
    const Color color = isOn ? letters_ : lettersOff;
    gain_->SetText(gain);
    gain_->SetColor(color);
    price_->SetText(price);
    // The price turns red only for lack of money. If it's payable but not allowed, it goes grey
    // like the gain.
    price_->SetColor(payable ? color : priceOff);
    priceGround_->SetSprite(isOn ? onGround_ : "panel_btn_strength_off");
    object().Get<Sprite>()->SetSprite(isOn ? onSprite_ : "btn_up_off");
}

void PlayLevelUpEffect(Component& row, Ref<Object>& effect, const Object& grown, float scale) {
    // Scale and position are set only when the effect is made; later calls replay it where it is.
    if (!effect) {
        effect = PrefabManager::Ins().PF_EnhanceEffect2->CopyTo(row.object());
        effect->SetScale(scale);
        effect->SetWorldPosition(grown.WorldPosition());
        EffectManager::Ins().EffectLayerSettingInPanel(*effect, 1);
    }
    effect->Get<Particles>()->Play();
}
