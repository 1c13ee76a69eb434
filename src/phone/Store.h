#pragma once

#include "engine/Object.h"

#include <optional>
#include <string>
#include <vector>

/// The phone's store, for products that can be bought again and again. An order stays pending until the game
/// confirms it, also after a restart of the program. Only its buyer gets to see it.
///
/// Here nothing is charged, and the prices are those of settings/store.json. "store" in "phone.json" may be
/// "bought", "cancelled", "declined", "unavailable" or "failed" (the set-up).
class Store : public Component {
public:
    struct Product {
        std::string id;
        double localizedPrice = 0;
        std::string isoCurrencyCode;
        bool availableToPurchase = false;
    };
    enum class Failure { UserCancelled, PaymentDeclined, DuplicateTransaction };

    class Listener : public Component {
    public:
        virtual void OnInitializeFailed() = 0;
        /// Called after a purchase, and by ReportPendingOrders.
        virtual void ProcessPurchase(const std::string& product, const std::string& order) = 0;
        virtual void OnPurchaseFailed(const std::string& product, Failure reason) = 0;
        virtual void OnInitialized(Store& store) = 0;
    };

    static Store& Ins();
    void OnCreate() override;

    /// The signed-in player. Orders of other players are left out; older orders, which name nobody, count as
    /// this player's.
    std::string buyer;

    /// Sets the store up, and then reports the pending orders.
    void Initialize(Listener& listener, std::vector<std::string> products);
    void ReportPendingOrders();
    /// The product with this id; none if it wasn't registered with Initialize.
    std::optional<Product> WithID(const std::string& product) const;
    void InitiatePurchase(const std::string& product);
    std::optional<std::string> PendingOrder(const std::string& product) const;
    void ConfirmPendingPurchase(const std::string& product);

private:
    Routine SetUp();
    Routine Sell(std::string product);

    WeakRef<Listener> listener_;
    std::vector<std::string> products_;
    RoutineHandle setUp_;
};
