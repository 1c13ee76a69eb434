#include "shell/widgets/PayButton.h"

#include "core/state/DataManager.h"
#include "engine/Fields.h"

COMPONENT(PayButton);

void PayButton::Fields(FieldList& field) {
    field("currency", currency_);
    field("amount", amount_);
    field("caption", caption_);
    field("onSprite", onSprite_);
    field("offSprite", offSprite_);
    field("letters", letters_);
    field("amountOff", amountOff_);
    field("captionOff", captionOff_);
}

void PayButton::Show(int item_id, const BigInteger& price, const std::string& text) {
    currency_->SetSprite(std::to_string(item_id));
    SetAmount(text.empty() ? "x" + price.Text() : text);
    Light(Data().GetMarkItemAmount(item_id) >= price);
}

void PayButton::Light(bool isOn) {
    object().Get<Sprite>()->SetSprite(isOn ? onSprite_ : offSprite_);
    amount_->SetColor(isOn ? letters_ : amountOff_);
    if (caption_) caption_->SetColor(isOn ? letters_ : captionOff_);
}

void PostDiaSpent(Component* sender, int count) {
    Post(GET_DIA, sender);
    Post(CONSUM_DIA_EFFECT, sender, {count});
}
