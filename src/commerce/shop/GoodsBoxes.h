#pragma once

#include "core/model/ReferenceShops.h"
#include "shell/widgets/Shop_Item_Ctr.h"

/// Fills the five boxes below an object with a product's goods, in the way that suits the product's tab.
void ShowGoods(const Object& boxes, const Model::r_shop& product);
/// Fills the boxes with a product's goods and the amount of each, whatever the product's tab.
void ShowCountedGoods(const Object& boxes, const Model::r_shop& product);

/// The sprite behind a product's name.
const char* TitlePlateOf(const Model::r_shop& product);
/// The price as the store names it, or the amount of the item that pays.
std::string PriceTextOf(const Model::r_shop& product);
