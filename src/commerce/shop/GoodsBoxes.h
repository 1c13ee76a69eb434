#pragma once

#include "core/model/ReferenceShops.h"
#include "shell/widgets/Shop_Item_Ctr.h"

/// Fills the five boxes below an object with a product's goods, in the way of the product's tab.
void ShowGoods(const Object& boxes, const Model::r_shop& product);
/// The same with the amount of each, whatever the tab.
void ShowCountedGoods(const Object& boxes, const Model::r_shop& product);

/// The ground of a product's name.
const char* TitlePlateOf(const Model::r_shop& product);
/// What the store asks, or the amount of the item that pays.
std::string PriceTextOf(const Model::r_shop& product);
