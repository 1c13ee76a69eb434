#pragma once

#include "engine/BigInteger.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <string>

/// Of the style <PayButton> and its kin: a button with a price in one item. It is lit while the player can
/// buy, but takes taps either way.
class PayButton : public Component {
public:
    /// `text`: how the price is written. Without it that is "x" and the number.
    void Show(int item_id, const BigInteger& price, const std::string& text = {});
    /// For one that says what it brings.
    void Show(const std::string& gain, const std::string& price, bool payable, bool allowed = true);

    // The parts of Show, for a button that takes more than its price.
    void SetAmount(const std::string& text) { amount_->SetText(text); }
    /// `payable`: whether the player has that much. `allowed`: whether all else that it takes is there.
    void Light(bool payable, bool allowed = true);
    /// The price alone looks as if all were there.
    void LightPrice() { amount_->SetColor(letters_); }

    void Fields(FieldList& field) override;

protected:
    Ref<Label> caption_; // may be none

private:
    Ref<Sprite> currency_;
    Ref<Label> amount_;
    Ref<Sprite> ground_; // of the price; may be none
    std::string onSprite_ = "ok_btn2";
    std::string offSprite_ = "ok_btn3";
    std::string onGround_ = "panel_btn_strength_on";
    Color letters_ = Color::Hex(0x5d2b01);
    Color amountOff_ = Color::Hex(0xcd3333);
    Color captionOff_ = Color::Hex(0xcd3333);
};

/// Has the resource bar show the balance without diamonds that the server has taken, and the price beside it.
void PostDiaSpent(Component* sender, int count);
