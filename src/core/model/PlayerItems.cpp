#include "core/model/PlayerItems.h"

#include "core/model/ItemIds.h"
#include "core/state/Num.h"

namespace Model {

void p_item::Complete(const Row& row) {
    if (item_mark == 0) {
        amount = row.Get<int>("amount");
    } else {
        amount = 0;
        amountList = row.Get<BigInteger>(row.Has("amountList") ? "amountList" : "amount");
    }
}

p_item_save::p_item_save(const p_item& item)
    : item_id(item.item_id)
    , item_mark(item.item_mark)
    , amount(item.amount)
    , item_category(item.item_category)
    , amountList(item.amountList.Text()) {}

ADD_ITEM_LIST_TABLE::ADD_ITEM_LIST_TABLE(const p_item& item)
    : item_id(item.item_id)
    , item_mark(item.item_mark)
    , item_category(item.item_category)
    , amount(item.Balance().Text()) {}

ADD_MAIL_LIST_TABLE::ADD_MAIL_LIST_TABLE(int reward_id, std::string reward_amount,
                                         std::string log_reward_amount, int reward_amount_dia)
    : reward_id(reward_id)
    , reward_amount_dia(reward_amount_dia)
    , reward_amount(std::move(reward_amount))
    , log_reward_amount(std::move(log_reward_amount)) {}

void ADD_MAIL_LIST_TABLE::LogMarkNum() {
    log_reward_amount = Num::MarkNum(BigInteger::FromText(log_reward_amount));
}

reward_item::reward_item(int item_id, BigInteger item_count, bool first)
    : item_id(item_id)
    , item_count(std::move(item_count))
    , first(first) {}

bool reward_item::CheckBuffItem() const {
    return (item_id >= Item::AttackBuff && item_id <= Item::EndlessGoldBuff) ||
           (item_id >= Item::AdvertPass && item_id <= Item::ExploreBuff);
}

} // namespace Model
