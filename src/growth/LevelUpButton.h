#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <string>

/// The button of a row that sells levels: what they bring, and what they cost.
class LevelUpButton : public Component {
public:
    /// `payable`: whether the player has that much. `allowed`: whether all else that it takes is there.
    void Show(const std::string& gain, const std::string& price, bool payable, bool allowed = true);
    /// The price alone looks as if all were there.
    void LightPrice() { price_->SetColor(letters_); }

    void Fields(FieldList& field) override;

private:
    Ref<Label> gain_;
    Ref<Label> price_;
    Ref<Sprite> priceGround_;
    // How it looks while it works.
    std::string onSprite_ = "btn_up_on";
    std::string onGround_ = "panel_btn_strength_on";
    Color letters_ = Color::Hex(0x5d2b01);
};

/// Lets sparks rise where something in a row has grown. The effect is made at the first time and kept by the
/// row.
void PlayLevelUpEffect(Component& row, Ref<Object>& effect, const Object& grown, float scale = 1);
