#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/widgets/ItemBalance.h"

/// One of the two items that a unit's level or link costs: how much the player has, and where the price
/// stands. How that is written is up to the screen.
struct UnitCostItem {
    /// The balance is at `purse` followed by the number, icon and price are below `group`.
    void Bind(Component& screen, const std::string& purse, const std::string& group, int number);
    /// Gives the balance that it shows.
    BigInteger Show(int item_id);

    Ref<ItemBalance> balance;
    Ref<Sprite> icon;
    Ref<Label> price;
};
