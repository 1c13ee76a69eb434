/*
 * Takes a purchase from the tap to the booked order. The store answers through ProcessPurchase or
 * OnPurchaseFailed, and CoRecieptCheck hands the order to the waiting screen or, if none waits for
 * that product, books it directly. Either way BookOrder confirms the order with the store only
 * after the server has accepted it. `SuccessAction` and `purchasing` belong together and describe
 * the one purchase that a screen waits for.
 */
#include "shell/services/IAPManager.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/AdjustManager.h"

#include <cmath>

COMPONENT(IAPManager);

static const std::string productPrefix = "j_";
static std::string ProductId(int shop_id) { return productPrefix + std::to_string(shop_id); }
// Undoes ProductId: "j_12" gives 12. The prefix is cut off by length without being compared, and
// std::stoi throws if no number follows.
static int ShopIdOf(const std::string& product) { return std::stoi(product.substr(productPrefix.size())); }

static std::shared_ptr<Model::r_shop> ShopRowOf(int shop_id) {
    return FindFirst(Data().r_shop_list, &Model::r_shop::shop_id, shop_id);
}

IAPManager& IAPManager::Ins() { return Single<IAPManager>(); }
void IAPManager::OnCreate() { World::MakePersistent(object()); }

void IAPManager::InitIAP() {
    if (!IsInitialized()) Store::Ins().Initialize(*this, Data().tmp_shop_id_list);
}

void IAPManager::BookPendingOrders() {
    // Set before the pending orders are reported. The account must be loaded by now, as it is read
    // without a check.
    Store::Ins().buyer = std::to_string(Data().p_account->player_uid);
    if (IsInitialized()) storeController->ReportPendingOrders(); // else the set-up does it
}

std::optional<Store::Product> IAPManager::Product(int shop_id) const {
    return IsInitialized() ? storeController->WithID(ProductId(shop_id)) : std::nullopt;
}

// ---- buying

void IAPManager::Purchase(int productId, OrderAction _SuccessAction) {
    // Finds nothing as long as the store isn't ready, so that case ends in the same message as an
    // unknown product.
    const auto product = Product(productId);
    if (!product || !product->availableToPurchase) {
        ShowMessage("IAP_FAILED_TXT");
        return;
    }
    // The block, the action and the product must be in place before the store is asked: with a
    // pending order, ProcessPurchase runs within this very call and uses all three.
    storeAsks.emplace();
    SuccessAction = std::move(_SuccessAction);
    purchasing = productId;
    // The store may still keep an earlier order for this product. It sells no other one until the server has
    // booked that order.
    if (const auto order = storeController->PendingOrder(product->id))
        ProcessPurchase(product->id, *order);
    else
        storeController->InitiatePurchase(product->id);
    // Sent on both paths above, so it counts the request and not a completed sale.
    AdjustManager::Ins().AdjustEventSend(State::ADJUST_STATE::CLICK_SHOP_ITEM, productId,
                                         product->isoCurrencyCode);
}

void IAPManager::ProcessPurchase(const std::string& product, const std::string& order) {
    // Goes first, so that the request's own block is there before the store's is lifted.
    CoRecieptCheck(ShopIdOf(product), order);
    storeAsks.reset(); // the request to the server blocks the clicks by itself
}

void IAPManager::OnPurchaseFailed(const std::string& product, Store::Failure reason) {
    storeAsks.reset();
    // A duplicate has been paid before, and its order didn't reach the server.
    const bool isPaid = reason == Store::Failure::DuplicateTransaction;
    // `SuccessAction` is kept here, so the waiting screen gets the earlier order as if it had just
    // been bought. In the other case it is dropped, or a later order for the same product would
    // run it.
    if (const auto order = isPaid ? storeController->PendingOrder(product) : std::nullopt)
        ProcessPurchase(product, *order);
    else
        SuccessAction = {};
}

void IAPManager::CoRecieptCheck(int _product_id, const std::string& _order) {
    // The exchange empties the action before running it, so it serves one order only and may
    // itself start a purchase. If a screen waits for product 12 and an order for 7 arrives, 7 is
    // booked below and the action stays for 12.
    if (SuccessAction && purchasing == _product_id) return std::exchange(SuccessAction, {})(_order);
    const auto booked = [this, _product_id](int result) {
        if (result == 1) CheckRefresh(_product_id);
    };
    BookOrder(_product_id, _order, {this, booked}, false);
}

void IAPManager::BookOrder(int _product_id, const std::string& _order, Callback<int> end, bool isJustMade) {
    const auto answered = [this, _product_id, end](int result) {
        // Confirmed before `end` runs. With any other result the order stays pending in the store,
        // where a later report or purchase can pick it up again.
        if (result == 1) ConsumeProduct(_product_id);
        end(result);
    };
    DataUpdateManager::Ins().BuyShopItemOrder(_product_id, _order, {this, answered}, isJustMade);
}

void IAPManager::ConsumeProduct(int _product_id) {
    if (const auto product = Product(_product_id)) storeController->ConfirmPendingPurchase(product->id);
}

void IAPManager::CheckRefresh(int _product_id) {
    const auto product = ShopRowOf(_product_id);
    if (!product) return;
    bool hasCostume = false;
    for (const int id : product->item_id) {
        if (id <= 0) continue;
        // Equipment gets an event per item, while costumes share a single one after the loop,
        // however many the product holds.
        if (const auto equip = FindFirst(Data().r_equip_list, &Model::r_equip::equip_id, id))
            Post(EQUIP_BUY, this, {equip});
        if (FindFirst(Data().r_costume_list, &Model::r_costume::origin_id, id)) hasCostume = true;
    }
    if (hasCostume) Post(COSTUME_REFRESH, this);
}

// ---- prices

std::string StorePriceText(double price, const std::string& isoCurrencyCode) {
    const std::string symbol = isoCurrencyCode == "JPY"   ? "¥"
                               : isoCurrencyCode == "TWD" ? "NT$"
                                                          : isoCurrencyCode;
    // Rounded to whole cents before splitting: 19.99 * 100 falls just short of 1999 in binary, and
    // cutting it off would lose a cent.
    const long long cents = std::llround(price * 100), fraction = cents % 100;
    const std::string whole = symbol + " " + Num::Grouped(std::to_string(cents / 100));
    // 4.05 gives fraction 5, which needs the extra zero for ".05"; 4.5 gives 50 and ".50"; 1200
    // gives 0 and no decimals.
    return fraction == 0 ? whole : whole + (fraction < 10 ? ".0" : ".") + std::to_string(fraction);
}

std::string IAPManager::GetPrice(int _shop_id) const {
    if (const auto product = Product(_shop_id))
        return StorePriceText(product->localizedPrice, product->isoCurrencyCode);
    const auto row = ShopRowOf(_shop_id);
    return row ? Num::MarkNum(row->price_amount) : "";
}
