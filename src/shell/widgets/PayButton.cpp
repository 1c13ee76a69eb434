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
    const bool canPay = Data().GetMarkItemAmount(item_id) >= price;
    object().Get<Sprite>()->SetSprite(canPay ? onSprite_ : offSprite_);
    currency_->SetSprite(std::to_string(item_id));
    amount_->SetText(text.empty() ? "x" + price.Text() : text);
    amount_->SetColor(canPay ? letters_ : amountOff_);
    if (caption_) caption_->SetColor(canPay ? letters_ : captionOff_);
}
