#pragma once

#include "core/state/Products.h"

#include <vector>

// What products cost and give.

/// Values of r_shop::sub_category: the tabs of the shop, and those of the event shop.
namespace ShopTab {
inline constexpr int Dia = 11, Coin = 12, Elixir = 13, Item = 14;
inline constexpr int Limit = 21, Daily = 22, Weekly = 23, Monthly = 24, Term = 25;
} // namespace ShopTab

inline bool IsPaidInItems(const Model::r_shop& product) { return product.price_type > PriceType::Free; }

Model::List<Model::r_shop> InDisplayOrder(Model::List<Model::r_shop> products);
/// The products of a tab in the order in which they are shown.
Model::List<Model::r_shop> ProductsOfTab(int sub_category);

/// What a product's next purchase costs and gives. Both may grow with each purchase.
struct ShopOffer {
    BigInteger price;
    BigInteger firstAmount; // amount of the first of its goods
};
ShopOffer OfferOf(const Model::r_shop& product);
bool CanPayFor(const Model::r_shop& product);

/// One purchase, as it is sent to the server.
struct ShopOrder {
    BigInteger price;
    BigInteger balanceLeft;                // what remains of the item that pays
    std::vector<Model::reward> totals;     // the new balance for each of the five slots
    Model::List<Model::reward_item> drawn; // what a product of random goods gives this time
};
/// What a purchase costs and gives, computed from the present balances. Random goods are drawn at each call.
ShopOrder OrderOf(const Model::r_shop& product);

/// When a package that pays out every day can be bought again.
DateTime RunningPackageEnd(const Model::p_shop& bought);
