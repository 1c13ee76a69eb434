#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/CostumeRules.h"
#include "core/state/EventManager.h"
#include "core/state/GameDay.h"
#include "core/state/Hooks.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Products.h"
#include "net/DataUpdateManager.h"

static void PostEvent(EVENT_TYPE type) { Post(type, &DataUpdateManager::Ins(), {}); }

static void ApplyPurchase(Reply& reply) {
    reply.ReplaceRows(Data().p_shop_list, &Model::p_shop::shop_id);
    reply.Replace(Data().p_buff);
    reply.Replace(Data().p_equip_list);
    reply.Replace(Data().p_equip_memorystone);
    reply.ServerTime();
}

// ---- purchases paid in the game

static bool CheckBuff(int item) { return item >= Item::AttackBuff && item <= Item::EndlessGoldBuff; }

/// What a product gives, as the reward popup shows it: without buffs, which the screen shows elsewhere.
static Model::List<Model::reward_item> Bought(const Model::r_shop& product, const BigInteger& firstGain) {
    Model::List<Model::reward_item> bought;
    const auto add = [&](int item, const BigInteger& count) {
        if (item > 0 && !CheckBuff(item)) bought.push_back(std::make_shared<Model::reward_item>(item, count));
    };
    if (product.price_type == Item::Elixir) { // gives more with each purchase
        add(product.item_id[0], firstGain);
        return bought;
    }
    for (size_t slot = 0; slot < std::size(product.item_id); ++slot) {
        const int amount = product.item_amount[slot];
        add(product.item_id[slot], IsGoldProduct(product) ? CalcGoldShopItem(amount) : amount);
    }
    return bought;
}

static void BuyShopEndFunc(const Model::List<Model::reward_item>& rewards) {
    if (!rewards.empty()) hooks.showPurchase(rewards);
    for (const auto event : {GET_DIA, GET_ELIXIR, GET_GOLD, SHOP_BUY_END}) PostEvent(event);
    CountMission(rewards);
}

void DataUpdateManager::BuyShopItem(int shop, int goods, const BigInteger& goodsAmount, Model::Rewards items,
                                    Model::List<Model::reward_item> rewards, Callback<int> end,
                                    bool isOnlyAd) {
    items.resize(5);
    const BigInteger firstGain = items[0].item_count - Data().GetMarkItemAmount(items[0].item_id);
    // Listed now, like the totals: by the time of the answer, a product may give more gold.
    const auto product = FindFirst(Data().r_shop_list, &Model::r_shop::shop_id, shop);
    if (rewards.empty() && product) rewards = Bought(*product, firstGain);
    const ItemTotal paid{goods, goodsAmount};
    const auto total = [&](int slot) { return ItemTotal{items[slot].item_id, items[slot].item_count}; };
    ServerCall call("api/Shop/BuyShopItemEX");
    call.Player().Add("shop_id", shop).Add("goods_id", goods).Add("goods_amount", paid);
    for (int slot = 0; slot < 5; ++slot) {
        const std::string number = std::to_string(slot + 1);
        call.Add("item_id_" + number, items[slot].item_id);
        call.Add("item_amount_" + number, total(slot));
    }
    call.AddLogText("log_goods_amount", paid);
    for (int slot = 0; slot < 5; ++slot)
        call.AddLogText("log_item_amount_" + std::to_string(slot + 1), total(slot));

    const bool isWatched = goods == PriceType::Advert; // what it pays must not be lost
    if (!isWatched) call.OnlyToday();
    call.BlockClicks()
        .OnSuccess([](Reply& reply) {
            ApplyPurchase(reply);
            reply.ItemSetting();
            reply.CostumeSetting();
            reply.ReplaceRows(Data().p_equip_remodeling_list,
                              &Model::p_equip_remodeling::equip_remodeling_id);
        })
        .Send(
            [=](int code) {
                if (code != 1) return; // refused: no callback, as screens count any as a success
                PostEvent(GET_GIFT);
                hooks.mailArrived();
                end(1);
                hooks.shopChanged();
                if (!isOnlyAd) BuyShopEndFunc(rewards);
            },
            [=] { end(0); });
}

// ---- purchases paid in the store

/// Adds a new costume, and its bonuses at once if the player's character can wear it.
static void AddCostume(const std::shared_ptr<Model::p_costume>& costume) {
    if (Data().p_costume_list.Has(costume->costume_id)) return;
    Data().p_costume_list.Set(costume->costume_id, costume);
    for (const auto& each : CharacterCostumes()) {
        if (each->costume_id != costume->costume_id) continue;
        AddCostumeOptions(*each, costume->costume_level);
        PostEvent(COSTUME_CAL_COMPLETE);
    }
}

static void ShowMessage(const char* key) {
    if (hooks.showMessage) hooks.showMessage(Message::GetMessage(key), {});
}

void DataUpdateManager::BuyShopItemOrder(int shop, const std::string& order, Callback<int> end,
                                         bool isJustMade) {
    const auto showFailed = [isJustMade] {
        if (isJustMade) ShowMessage("COMMON_REQUEST_FAILED");
    };
    ServerCall call("api/Shop/BuyOrderShopItemEX");
    if (isJustMade) call.BlockClicks();
    call.InBackground(!isJustMade)
        .Player()
        .Add("shop_id", shop)
        .Add("order", order)
        .OnSuccess([](Reply& reply) {
            ApplyPurchase(reply);
            reply.Replace(Data().p_equip_remodeling_list);
            for (const auto& costume : reply.document.Rows<Model::p_costume>())
                reply.OnCommit([costume] { AddCostume(costume); });
        })
        .Send(
            [=](int code) {
                if (code != 1) return showFailed(); // the order stays pending in the store
                ShowMessage("BUY_END_TXT");
                PostEvent(GET_GIFT);
                PostEvent(SHOP_BUY_END);
                hooks.mailArrived();
                end(1);
                hooks.shopChanged();
                hooks.orderBooked(shop);
            },
            [=] {
                showFailed();
                end(0);
            });
}

void DataUpdateManager::FirstDefeat(Callback<int> end) {
    Request("api/Shop/FirstDefeatEX")
        .Player()
        .BlockClicks()
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .OnSuccess([](Reply& reply) { reply.ReplaceRows(Data().p_shop_list, &Model::p_shop::shop_id); })
        .Send(end, 0);
}
