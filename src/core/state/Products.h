#pragma once

#include "core/model/Model.h"

#include <optional>

// The products of the shops, and what the player has bought of them.

/// Values of r_shop::price_type. Any other value is the id of the item that pays.
namespace PriceType {
inline constexpr int Store = 0, Advert = 1, Free = 2;
}
/// Values of r_shop::category.
namespace ShopCategory {
inline constexpr int Main = 1, Event = 2, Welcome = 3, Frog = 4;
}

/// The products that give gold. How much they give grows with what the player earns.
inline constexpr int smallGoldProduct = 7814004, largeGoldProduct = 7814005;
inline bool IsGoldProduct(const Model::r_shop& product) {
    return product.shop_id == smallGoldProduct || product.shop_id == largeGoldProduct;
}

/// The product that the first defeat by a boss puts on sale.
inline constexpr int firstDefeatOffer = 7821016;

/// The products of a shop in the order of the table.
Model::List<Model::r_shop> ProductsOfShop(int category);
/// What the player has bought of a product; none if the player never bought any.
std::shared_ptr<Model::p_shop> PurchaseOf(int shop_id);
/// How many more purchases the product's limit allows.
int PurchasesLeft(const Model::r_shop& product);
bool IsSoldOut(const Model::r_shop& product);
/// Whether the product costs nothing, and the player can still have it.
bool IsFreeToTake(const Model::r_shop& product);

/// When the welcome shop closes, a while after the account was made. None once it has closed, or everything
/// in it is bought.
std::optional<DateTime> WelcomeSaleEnd();
