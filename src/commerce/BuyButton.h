#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The button of a product's row: a caption, and below it the price on a plate.
class BuyButton : public Component {
public:
    /// `item_id` is what pays; 0 for the money of the store.
    void ShowPrice(int item_id, const std::string& price);
    /// One word in place of caption and price.
    void SetFree(bool isFree);
    /// It takes taps either way.
    void Light(bool canBuy);

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    Ref<Label> caption_;
    Ref<Label> free_;
    Ref<Sprite> plate_;
    Ref<Sprite> currency_;
    Ref<Label> price_;
    Color captionOff_ = Color::Hex(0x383838);
    Color priceOff_ = Color::Hex(0xcd3333);
};
