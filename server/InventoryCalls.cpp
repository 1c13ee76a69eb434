#include "core/model/ItemIds.h"
#include "core/state/Num.h"
#include "core/state/State.h"
#include "server/Calls.h"

// The inventory, and the player's strength.
namespace Server {

static void SaveItem(Account& account, const Json& form, Reply& reply) {
    reply.Add("p_item", Json::array());
    BookRewards(account, form.at("item_list"), reply);
}

static void UseInventoryItem(Account& account, const Json& form, Reply& reply) {
    const int item = Int(form, "item_id");
    const Json& box = GetRow(account.content["r_item"], "item_id", item);
    const BigInteger left = Big(form, "item_amount");
    if (box.at("box_reward_id") != form.at("reward_id") || left >= account.Item(item))
        return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    reply.Add("p_item", account.SetItem(item, left));
    reply.Add("p_item", account.SetItem(Int(form, "reward_id"), Big(form, "reward_amount")));
}

bool GiveBuff(Account& account, int item, int days) {
    static const std::map<int, const char*> timed = {
        {Item::AttackBuff, "attack_up"},    {Item::SpeedBuff, "speed_up"},
        {Item::GoldBuff, "get_gold"},       {Item::AdvertPass, "summon_dia_ad_buff"},
        {Item::GiftPass, "epi_qz_ad_buff"}, {Item::ExploreBuff, "explore_buff"}};
    static const std::map<int, const char*> endless = {{Item::EndlessAttackBuff, "attack_up_unlimit"},
                                                       {Item::EndlessSpeedBuff, "speed_up_unlimit"},
                                                       {Item::EndlessGoldBuff, "get_gold_unlimit"}};
    Json& buffs = account.SingleRow("p_buff");
    if (const auto buff = timed.find(item); buff != timed.end()) {
        const DateTime end = Time(buffs, buff->second);
        buffs[buff->second] = std::max(end, account.now).AddDays(days).Text();
        return true;
    }
    const auto buff = endless.find(item);
    if (buff != endless.end()) buffs[buff->second] = 1;
    return buff != endless.end();
}

static void UseBuffBox(Account& account, const Json& form, Reply& reply) {
    const BigInteger left = Big(form, "item_amount");
    const int used = int(account.Item(Item::BuffBox) - left);
    if (used < 1) return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    for (const int buff : {Item::AttackBuff, Item::SpeedBuff, Item::GoldBuff}) GiveBuff(account, buff, used);
    reply.Add("p_item", account.SetItem(Item::BuffBox, left));
    reply.Add("p_buff", account["p_buff"]);
    reply.Add("serverTime", account.now.Text());
}

/// Saves the player's strength and stats, which other players see, and fight against in the arena. Their
/// games accept no more levels than the hero can have.
static void SaveOptionInfo(Account& account, const Json& form, Reply& reply) {
    const BigInteger mostLevels =
        Num::OptionValueConversionBigInt_Multiply(Int(account.content["r_orvan_level"].at(0), "max_level"));
    account.SingleRow("p_account")["attack_power"] = Big(form, "attack_power").Text();
    Json& options = account["p_option"] = Json::array();
    for (const Json& option : form.at("p_option")) {
        const int id = Int(option, "option_id");
        const BigInteger value = Big(option, "value");
        if (id == State::OPTION::ORVAN_LEVEL_UP && value > mostLevels)
            throw std::runtime_error("no hero has this many levels");
        options.push_back({{"player_uid", account.uid}, {"option_id", id}, {"value", value.Text()}});
    }
    reply.Add("rt_type", 1);
}

static const Endpoints inventoryCalls = {
    {"api/Inventory/SaveItemEX", SaveItem},
    {"api/Inventory/UseInventoryItemEX", UseInventoryItem},
    {"api/Inventory/UseBuffBoxEX", UseBuffBox},
    {"api/Common/SaveOptionInfoEX", SaveOptionInfo},
};

} // namespace Server
