/*
 * Ties the widgets of one cost slot to an item. Bind has to run before Show, whose returned
 * balance lets the caller judge the price it writes.
 */
#include "growth/unit/UnitCostItem.h"

#include "core/state/DataManager.h"

void UnitCostItem::Bind(Component& screen, const std::string& balancePath, const std::string& group,
                        int number) {
    // Number 2 with group "Cost" gives "Cost/SpriteCost2" and "Cost/LabelCost2".
    const std::string digit = std::to_string(number);
    screen.Bind(balance, balancePath + digit);
    screen.Bind(icon, group + "/SpriteCost" + digit);
    screen.Bind(price, group + "/LabelCost" + digit);
}

BigInteger UnitCostItem::Show(int item_id) {
    balance->Show(item_id);
    icon->SetSprite(std::to_string(item_id));
    return Data().GetMarkItemAmount(item_id);
}
