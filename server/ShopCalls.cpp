#include "core/state/Products.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// The shop.
namespace Server {

void RefillProductIfDue(const Json& product, Json& own, DateTime now) {
    const int resetType = Int(product, "reset_type");
    const DateTime bought = Time(own, "buyTime");
    if ((resetType == 1 && NextDay(bought) <= now) || (resetType == 2 && NextWeek(bought) <= now) ||
        (resetType == 3 && NextMonth(bought) <= now))
        own.update({{"limit_used", 0}, {"remaining", product.at("buy_limit")}});
}

/// The player's record of a product; a new one before the first purchase.
static Json& Purchases(Account& account, const Json& product) {
    Json& own = account.FindOrAddRow("p_shop", {{"shop_id", product.at("shop_id")},
                                                {"buy_amount", 0},
                                                {"shelf_life", 0},
                                                {"get_reward", 0},
                                                {"remaining", product.at("buy_limit")},
                                                {"limit_used", 0},
                                                {"buyTime", account.now.Text()}});
    RefillProductIfDue(product, own, account.now);
    return own;
}

static bool IsSoldOut(Account& account, const Json& product) {
    return Int(product, "buy_limit") > 0 && Int(Purchases(account, product), "remaining") < 1;
}

static void CountPurchase(Account& account, const Json& product, Reply& reply) {
    Json& own = Purchases(account, product);
    Raise(own, "buy_amount", 1);
    Raise(own, "limit_used", 1);
    own["remaining"] = std::max(Int(own, "remaining") - 1, 0);
    if (Int(product, "daily_item_id")) {
        // The game counts down to `shelf_life` minutes after the next 05:00, when the first of thirty
        // payments comes. The last one comes 29 days later, a minute before the end.
        constexpr int day = 24 * 60;
        const int left = Int(own, "shelf_life");
        own["shelf_life"] = left > 0 ? left + 30 * day : 29 * day + 1;
    }
    own["buyTime"] = account.now.Text();
    reply.Add("p_shop", own);
}

/// Gives a costume, a piece of equipment or a buff that a product holds. False for an ordinary item.
static bool GiveSpecial(Account& account, int id, Reply& reply) {
    if (GiveBuff(account, id)) return true;
    if (FindRow(account.content["r_costume"], "origin_id", id)) return GiveCostume(account, id, reply), true;
    if (FindRow(account.content["r_equip"], "equip_id", id)) return GiveEquip(account, id, reply), true;
    return false;
}

/// Adds what both kinds of purchase answer beside their items. All of the player's equipment is added, not
/// only what is new.
static void AddBelongings(Account& account, Reply& reply) {
    reply.Add("p_costume", Json::array());
    reply.lists["p_equip"] = account["p_equip"];
    for (const char* table : {"p_buff", "p_equip_remodeling", "p_equip_memorystone"})
        reply.Add(table, account[table]);
    reply.Add("serverTime", account.now.Text());
}

static void BuyShopItem(Account& account, const Json& form, Reply& reply) {
    const Json& product = GetRow(account.content["r_shop"], "shop_id", Int(form, "shop_id"));
    const int price = Int(product, "price_type");
    const bool isPaid = price > PriceType::Free; // in items
    if (price == PriceType::Store || IsSoldOut(account, product) || (isPaid && IsDayOver(account)))
        return reply.Add("rt_type", 0);

    CountPurchase(account, product, reply);
    reply.Add("rt_type", 1);
    reply.Add("p_item", Json::array());
    if (isPaid) reply.Add("p_item", account.SetItem(price, Big(form, "goods_amount")));
    for (const auto& [id, amount] : ItemsIn(form, "item_id_#", "item_amount_#", 5))
        if (!GiveSpecial(account, id, reply)) reply.Add("p_item", account.SetItem(id, amount));
    AddBelongings(account, reply);
}

static Model::Rewards ItemsOf(const Json& product) { return ItemsIn(product, "item#_id", "item#_amount", 5); }

/// Answers an order that is already booked: adds what it gave, without the items that came by mail and the
/// tables that AddBelongings adds.
static void AddBooked(Account& account, const Json& product, Reply& reply) {
    reply.Add("p_shop", Purchases(account, product));
    for (const auto& [id, amount] : ItemsOf(product)) GiveCostume(account, id, reply); // none for other items
}

/// The price of gear that the player owns already; none for anything else.
static std::optional<Model::reward> PriceOfOwned(Account& account, int id) {
    if (FindRow(account["p_equip"], "equip_id", id)) {
        const Json& equip = GetRow(account.content["r_equip"], "equip_id", id);
        return Model::reward{Int(equip, "item_id"), Int(equip, "item_amount")};
    }
    const Json* costume = FindRow(account.content["r_costume"], "origin_id", id);
    if (!costume || !FindRow(account["p_costume"], "costume_id", Int(*costume, "costume_id"))) return {};
    return Model::reward{Int(*costume, "item_id"), Int(*costume, "costume_amount")};
}

/// Whether another player has got what this order paid for, before the device could confirm it.
static bool IsOfAnother(Account& account, const std::string& order) {
    return std::ranges::any_of(account.accounts.All("orders"), [&](const Json& each) {
        return each.at("order") == order && Int(each, "player_uid") != account.uid;
    });
}

/// Books a purchase that was paid in the store. Its items come by mail. The store repeats an order until it
/// is confirmed. What is paid is delivered, even if another device has reached the limit first. The order for
/// a product that was dropped stays in the store until the product is back.
static void BuyOrderShopItem(Account& account, const Json& form, Reply& reply) {
    if (IsOfAnother(account, Text(form, "order"))) return reply.Add("rt_type", 0);
    Json& order = account.FindOrAddRow("orders", {{"order", Text(form, "order")}});
    const bool isBooked = order.contains("shop_id");
    const Json* found =
        FindRow(account.content["r_shop"], "shop_id", Int(isBooked ? order : form, "shop_id"));
    if (!found) return reply.Add("rt_type", 0);
    const Json& product = *found;
    if (isBooked) {
        AddBooked(account, product, reply);
    } else {
        if (Int(product, "price_type") != 0) return reply.Add("rt_type", 0);
        CountPurchase(account, product, reply);
        order["shop_id"] = product.at("shop_id");
        Model::Rewards items;
        for (const auto& [id, amount] : ItemsOf(product)) {
            if (const auto price = PriceOfOwned(account, id))
                items.push_back(*price);
            else if (!GiveSpecial(account, id, reply))
                items.push_back({id, amount});
        }
        SendMail(account, {"MAIL_TITLE_PURCHASE"}, items, paidMailDays);
    }
    reply.Add("rt_type", 1);
    AddBelongings(account, reply);
}

/// Opens an offer at the player's first defeat, which stays from then on.
static void FirstDefeat(Account& account, const Json&, Reply& reply) {
    const Json* offer = FindRow(account.content["r_shop"], "shop_id", firstDefeatOffer);
    const bool isFirst = offer && !FindRow(account["p_shop"], "shop_id", firstDefeatOffer);
    reply.Add("rt_type", int(isFirst));
    if (offer) reply.Add("p_shop", Purchases(account, *offer));
    reply.Add("serverTime", account.now.Text());
}

static const Endpoints shopCalls = {
    {"api/Shop/BuyShopItemEX", BuyShopItem},
    {"api/Shop/BuyOrderShopItemEX", BuyOrderShopItem},
    {"api/Shop/FirstDefeatEX", FirstDefeat},
};

} // namespace Server
