#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/widgets/ItemBalance.h"

/// One of the two items that a unit's next level or link costs: its balance, its icon, and the label of the
/// price, whose text the screen writes.
struct UnitCostItem {
    /// `number` is 1 or 2, and ends all names: the balance is at `balancePath`, icon and price are below
    /// `group`.
    void Bind(Component& screen, const std::string& balancePath, const std::string& group, int number);
    /// Shows the item, and returns how much of it the player has.
    BigInteger Show(int item_id);

    WeakRef<ItemBalance> balance;
    WeakRef<Sprite> icon;
    WeakRef<Label> price;
};
