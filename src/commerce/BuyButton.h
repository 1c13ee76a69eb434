#pragma once

#include "shell/widgets/PayButton.h"

/// The button of a product's row: a caption, and below it the price on a plate.
class BuyButton : public PayButton {
public:
    /// `item_id`: the item to pay with; 0 for the store's money.
    void ShowPrice(int item_id, const std::string& price);
    /// Shows one word in place of caption and price, or brings these back.
    void SetFree(bool isFree);
};
