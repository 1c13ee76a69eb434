#pragma once

#include "core/state/ClickBlock.h"
#include "phone/Store.h"

#include <optional>

/// Products that are paid in the phone's store. The store keeps an order until the server has booked it, so
/// what was paid can't get lost. A screen buys like this:
///
///     IAPManager::Ins().Purchase(shop_id, {this, [=, this](const std::string& order) {
///         IAPManager::Ins().BookOrder(shop_id, order, {this, &ShopRow::OnBought});
///     }});
class IAPManager : public Store::Listener {
public:
    using OrderAction = Callback<const std::string&>;

    static IAPManager& Ins();
    void OnCreate() override;

    /// Connects to the store. Harmless if it is ready already.
    void InitIAP();
    /// Books what this player has paid for and not got yet. Called at each login, as the login before may
    /// have ended before its order was booked.
    void BookPendingOrders();
    bool IsInitialized() const { return bool(storeController); }

    /// Asks the store for the purchase, and blocks the taps until it has answered. The action gets the order;
    /// it is dropped when nothing was bought.
    void Purchase(int productId, OrderAction _SuccessAction);
    /// Sends an order to the server, and confirms it with the store if that has booked it (result 1).
    void BookOrder(int _product_id, const std::string& _order, Callback<int> end, bool isJustMade = true);
    /// Confirms the order with the store. Only to be called once the server has booked it.
    void ConsumeProduct(int _product_id);
    /// Posts the events for the equipment and the costumes that this product has brought.
    void CheckRefresh(int _product_id);
    /// The store's price; for a product that it doesn't know, the price in the shop's table.
    std::string GetPrice(int _shop_id) const;

    void OnInitializeFailed() override {} // purchases then say that the store can't be reached
    void ProcessPurchase(const std::string& product, const std::string& order) override;
    void OnPurchaseFailed(const std::string& product, Store::Failure reason) override;
    void OnInitialized(Store& store) override { storeController = &store; }

private:
    std::optional<Store::Product> Product(int shop_id) const;
    void CoRecieptCheck(int _product_id, const std::string& _order);

    WeakRef<Store> storeController;
    OrderAction SuccessAction; // for one order of the product `purchasing`
    int purchasing = 0;
    std::optional<ClickBlock> storeAsks;
};

/// A price such as "¥ 1,200" or "USD 4.99".
std::string StorePriceText(double price, const std::string& isoCurrencyCode);
