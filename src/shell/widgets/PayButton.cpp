/*
 * Draws a price button from two separate conditions: whether the player can pay, and whether
 * everything else allows it. Both forms of Show write their texts and end in ShowEnabled, which
 * chooses sprites and colours.
 */
#include "shell/widgets/PayButton.h"

#include "core/state/ItemRules.h"
#include "engine/Fields.h"

COMPONENT(PayButton);

void PayButton::Fields(FieldList& field) {
    field("currency", currency_);
    field("amount", amount_);
    field("caption", caption_);
    field("background", background_);
    field("onSprite", onSprite_);
    field("offSprite", offSprite_);
    field("onBackground", onBackground_);
    field("textColor", textColor_);
    field("amountOff", amountOff_);
    field("captionOff", captionOff_);
}

void PayButton::Show(int item_id, const BigInteger& price, const std::string& text) {
    currency_->SetSprite(std::to_string(item_id));
    // A price of 300 without a text of its own reads "x300".
    SetAmount(text.empty() ? "x" + price.Text() : text);
    ShowEnabled(CanPay(item_id, price));
}

void PayButton::Show(const std::string& gain, const std::string& price, bool payable, bool allowed) {
    caption_->SetText(gain);
    SetAmount(price);
    ShowEnabled(payable, allowed);
}

void PayButton::ShowEnabled(bool payable, bool allowed) {
    const bool isOn = payable && allowed;
    const Color color = isOn ? textColor_ : captionOff_;
    object().Get<Sprite>()->SetSprite(isOn ? onSprite_ : offSprite_);
    if (background_) background_->SetSprite(isOn ? onBackground_ : "panel_btn_strength_off");
    if (caption_) caption_->SetColor(color);
    // The price turns to amountOff_ only if it can't be paid. If it can, but the purchase isn't
    // allowed, it takes captionOff_ like the caption, so that the two reasons can be coloured
    // differently.
    amount_->SetColor(payable ? color : amountOff_);
}

void PostDiaSpent(Component* sender, int count) {
    Post(GET_DIA, sender);
    Post(CONSUM_DIA_EFFECT, sender, {count});
}
