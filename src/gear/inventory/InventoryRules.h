#pragma once

#include "core/model/Model.h"

#include <optional>

/// An item's item_category.
enum class ItemCategory { Resource = 1, Box = 2 };

/// The items that the player holds, sorted by count. `category`: none for all. Items with equal counts keep
/// the order of `item_list`.
Model::List<Model::p_item> InventoryItems(std::optional<ItemCategory> category, bool descending);

/// What using an item does.
enum class ItemUse { None, BuffBox, Ticket, ItemBox };
ItemUse UseOf(const Model::r_item& item);

/// Counts the use of tickets for the missions.
void CountTickets(const Model::r_item& ticket, int count);
/// Counts the use of item boxes for the missions and events.
void CountItemBoxes(const Model::r_item& box, int count);
