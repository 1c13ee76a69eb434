#pragma once

#include "core/state/ItemRules.h"
#include "net/Envelope.h"

#include <string>
#include <vector>

/// What the player has of an item before or after a request, computed from the balance at the moment when the
/// request was made. Item 0 stands for an empty slot, or a price that isn't paid.
struct ItemTotal {
    int item;
    BigInteger amount;
};

/// What the player will have of an item with this gain.
inline ItemTotal TotalWith(const Model::reward& gain) { return {gain.item_id, BalanceWith(gain)}; }
/// What the player will have of an item after paying this much of it.
inline ItemTotal TotalWithout(int item, const BigInteger& price) {
    return {item, BalanceWithout(item, price)};
}

/// The totals in one form. While a request waits in the queue, earlier requests and the battle change the
/// balances from which the totals were computed, so each total has to change with its balance.
class Totals {
public:
    enum Notation { Digits, ShortForm };

    /// Adds a total. `place` is its path in the form, such as "/gold" or "/item_list/0/reward_amount".
    void Add(std::string place, const ItemTotal& total, Notation notation);
    /// Changes each total in the form by as much as its balance has changed since it was added. False when
    /// one falls below 0: what the request was to pay with is spent.
    bool Update(Form& form);

private:
    struct Entry {
        std::string place;
        Notation notation;
        ItemTotal total;
        BigInteger balance; // from which the total is computed
    };
    std::vector<Entry> entries_;
};
