#pragma once

#include "engine/BigInteger.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <string>

/// A button with a price in one item: the style <PayButton> and its variants. It looks enabled while
/// the player can buy, but takes taps either way.
class PayButton : public Component {
public:
    /// `text`: how the price is written. Without it that is "x" and the number.
    void Show(int item_id, const BigInteger& price, const std::string& text = {});
    /// Shows what the player gets, and its price.
    void Show(const std::string& gain, const std::string& price, bool payable, bool allowed = true);

    // The parts of Show, for a button that depends on more than its price.
    void SetAmount(const std::string& text) { amount_->SetText(text); }
    /// `payable`: whether the player can pay the price. `allowed`: whether all other conditions are met.
    void ShowEnabled(bool payable, bool allowed = true);
    /// Shows the price alone as enabled, for a button that is off although the player can pay.
    void ShowPriceEnabled() { amount_->SetColor(textColor_); }

    void Fields(FieldList& field) override;

protected:
    WeakRef<Label> caption_; // may be none

private:
    WeakRef<Sprite> currency_;
    WeakRef<Label> amount_;
    WeakRef<Sprite> background_; // behind the price; may be none
    std::string onSprite_ = "ok_btn2";
    std::string offSprite_ = "ok_btn3";
    std::string onBackground_ = "panel_btn_strength_on";
    Color textColor_ = Color::Hex(0x5d2b01);
    Color amountOff_ = Color::Hex(0xcd3333);
    Color captionOff_ = Color::Hex(0xcd3333);
};

/// Makes the resource bar show that `count` diamonds were spent, and the new balance.
void PostDiaSpent(Component* sender, int count);
