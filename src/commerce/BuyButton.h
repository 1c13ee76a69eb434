#pragma once

#include "shell/widgets/PayButton.h"

/// The button of a product's row: a caption, and below it the price on a plate.
class BuyButton : public PayButton {
public:
    /// `item_id` is what pays; 0 for the money of the store.
    void ShowPrice(int item_id, const std::string& price);
    /// One word in place of caption and price.
    void SetFree(bool isFree);
};
