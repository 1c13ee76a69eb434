#pragma once

#include "shell/services/SoundManager.h"

/// Sells a random relic for diamonds, once the player has confirmed.
class RelicBuyButton : public Component {
public:
    /// Sets what a tap sells. `confirmed` runs when the player has said yes and still has the diamonds.
    void SetOffer(std::string name_tk, int price, Callback<> confirmed,
                  SoundManager::TapSound sound = SoundManager::Clicks);

    void OnShow() override { BuyButtonUI(); }

private:
    bool IsPayable() const;
    void BuyButtonUI();
    void ClickBuy();

    std::string productName_tk;
    int costDia = 0;
    SoundManager::TapSound tapSound = SoundManager::Clicks;
    Callback<> buy;
};
