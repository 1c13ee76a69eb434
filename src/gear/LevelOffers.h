#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "growth/Prices.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/PayButton.h"

// What costumes, equipment and relics have in common.

/// The two ways to pay for levels, as the server's calls number them.
enum LevelUpType { WithElixir, WithHighElixir };

/// How many levels a button sells, and their price.
struct LevelOffer {
    int levels = 1;
    BigInteger price;
};

/// As many levels as the balance pays for at these prices, but at least one and at most `maxLevels`.
LevelOffer PricedOffer(LevelPrices& prices, const BigInteger& balance, int maxLevels);
/// As many levels as the balance pays for at one high elixir each, but at least one and at most `maxLevels`.
LevelOffer HighElixirOffer(const BigInteger& balance, int maxLevels);

/// One of the ways to pay for levels, as a screen shows it.
struct LevelUpWay {
    LevelUpType type = WithElixir; // unused for costumes, whose calls name the item
    int item = 0;                  // the item that pays
    LevelOffer offer;
    WeakRef<PayButton> button;
    WeakRef<Object> maxMark; // none where all ways share one

    BigInteger Balance() const;
    bool IsPayable() const { return Balance() >= offer.price; }
    /// Shows the button or, at the highest level, the mark in its place.
    void ShowMax(bool isMax) const;
};

/// "%" for a stat that is counted in percent, else nothing.
inline const char* PercentSign(const Model::r_option& option) { return option.option_value == 1 ? "%" : ""; }

/// Asks before something is bought for diamonds. `name_tk` is the text key of its name.
void ConfirmPurchase(std::string_view name_tk, int diamonds, PopupManager::Action yes);

/// Asks before high elixir is spent on something. `name_tk` is the text key of its name.
void ConfirmHighElixir(std::string_view name_tk, const BigInteger& price, PopupManager::Action yes,
                       std::string_view question = "CONFIRM_USE_HIGH_ELIXER");
/// Asks before levels are bought for high elixir. For elixir, `yes` runs at once.
void ConfirmLevelUp(const LevelUpWay& way, std::string_view name_tk, PopupManager::Action yes);
