/*
 * Joins the shops' reference rows with the player's purchase records to tell what can still be
 * bought. A product without a purchase record still has its full limit.
 */
#include "core/state/Products.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"

Model::List<Model::r_shop> ProductsOfShop(int category) {
    // A copy of the list, so that erasing leaves the reference list whole. The rows themselves are
    // shared.
    Model::List<Model::r_shop> products = Data().r_shop_list;
    std::erase_if(products, [=](const auto& each) { return each->category != category; });
    return products;
}

std::shared_ptr<Model::p_shop> PurchaseOf(int shop_id) {
    return FindFirst(Data().p_shop_list, &Model::p_shop::shop_id, shop_id);
}

int PurchasesLeft(const Model::r_shop& product) {
    const auto bought = PurchaseOf(product.shop_id);
    return bought ? bought->remaining : product.buy_limit;
}

// A limit of 0 or less means that the product never sells out.
bool IsSoldOut(const Model::r_shop& product) { return product.buy_limit > 0 && PurchasesLeft(product) < 1; }

bool IsFreeToTake(const Model::r_shop& product) {
    if (product.price_type != PriceType::Free) return false;
    const auto bought = PurchaseOf(product.shop_id);
    return !bought || bought->remaining > 0;
}

std::optional<DateTime> WelcomeSaleEnd() {
    const auto packages = ProductsOfShop(ShopCategory::Welcome);
    int left = 0;
    for (const auto& package : packages) {
        package->close_time = Data().p_account->create_datetime.AddMinutes(package->end_term);
        left += PurchasesLeft(*package);
    }
    // With no packages `left` stays 0, and this first check keeps front() from being called on an
    // empty list.
    if (left < 1 || packages.front()->close_time <= ServerNow()) return std::nullopt;
    return packages.front()->close_time;
}
