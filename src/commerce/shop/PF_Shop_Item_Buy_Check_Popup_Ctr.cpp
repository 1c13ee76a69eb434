/*
 * Holds one product while the player decides, then buys it. Both ways to open fill in the texts
 * and goods and leave the button to Show. A click then takes one of two paths: a store purchase is
 * paid, booked with the server and only then closes the popup, while an order for items or for
 * nothing is sent and the popup closes at once. On success both call CheckRefresh with the id of
 * the product that was bought.
 */
#include "commerce/shop/PF_Shop_Item_Buy_Check_Popup_Ctr.h"

#include "commerce/shop/GoodsBoxes.h"
#include "commerce/shop/ShopRules.h"
#include "core/model/ItemIds.h"
#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/services/IAPManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(PF_Shop_Item_Buy_Check_Popup_Ctr);

void PF_Shop_Item_Buy_Check_Popup_Ctr::OnCreate() {
    Bind(itemNameTxt, "Popup/LabelTitle");
    Bind(packageTable, "Popup/Goods");
    Bind(popupTxt, "Popup/Text");
    Bind(explainTxt, "Popup/Explain");
    Bind(buyBtnPriceIcon, "Popup/BuyBtn/Sprite");
    Bind(buyBtnTxt, "Popup/BuyBtn/Label");
    BindClickWithSound(this, "Popup/BuyBtn", &PF_Shop_Item_Buy_Check_Popup_Ctr::ClickBuyBtn);
    BindClick(this, "Popup/CloseBtn", &PF_Shop_Item_Buy_Check_Popup_Ctr::ClickClose);
    EventManager::Ins().AddListener(NEW_DAY, {this, &PF_Shop_Item_Buy_Check_Popup_Ctr::OnNewDay});
}

void PF_Shop_Item_Buy_Check_Popup_Ctr::OpenPackagePopup(std::shared_ptr<Model::r_shop> product) {
    itemNameTxt->SetText(Message::GetMessage(product->shop_name_tk));
    popupTxt->SetText(Message::GetMessage(product->shop_text1_tk));
    ShowCountedGoods(packageTable->object(), *product);
    // The product is handed over last, as the lines above still read it.
    Show(std::move(product));
}

void PF_Shop_Item_Buy_Check_Popup_Ctr::OpenItemPopup(std::shared_ptr<Model::r_shop> product) {
    popupTxt->SetText(Message::GetMessage(product->shop_name_tk) + "\n" +
                      Message::GetMessage("SHOP_BUY_POPUP_TXT"));
    explainTxt->SetText(Message::GetMessage(product->shop_text1_tk));
    ShowGoods(packageTable->object(), *product);
    Show(std::move(product));
}

void PF_Shop_Item_Buy_Check_Popup_Ctr::Show(std::shared_ptr<Model::r_shop> product) {
    shop_data = std::move(product);
    const bool isFree = shop_data->price_type == PriceType::Free;
    buyBtnPriceIcon->object().SetActive(IsPaidInItems(*shop_data));
    // For a product paid in items the price type is the item's id, which also names its sprite.
    // For other products the icon is hidden.
    buyBtnPriceIcon->SetSprite(std::to_string(shop_data->price_type));
    buyBtnTxt->SetText(isFree ? Message::GetMessage("SHOP_FREE") : PriceTextOf(*shop_data));
    packageTable->Reposition();
    Open();
}

void PF_Shop_Item_Buy_Check_Popup_Ctr::Close() {
    // Asked before closing, when the answer is still known. The popup's own ways out use
    // CloseNoSound, as the buy button has already made its sound.
    if (Showing()) SoundManager::Click();
    CloseNoSound();
}

/// Closes the popup on a new day if the product is paid for in items: prices that have grown with each
/// purchase start over.
void PF_Shop_Item_Buy_Check_Popup_Ctr::OnNewDay() {
    // There is no product before the first opening, but the day can change by then.
    if (shop_data && IsPaidInItems(*shop_data)) CloseNoSound();
}

// The balance is checked at the click because it may have changed since the popup opened. Products
// for an advert do nothing here; ShopAdButton sells them.
void PF_Shop_Item_Buy_Check_Popup_Ctr::ClickBuyBtn(Object*) {
    if (shop_data->price_type == PriceType::Store)
        BuyInStore();
    else if (shop_data->price_type != PriceType::Advert && CanPayFor(*shop_data))
        BuyInGame();
}

/// Buys the product in the store. The popup closes once the order is booked or lost, and stays open if the
/// server refuses it. A lost or refused order stays pending with the store.
void PF_Shop_Item_Buy_Check_Popup_Ctr::BuyInStore() {
    if (IsSoldOut(*shop_data)) return CloseNoSound(); // by an earlier order, whose reply came late
    // Copied for the callbacks: the popup may hold another product by the time the store or the
    // server answers, and the order must be booked for the one that was paid.
    const int shop_id = shop_data->shop_id;
    const auto booked = [this, shop_id](int result) {
        if (result == 1) IAPManager::Ins().CheckRefresh(shop_id);
        CloseNoSound();
    };
    // The second step of the purchase: the store's order goes to the server under the same product
    // id, and `booked` runs on the answer.
    const auto paid = [this, shop_id, booked](const std::string& order) {
        IAPManager::Ins().BookOrder(shop_id, order, {this, booked});
    };
    IAPManager::Ins().Purchase(shop_id, {this, paid});
}

/// Lets the price float away from the resource bar.
static void ShowPriceSpent(Component* sender, int item, const BigInteger& price) {
    // The type of the amount differs by event: gold and elixir carry a BigInteger, diamonds an
    // int. Other items and free products post nothing.
    if (item == Item::Gold) Post(CONSUM_GOLD_EFFECT, sender, {price});
    if (item == Item::Elixir) Post(CONSUM_ELIXIR_EFFECT, sender, {price});
    if (item == Item::Dia) Post(CONSUM_DIA_EFFECT, sender, {int(price)});
}

void PF_Shop_Item_Buy_Check_Popup_Ctr::BuyInGame() {
    const ShopOrder order = OrderOf(*shop_data);
    // Keeps the product and the price as they were at the click. Asking for the price after the
    // purchase could give the next, higher one.
    const auto bought = [this, product = shop_data, price = order.price](int result) {
        if (result != 1) return;
        IAPManager::Ins().CheckRefresh(product->shop_id);
        ShowPriceSpent(this, product->price_type, price);
    };
    DataUpdateManager::Ins().BuyShopItem(shop_data->shop_id, shop_data->price_type, order.balanceLeft,
                                         order.totals, order.drawn, {this, bought});
    // Doesn't wait for the reply, so the buy button is gone while the order is under way. The
    // callback needs only what it has captured.
    CloseNoSound();
}
