#include "growth/unit/UnitCostItem.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"

void UnitCostItem::Bind(Component& screen, const std::string& purse, const std::string& group, int number) {
    const std::string digit = std::to_string(number);
    screen.Bind(balanceIcon, purse + digit + "/Icon");
    screen.Bind(balance, purse + digit + "/Label");
    screen.Bind(icon, group + "/SpriteCost" + digit);
    screen.Bind(price, group + "/LabelCost" + digit);
}

BigInteger UnitCostItem::Show(int item_id) {
    const BigInteger amount = Data().GetMarkItemAmount(item_id);
    balanceIcon->SetSprite(std::to_string(item_id));
    balance->SetText(Num::MarkNum(amount));
    icon->SetSprite(std::to_string(item_id));
    return amount;
}
