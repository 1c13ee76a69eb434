#include "commerce/event/PointStoreCtr.h"

#include "commerce/event/EventPanel.h"
#include "commerce/event/EventRules.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

#include <map>

COMPONENT(PointItemCtr);
COMPONENT(PointConfirmCtr);
COMPONENT(PointStoreCtr);

// ---- a row

void PointItemCtr::OnCreate() {
    Bind(box, "Item");
    Bind(labelName, "Name");
    Bind(labelBuyCount, "Stock/BuyCount");
    Bind(goRefile, "RefillInfo");
    Bind(buyButton, "BuyButton");
}

void PointItemCtr::Init(PointProduct product, Callback<PointProduct> confirm) {
    constexpr Vec2 vecCenter{-2, -41}, vecOrigin{-2, -63.4f};
    box->Show(product->item_id, CountText(GroupedNumber(product->item_amount)));
    labelName->SetText(Message::GetMessage(product->item_name_tk));
    labelBuyCount->SetText("[373c50]" + Message::GetMessage("EVENT_POINT_BUYABLE") + "[-][007d61](" +
                           std::to_string(PurchasesLeft(*product)) + "/" +
                           std::to_string(product->buy_limit) + ")");
    const bool refills = product->reset_type == 1;
    goRefile->SetActive(refills);
    labelBuyCount->object().SetPosition(refills ? vecOrigin : vecCenter);

    const bool canBuy = CanBuyForPoints(*product);
    buyButton->ShowPrice(Item::EventPoint, GroupedNumber(product->price_amount));
    buyButton->ShowEnabled(canBuy);
    SetTouchable(buyButton->object(), canBuy);
    SetClick(buyButton->object(), {this, [=](Object*) { confirm(product); }});
}

// ---- how many

void PointConfirmCtr::OnCreate() {
    Bind(box, "Item");
    Bind(labelInfo, "Info");
    Bind(count, "BuyCount");
    Bind(priceLabel, "ConfirmButton/Label");
    BindClick(this, "Close", &PointConfirmCtr::ClickClose);
    BindClick(this, "ConfirmButton", &PointConfirmCtr::Buy);
    count->SetLimit([this] { return std::max(MaxPurchases(*r_event_shop), 1); });
    count->OnChange({this, &PointConfirmCtr::BuyCount});
}

void PointConfirmCtr::Confirm(PointProduct product) {
    r_event_shop = std::move(product);
    SoundManager::Click();
    count->Choose(1);
    BuyCount();
    Open();
}

void PointConfirmCtr::BuyCount() {
    const Model::r_event_shop& product = *r_event_shop;
    const std::string price = GroupedNumber(BigInteger(product.price_amount) * count->Count()),
                      amount = GroupedNumber(BigInteger(product.item_amount) * count->Count());
    box->Show(product.item_id, CountText(amount));
    labelInfo->SetText(Message::GetMessage("EVENT_CONFIRM_MESSAGE",
                                           {price, Message::GetMessage(product.item_name_tk), amount}));
    priceLabel->SetText(price);
}

void PointConfirmCtr::Buy(Object* button) {
    DataUpdateManager& calls = DataUpdateManager::Ins();
    if (calls.is_commu) return; // the purchase would be dropped without a word
    SoundManager::Click();
    Close();
    calls.BuyEventShop(r_event_shop->event_id, r_event_shop->item_id, count->Count(),
                       DisableButtonUntil(*button, this, [this](int result) { onResult(result); }));
}

// ---- the store

void PointStoreCtr::OnCreate() {
    Bind(labelPoint, "ResourceBG/Label");
    Bind(grid, "ScrollView/Grid");
    Bind(confirm, "BuyConfirm");
    BindClick(this, "Close", &PointStoreCtr::ClickClose);
    confirm->onResult = {this, &PointStoreCtr::RefreshPointStore};
}

void PointStoreCtr::Open() {
    PopupCtr::Open();
    Refresh();
}

void PointStoreCtr::Close() {
    confirm->Close();
    PopupCtr::Close();
}

void PointStoreCtr::Refresh() {
    labelPoint->SetText(GroupedNumber(Data().GetMarkItemAmount(Item::EventPoint)));
    const auto products = PointProducts();
    const auto rows = ShowRows<PointItemCtr>(*grid, products.size());
    for (size_t i = 0; i < rows.size(); ++i)
        rows[i]->Init(products[i], {confirm.Get(), &PointConfirmCtr::Confirm});
}

void PointStoreCtr::RefreshPointStore(int result) {
    static const std::map<int, std::string_view> refusals = {{-1, "EVENT_POINT_POPUP1"},
                                                             {-2, "EVENT_POINT_POPUP2"},
                                                             {-3, "EVENT_POINT_POPUP3"},
                                                             {-4, "EVENT_POINT_POPUP2"},
                                                             {-99, "EVENT_POPUP_ERROR"}};
    Refresh();
    if (refusals.contains(result)) ShowMessage(refusals.at(result));
    if (result != 1) return;
    onBought();
    AnnounceMail("EVENT_POPUP_REWARD");
}
