#pragma once

#include "core/model/Model.h"

#include <optional>

/// An item's item_category.
enum class ItemCategory { Resource = 1, Box = 2 };

/// The items that the player has any of, of one category or of all (none), in the order of their counts.
/// Equal counts stay in their order.
Model::List<Model::p_item> InventoryItems(std::optional<ItemCategory> category, bool mostFirst);

/// What using an item does.
enum class ItemUse { None, BuffBox, Ticket, ItemBox };
ItemUse UseOf(const Model::r_item& item);

/// The sum of so many random numbers from `min` to `max`, both included.
BigInteger RandomSum(int count, int min, int max);

/// Counts the use of so many tickets or item boxes for missions and events.
void CountTickets(const Model::r_item& ticket, int count);
void CountItemBoxes(const Model::r_item& box, int count);
