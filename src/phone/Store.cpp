/*
 * Sells a product by writing an order to a file and handing it to the listener, which ends it with
 * ConfirmPendingPurchase. Until then the order blocks another purchase of that product and is
 * reported again after each set-up. Initialize must come first, since a purchase without a
 * listener ends without a word. `buyer` must be set before orders are reported or made, as it is
 * part of their keys.
 */
#include "phone/Store.h"

#include "engine/Device.h"
#include "engine/File.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "phone/Answers.h"

#include <nlohmann/json.hpp>
#include <random>

static nlohmann::json ReadObject(const std::filesystem::path& file) {
    // Bad JSON gives a discarded value instead of an exception. That isn't an object, so it ends
    // up as an empty one, like a missing file.
    auto object = nlohmann::json::parse(ReadFile(file).value_or("{}"), nullptr, false);
    return object.is_object() ? object : nlohmann::json::object();
}

/// The file with the pending orders. They aren't in the preferences, which a logout clears.
static std::filesystem::path OrdersFile() { return Device::Folder() / "store-orders.json"; }

/// The key of a player's order in the file. Older orders have the product alone for a key, and go to whoever
/// plays.
static std::string OrderKey(const std::string& product, const std::string& buyer) {
    return product + " " + buyer;
}

static std::string StoreAnswer() { return PhoneAnswer("store", "bought"); }

/// A new random id. The game's random numbers won't do: their seed may be the same in the next run.
static std::string NewOrderId() {
    std::random_device random;
    return "order-" + std::to_string(random()) + "-" + std::to_string(random());
}

Store& Store::Ins() { return Single<Store>(); }
void Store::OnCreate() { World::MakePersistent(object()); }

void Store::Initialize(Listener& listener, std::vector<std::string> products) {
    listener_ = &listener;
    products_ = std::move(products);
    // Ends a set-up that is still waiting, so that calling Initialize again doesn't report
    // everything twice.
    setUp_.Stop();
    setUp_ = Start(SetUp());
}

Routine Store::SetUp() {
    co_await RealSeconds(0.3);
    // The reference is weak, and the listener may have been destroyed during the wait.
    if (!listener_) co_return;
    if (StoreAnswer() == "failed") co_return listener_->OnInitializeFailed();
    listener_->OnInitialized(*this);
    ReportPendingOrders();
}

void Store::ReportPendingOrders() {
    // The file is read anew for each product, so the listener may confirm an order within this
    // call. It must not call Initialize there, which would replace the list being walked.
    for (const std::string& product : products_)
        if (const auto order = PendingOrder(product)) listener_->ProcessPurchase(product, *order);
}

std::optional<Store::Product> Store::WithID(const std::string& product) const {
    static const nlohmann::json prices = ReadObject("settings/store.json");
    if (std::ranges::find(products_, product) == products_.end()) return {};
    return Product{.id = product,
                   .localizedPrice = prices.value(product, prices.value("others", 0.0)),
                   .isoCurrencyCode = prices.value("currency", ""),
                   .availableToPurchase = StoreAnswer() != "unavailable"};
}

void Store::InitiatePurchase(const std::string& product) { Start(Sell(product)); }

// Takes the product by value, because the routine goes on after the caller's string may be gone.
Routine Store::Sell(std::string product) {
    co_await RealSeconds(0.3);
    if (!listener_) co_return;
    if (PendingOrder(product)) co_return listener_->OnPurchaseFailed(product, Failure::DuplicateTransaction);
    const std::string answer = StoreAnswer();
    if (answer == "cancelled") co_return listener_->OnPurchaseFailed(product, Failure::UserCancelled);

    const std::string order = NewOrderId();
    nlohmann::json orders = ReadObject(OrdersFile());
    orders[OrderKey(product, buyer)] = order;
    // The order is in the file before the listener hears of it, so one that is cut off here is
    // reported at the next set-up.
    if (answer == "bought" && WriteFile(OrdersFile(), orders.dump(), true))
        listener_->ProcessPurchase(product, order);
    else
        listener_->OnPurchaseFailed(product, Failure::PaymentDeclined);
}

std::optional<std::string> Store::PendingOrder(const std::string& product) const {
    const nlohmann::json orders = ReadObject(OrdersFile());
    for (const std::string& key : {OrderKey(product, buyer), product}) {
        const auto order = orders.find(key);
        if (order != orders.end() && order->is_string()) return order->get<std::string>();
    }
    return {};
}

void Store::ConfirmPendingPurchase(const std::string& product) {
    nlohmann::json orders = ReadObject(OrdersFile());
    // Tries the keys in the same order as PendingOrder and stops at the first one erased, so an
    // older order under the product alone stays for its own confirmation.
    const bool isPending = orders.erase(OrderKey(product, buyer)) || orders.erase(product);
    if (isPending && !WriteFile(OrdersFile(), orders.dump()))
        LogError("the store couldn't confirm " + product);
}
