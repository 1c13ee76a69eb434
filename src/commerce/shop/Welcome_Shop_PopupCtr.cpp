/*
 * Lists the welcome packages above a countdown to the end of their sale. Opening the popup, a
 * finished purchase and the end of the countdown all lead to Refresh, which either fills the list
 * anew or closes the popup.
 */
#include "commerce/shop/Welcome_Shop_PopupCtr.h"

#include "commerce/shop/ShopRules.h"
#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/PrefabManager.h"

COMPONENT(Welcome_Shop_PopupCtr);

std::string SaleTimeText(TimeSpan left) {
    return "[97DEF2]" + HoursText(left) + "[DEDEDE] " + Message::GetMessage("SHOP_AFTER_SELL_END");
}

void Welcome_Shop_PopupCtr::OnCreate() {
    Bind(list, "Popup/List");
    Bind(remainTime, "Popup/RemainTime/Label");
    BindClick(this, "Popup/CloseBtn", &Welcome_Shop_PopupCtr::ClickClose);
    EventManager::Ins().AddListener(SHOP_BUY_END, {this, &Welcome_Shop_PopupCtr::Refresh});
}

void Welcome_Shop_PopupCtr::Open() {
    PopupCtr::Open();
    Refresh();
}

void Welcome_Shop_PopupCtr::Refresh() {
    // The purchase event also arrives while the popup is closed.
    if (!Showing()) return;
    const std::optional<DateTime> end = WelcomeSaleEnd();
    // Without an end time there is no sale to show, so the popup closes instead of starting a
    // countdown.
    if (!end) return ClickClose(nullptr);
    remainTime->Run(*end, {this, &Welcome_Shop_PopupCtr::Refresh}, SaleTimeText);
    list->ShowRows(InDisplayOrder(ProductsOfShop(ShopCategory::Welcome)),
                   *PrefabManager::Ins().PF_Welcome_Shop_Item);
}
