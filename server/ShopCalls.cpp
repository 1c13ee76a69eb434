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

/// The first defeat opens an offer that the player has from then on.
static void FirstDefeat(Account& account, const Json&, Reply& reply) {
    constexpr int offer = 7821016;
    const bool isFirst = !FindRow(account["p_shop"], "shop_id", offer);
    reply.Send("rt_type", int(isFirst));
    reply.Send("p_shop", Purchases(account, GetRow(account.content["r_shop"], "shop_id", offer)));
    reply.Send("serverTime", account.now.Text());
}

static const Endpoints endpoints = {
    {"api/Shop/FirstDefeatEX", FirstDefeat},
};

} // namespace Server
