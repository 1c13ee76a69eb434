/*
 * Gives a button the look of a price that can or cannot be paid; ShowPayment does this first and
 * then adds the item's icon and the amount.
 */
#include "modes/hideout/CostedButton.h"

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "modes/ModeLooks.h"

static Color PaymentColor(bool canPay) { return Color::Hex(canPay ? 0x5d2b01 : 0xd42c2c); }

void ShowAffordable(const Object& button, bool canPay) {
    button.Get<Sprite>()->SetSprite(ButtonSprite(canPay));
    button.Find("Label")->Get<Label>()->SetColor(PaymentColor(canPay));
}

void ShowPayment(const Object& button, Payment price, const std::string& text) {
    ShowAffordable(button, price.CanPay());
    button.Find("Icon")->Get<Sprite>()->SetSprite(std::to_string(price.item));
    Label& amount = *button.Find("LabelAmount")->Get<Label>();
    // A count of 5 reads "x5"; a given text replaces it entirely, including the "x".
    amount.SetText(text.empty() ? "x" + std::to_string(price.count) : text);
    amount.SetColor(PaymentColor(price.CanPay()));
}
