#include "server/Calls.h"
#include "server/Formulas.h"

// The gift boxes of the battle, and the special gift that comes from time to time.
namespace Server {

static void RewardGift(Account& account, const Json& form, Reply& reply) {
    Json& taken = account.SingleRow("p_gift");
    Raise(taken, "amount", 1);
    reply.Add("p_gift", taken);
    reply.Add("p_item", account.SetItem(Int(form, "item_id"), Big(form, "item_amount")));
    reply.Add("p_buff", account["p_buff"]);
    reply.Add("serverTime", account.now.Text());
}

static void SpecialRewardGift(Account& account, const Json& form, Reply& reply) {
    Json& gift = account.SingleRow("p_special_gift");
    if (gift.at("gift_id") != form.at("gift_id")) throw std::runtime_error("this gift isn't on offer");
    gift = NewSpecialGift(account.content, account.now);
    reply.Add("p_special_gift", gift);
    reply.Add("p_item", account.SetItem(Int(form, "item_id"), Big(form, "item_amount")));
}

static const Endpoints giftCalls = {
    {"api/Gift/RewardGiftEX", RewardGift},
    {"api/Gift/SpecialRewardGiftEX", SpecialRewardGift},
};

} // namespace Server
