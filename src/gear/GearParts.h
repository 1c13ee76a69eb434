#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "growth/Prices.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/PayButton.h"

// What costumes, equipment and relics have in common.

/// The two ways to pay for levels, as the server's calls number them.
enum LevelUpType { WithElixir, WithHighElixir };

/// What a button sells.
struct LevelOffer {
    int levels = 1;
    BigInteger price;
};

/// As many levels as the balance pays for, `most` at most but one at least: at these prices,
LevelOffer PricedOffer(LevelPrices& prices, const BigInteger& balance, int most);
/// or at one high elixir each.
LevelOffer OneEachOffer(const BigInteger& balance, int most);

/// One of the two ways to pay, as a screen shows it.
struct LevelUpWay {
    LevelOffer offer;
    Ref<PayButton> button;
    Ref<Object> maxMark;

    /// At the highest level the mark takes the button's place.
    void ShowMax(bool isMax) const;
};

/// From here on a value is written with a letter, as Num::MarkNum does.
inline constexpr int markedFrom = 10'000;

/// "%" for a stat that is counted so.
inline const char* PercentSign(const Model::r_option& option) { return option.option_value == 1 ? "%" : ""; }

std::string BalanceText(int item_id);
bool CanPay(int item_id, const BigInteger& price);

/// Asks before what has this name is bought for diamonds.
void ConfirmPurchase(std::string_view name_tk, int diamonds, PopupManager::Action yes);

/// Asks before high elixir is spent on what has this name.
void ConfirmHighElixir(std::string_view name_tk, const BigInteger& price, PopupManager::Action yes,
                       std::string_view question = "CONFIRM_USE_HIGH_ELIXER");
/// What has this name is to rise: for high elixir after that question, for elixir at once.
void ConfirmLevelUp(LevelUpType type, std::string_view name_tk, const BigInteger& price,
                    PopupManager::Action yes);
