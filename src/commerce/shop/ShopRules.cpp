/*
 * Works out what a shop product costs and gives, and which products a tab lists. OfferOf starts
 * from a product's base price and amount and applies the growth from earlier purchases. OrderOf
 * builds on that offer: it takes the price from the present balance, adds the goods, and returns
 * new balances rather than differences. An order therefore holds for the balances at the moment it
 * is computed.
 */
#include "commerce/shop/ShopRules.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "net/Define.h"

#include <algorithm>
#include <cmath>
#include <map>

// Takes the list by value, so the caller's list keeps its order. Products with the same
// category_order stay in the order they came in.
Model::List<Model::r_shop> InDisplayOrder(Model::List<Model::r_shop> products) {
    std::ranges::stable_sort(products, {}, [](const auto& each) { return each->category_order; });
    return products;
}

Model::List<Model::r_shop> ProductsOfTab(int sub_category) {
    constexpr int domesticAdvert = 7811001;
    const bool isGlobal = Define::Ins().CheckGlobal();
    Model::List<Model::r_shop> products;
    for (const auto& each : Data().r_shop_list)
        if (each->sub_category == sub_category && !(isGlobal && each->shop_id == domesticAdvert))
            products.push_back(each);
    return InDisplayOrder(std::move(products));
}

// ---- prices

static int GrowthSteps(const Model::r_shop& product, const Model::r_shop_price_up& growth) {
    const auto bought = PurchaseOf(product.shop_id);
    if (!bought) return 0;
    // Products with a limit count down in `remaining`: a limit of 5 with 3 remaining means 2
    // purchases. Those without a limit count up in `buy_amount`.
    const int purchases = product.buy_limit > 0 ? product.buy_limit - bought->remaining : bought->buy_amount;
    // The first level is the starting price, so a limit_level of 4 allows at most 3 steps. Zero or
    // less means growth without a cap.
    return growth.limit_level > 0 ? std::min(purchases, growth.limit_level - 1) : purchases;
}

ShopOffer OfferOf(const Model::r_shop& product) {
    ShopOffer offer{product.price_amount, product.item_amount[0]};
    if (const auto growth =
            FindFirst(Data().r_shop_price_up_list, &Model::r_shop_price_up::goods_id, product.shop_id)) {
        const int steps = GrowthSteps(product, *growth);
        // With no steps the factor is 1. With a rate of 1.5, two steps turn an amount of 100 into
        // 225.
        const float factor = std::pow(growth->goods_item_rate, float(steps));
        offer.firstAmount = BigInteger::Truncate(factor * float(product.item_amount[0]));
        // Type 0 adds the rate for each step, other types multiply by it. From a price of 100, two
        // steps at rate 50 give 200 when added; three steps at rate 2 give 800 when multiplied.
        if (growth->goods_price_type == 0)
            offer.price += BigInteger(growth->goods_price_rate) * steps;
        else
            for (int step = 0; step < steps; ++step) offer.price *= growth->goods_price_rate;
    }
    // For gold products this replaces the grown amount, while the grown price stays.
    if (IsGoldProduct(product)) offer.firstAmount = CalcGoldShopItem(product.item_amount[0]);
    return offer;
}

bool CanPayFor(const Model::r_shop& product) {
    return !IsPaidInItems(product) || CanPay(product.price_type, OfferOf(product).price);
}

// ---- purchases

/// How much of each slot one purchase gives.
static std::vector<BigInteger> DrawAmounts(const Model::r_shop& product, const ShopOffer& offer) {
    std::vector<BigInteger> each(std::begin(product.item_amount), std::end(product.item_amount));
    each[0] = offer.firstAmount;
    if (product.random_goods_amount < 1) return each;

    std::vector<BigInteger> amounts = each;
    // The first random_goods_range slots start at zero and are filled by draws alone; later slots
    // keep their fixed amount. With amounts 10, 20, 30, 40, 50, a range of 3 and two draws of slot
    // 1, the result is 0, 40, 0, 40, 50.
    std::fill_n(amounts.begin(), std::clamp(product.random_goods_range, 0, int(amounts.size())), 0);
    for (int draw = 0; draw < product.random_goods_amount; ++draw) {
        const int slot = GetRandomShopItemReward(product);
        amounts[slot] += each[slot];
    }
    return amounts;
}

ShopOrder OrderOf(const Model::r_shop& product) {
    // One running total for each item: it may be in two slots, or also pay for the product.
    std::map<int, BigInteger> totals;
    const auto add = [&](int item, const BigInteger& amount) {
        // The present balance is the starting value just the first time an item turns up; after
        // that the running total counts on.
        return totals.try_emplace(item, Data().GetMarkItemAmount(item)).first->second += amount;
    };
    const ShopOffer offer = OfferOf(product);
    ShopOrder order;
    if (IsPaidInItems(product)) {
        order.price = offer.price;
        // The payment has to come before the goods. If a product costs 30 of an item, gives back
        // 10 of it and the balance is 100, balanceLeft is 70 and the slot's total is 80.
        order.balanceLeft = add(product.price_type, -offer.price);
    }
    const std::vector<BigInteger> amounts = DrawAmounts(product, offer);
    for (size_t slot = 0; slot < amounts.size(); ++slot) {
        const int item = product.item_id[slot];
        const bool isGiven = item > 0 && amounts[slot] > 0;
        // Slots that give nothing still get an empty entry, so that the index in `totals` stays
        // the slot number.
        order.totals.push_back(isGiven ? Model::reward{item, add(item, amounts[slot])} : Model::reward{});
        if (isGiven && product.random_goods_amount > 0)
            order.drawn.push_back(std::make_shared<Model::reward_item>(item, amounts[slot]));
    }
    return order;
}

DateTime RunningPackageEnd(const Model::p_shop& bought) {
    // Moving the clock back by dayBegins makes the hours before it count as the previous day. If
    // the day began at 5, then 03:00 on the 10th would lead to 05:00 on the 10th, and 06:00 to
    // 05:00 on the 11th.
    const DateTime nextDay = ServerNow().AddHours(-dayBegins).Date().AddDays(1).AddHours(dayBegins);
    return nextDay.AddMinutes(bought.shelf_life);
}
