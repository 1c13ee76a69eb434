#pragma once

#include "core/state/ItemRules.h"
#include "net/Envelope.h"

#include <string>
#include <vector>

/// What the player has of an item before or after a call, reckoned from the balance at the moment of the
/// call. Item 0 stands for an empty slot, or a price that isn't paid.
struct ItemTotal {
    int item;
    BigInteger amount;
};

/// What the player will have with this gain.
inline ItemTotal TotalWith(const Model::reward& gain) { return {gain.item_id, BalanceWith(gain)}; }

/// The totals in one form. While a call waits for its turn, the calls before it and the battle change the
/// balances that these were reckoned from, and each total has to follow its own.
class Totals {
public:
    enum Notation { Digits, ShortForm };

    /// Notes a total and where it stands in the form, as in "/gold" or "/item_list/0/reward_amount".
    void Note(std::string place, const ItemTotal& total, Notation notation);
    /// Moves each total in the form by what its balance has changed since it was noted. False when one falls
    /// below 0: what the call was to pay with is spent.
    bool Move(Form& form);

private:
    struct Entry {
        std::string place;
        Notation notation;
        ItemTotal total;
        BigInteger balance; // from which the total is reckoned
    };
    std::vector<Entry> entries_;
};
