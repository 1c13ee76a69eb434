#pragma once

#include "core/model/Model.h"

#include <optional>

// How the player stands with the products of the shops.

/// Of r_shop::price_type; any other value is the item that pays.
namespace PriceType {
inline constexpr int Store = 0, Advert = 1, Free = 2;
}
/// Of r_shop::category.
namespace ShopCategory {
inline constexpr int Main = 1, Event = 2, Welcome = 3, Frog = 4;
}

/// Their gold grows with what the player earns.
inline constexpr int smallGoldProduct = 7814004, largeGoldProduct = 7814005;
inline bool IsGoldProduct(const Model::r_shop& product) {
    return product.shop_id == smallGoldProduct || product.shop_id == largeGoldProduct;
}

/// What the first defeat by a boss puts on sale.
inline constexpr int firstDefeatOffer = 7821016;

/// In the order of the table.
Model::List<Model::r_shop> ProductsOfShop(int category);
/// None for a product that the player has never bought.
std::shared_ptr<Model::p_shop> PurchaseOf(int shop_id);
/// Under the product's limit.
int PurchasesLeft(const Model::r_shop& product);
bool IsSoldOut(const Model::r_shop& product);
/// It costs nothing, and hasn't been taken yet.
bool IsFreeToTake(const Model::r_shop& product);

/// When the welcome shop closes, a while after the account was made. None once it has, or has nothing left.
std::optional<DateTime> WelcomeSaleEnd();
