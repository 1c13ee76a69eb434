#include "server/Calls.h"

// The shop.
namespace Server {

/// The player's record of a product, which the next purchase will change.
static Json& Purchases(Account& account, const Json& product) {
    return account.Row("p_shop", {{"shop_id", product.at("shop_id")},
                                  {"buy_amount", 0},
                                  {"shelf_life", 0},
                                  {"get_reward", 0},
                                  {"remaining", product.at("buy_limit")},
                                  {"buyTime", account.now.Text()}});
}

/// Counts a purchase. False, without a change, when the product's limit is reached.
static bool CountPurchase(Account& account, const Json& product, Reply& reply) {
    Json& own = Purchases(account, product);
    const bool isLimited = Int(product, "buy_limit") > 0;
    if (isLimited && Int(own, "remaining") < 1) return false;
    own["buy_amount"] = Int(own, "buy_amount") + 1;
    if (isLimited) own["remaining"] = Int(own, "remaining") - 1;
    if (Int(product, "daily_item_id")) own["shelf_life"] = Int(own, "shelf_life") + 30 * 24 * 60;
    own["buyTime"] = account.now.Text();
    reply.Send("p_shop", own);
    return true;
}

/// Products may hold costumes, equipment and buffs. False for an ordinary item.
static bool GiveSpecial(Account& account, int id, Reply& reply) {
    if (GiveBuff(account, id)) return true;
    if (FindRow(account.content["r_costume"], "origin_id", id)) return GiveCostume(account, id, reply), true;
    if (FindRow(account.content["r_equip"], "equip_id", id)) return GiveEquip(account, id, reply), true;
    return false;
}

/// What both kinds of purchases answer beside their items. Equipment comes whole.
static void SendBelongings(Account& account, Reply& reply) {
    reply.Send("p_costume", Json::array());
    reply.lists["p_equip"] = account["p_equip"];
    for (const char* table : {"p_buff", "p_equip_remodeling", "p_equip_memorystone"})
        reply.Send(table, account[table]);
    reply.Send("serverTime", account.now.Text());
}

static void BuyShopItem(Account& account, const Json& form, Reply& reply) {
    const Json& product = GetRow(account.content["r_shop"], "shop_id", Int(form, "shop_id"));
    const int price = Int(product, "price_type");
    if (price == 0 || !CountPurchase(account, product, reply)) return reply.Send("rt_type", 0);

    reply.Send("rt_type", 1);
    reply.Send("p_item", Json::array());
    if (price > 2) reply.Send("p_item", account.SetItem(price, Big(form, "goods_amount")));
    for (const std::string slot : {"1", "2", "3", "4", "5"}) {
        const int id = Int(form, ("item_id_" + slot).c_str());
        if (id && !GiveSpecial(account, id, reply))
            reply.Send("p_item", account.SetItem(id, Big(form, ("item_amount_" + slot).c_str())));
    }
    SendBelongings(account, reply);
}

/// What an order that was booked before has brought, but for what comes by mail or whole.
static void SendBooked(Account& account, const Json& product, Reply& reply) {
    reply.Send("p_shop", Purchases(account, product));
    for (const char* slot : {"item1_id", "item2_id", "item3_id", "item4_id", "item5_id"})
        GiveCostume(account, Int(product, slot), reply); // none for other items
}

/// A purchase in the store. Its items come by mail. The store repeats an order until it hears that it's
/// booked.
static void BuyOrderShopItem(Account& account, const Json& form, Reply& reply) {
    Json& order = account.Row("orders", {{"order", Text(form, "order")}});
    const bool isBooked = order.contains("shop_id");
    const Json& product =
        GetRow(account.content["r_shop"], "shop_id", Int(isBooked ? order : form, "shop_id"));
    if (isBooked) {
        SendBooked(account, product, reply);
    } else {
        if (Int(product, "price_type") != 0 || !CountPurchase(account, product, reply))
            return reply.Send("rt_type", 0);
        order["shop_id"] = product.at("shop_id");
        std::vector<std::pair<int, int>> items;
        for (const std::string slot : {"item1", "item2", "item3", "item4", "item5"}) {
            const int id = Int(product, (slot + "_id").c_str());
            if (id && !GiveSpecial(account, id, reply))
                items.emplace_back(id, Int(product, (slot + "_amount").c_str()));
        }
        SendMail(account, {"MAIL_TITLE_PURCHASE"}, items, paidMailDays);
    }
    reply.Send("rt_type", 1);
    SendBelongings(account, reply);
}

/// The first defeat opens an offer that the player has from then on.
static void FirstDefeat(Account& account, const Json&, Reply& reply) {
    constexpr int offer = 7821016;
    const bool isFirst = !FindRow(account["p_shop"], "shop_id", offer);
    reply.Send("rt_type", int(isFirst));
    reply.Send("p_shop", Purchases(account, GetRow(account.content["r_shop"], "shop_id", offer)));
    reply.Send("serverTime", account.now.Text());
}

static const Endpoints shopCalls = {
    {"api/Shop/BuyShopItemEX", BuyShopItem},
    {"api/Shop/BuyOrderShopItemEX", BuyOrderShopItem},
    {"api/Shop/FirstDefeatEX", FirstDefeat},
};

} // namespace Server
