#pragma once

#include "core/model/PlayerGrowth.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/TabRow.h"

// What jewels, artifacts and ancient equipment have in common.

/// The two ways to pay for levels, as the server's calls number them.
enum LevelUpType { WithElixir, WithHighElixir };

/// What a button sells.
struct LevelOffer {
    int levels = 1;
    BigInteger price;
};

inline constexpr TabRow::Look relicTabLook{Color::Hex(0xffffff), Color::Hex(0xe7e8ea), Color::Hex(0xef4200),
                                           Color::Hex(0x282d33)};

/// From here on a value is written with a letter, as Num::MarkNum does.
inline constexpr int markedFrom = 10'000;

/// What a relic adds to a stat, in millionths.
std::shared_ptr<Model::p_option> RelicOption(int option_id, const BigInteger& value);

std::string BalanceText(int item_id);

/// Asks before high elixir is spent on what has this name.
void ConfirmHighElixir(std::string_view name_tk, const BigInteger& price, PopupManager::Action yes,
                       std::string_view question = "CONFIRM_USE_HIGH_ELIXER");
