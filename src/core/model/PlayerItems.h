#pragma once

#include "core/model/Record.h"

namespace Model {

/// One item of the inventory; currencies are items too.
struct p_item {
    COLUMNS(p_item,
        (int, item_id)
        (int, item_mark) // 0: counted in amount, else in amountList
        (int, amount, Computed)
        (int, item_category)
        (BigInteger, amountList, Computed))

    void SetItem(const Row& row) { Read(*this, row); }
    /// The count, whether it is in amount or in amountList.
    BigInteger Balance() const { return item_mark == 0 ? BigInteger(amount) : amountList; }
    void SetBalance(const BigInteger& balance) {
        if (item_mark == 0)
            amount = int(balance);
        else
            amountList = balance;
    }
    void Complete(const Row& row);
};

/// The local copy of a currency's p_item.
struct p_item_save {
    COLUMNS(p_item_save,
        (int, item_id)
        (int, item_mark)
        (int, amount)
        (int, item_category)
        (std::string, amountList))

    p_item_save() = default;
    explicit p_item_save(const p_item& item);
};

/// One item as the progress upload reports it.
struct ADD_ITEM_LIST_TABLE {
    COLUMNS(ADD_ITEM_LIST_TABLE,
        (int, item_id)
        (int, item_mark)
        (int, item_category)
        (std::string, amount)) // whole number of any size

    explicit ADD_ITEM_LIST_TABLE(const p_item& item);
};

/// One reward that a request reports.
struct ADD_MAIL_LIST_TABLE {
    COLUMNS(ADD_MAIL_LIST_TABLE,
        (int, reward_id)
        (int, reward_amount_dia)          // gained, for items that the server counts itself
        (std::string, reward_amount)      // new balance of any other item
        (std::string, log_reward_amount)) // the same in short form

    ADD_MAIL_LIST_TABLE(int reward_id, std::string reward_amount, std::string log_reward_amount,
                        int reward_amount_dia);
    /// Brings log_reward_amount from plain digits into its short form.
    void LogMarkNum();
};

/// One entry of a reward list.
struct reward_item {
    COLUMNS(reward_item,
        (int, item_id, Key("reward_id"))
        (BigInteger, item_count, Key("reward_amount"))
        // Whether it's the player's first of this item, which the reward popup celebrates for units and
        // ancient equipment. When all mail is taken at once, the first slot of it has this set, too.
        (bool, first, Computed))

    reward_item() = default;
    reward_item(int item_id, BigInteger item_count, bool first = false);
    /// Whether the item is a buff.
    bool CheckBuffItem() const;
};

/// An item and an amount of it: a gain, or a new balance.
struct reward {
    int item_id = 0;
    BigInteger item_count;
};
using Rewards = std::vector<reward>;

} // namespace Model
