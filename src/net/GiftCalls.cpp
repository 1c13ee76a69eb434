#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "net/DataUpdateManager.h"

/// Sets the result code, which the reply lacks: if there is no balance in it, the server has given nothing.
static void SetCodeByBalance(Reply& reply) { reply.SetCode(reply.document.Has("p_item") ? 1 : 0); }

void DataUpdateManager::RewardGift(int item, const BigInteger& amount, int gift, bool isJackpot, int ads,
                                   Callback<int> end, bool isTapped) {
    ServerCall call("api/Gift/RewardGiftEX");
    if (isTapped) call.BlockClicks();
    call.InBackground(!isTapped)
        .Player()
        .Add("item_id", item)
        .Balance("item_amount", {item, amount})
        .Add("gift_id", gift)
        .Add("isJackpot", int(isJackpot))
        .Add("ads", ads)
        .WithoutCode()
        .OnReply(SetCodeByBalance)
        .OnSuccess([](Reply& reply) {
            reply.Replace(Data().p_gift);
            reply.ItemSetting();
            reply.Replace(Data().p_buff);
            reply.ServerTime();
        })
        .Send(end, 0);
}

/// Sets the clock, although the reply has no server time: the next gift is due a fixed time after the reply.
static void SetClockByGift(double askedAt) {
    const Model::p_special_gift& next = *Data().p_special_gift;
    if (const auto gift = FindFirst(Data().r_gift_list, &Model::r_gift_list::gift_id, next.gift_id))
        Data().SetServerTime(next.reward_time.AddHours(-SpecialGiftHours(gift->gift_type)), askedAt);
}

void DataUpdateManager::SpecialRewardGift(int gift, int item, const BigInteger& amount, int ads,
                                          Callback<int> end) {
    Request("api/Gift/SpecialRewardGiftEX")
        .Player()
        .Add("gift_id", gift)
        .Add("item_id", item)
        .Balance("item_amount", {item, amount})
        .Add("is_ads", std::to_string(ads))
        .WithoutCode()
        .OnReply(SetCodeByBalance)
        .OnSuccess([](Reply& reply) {
            reply.Replace(Data().p_special_gift);
            reply.ItemSetting();
            if (reply.document.Has("p_special_gift"))
                reply.OnCommit([sent = reply.sentAt] { SetClockByGift(sent); });
        })
        .Send(end, 0);
}
