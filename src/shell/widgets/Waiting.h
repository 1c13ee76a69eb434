#pragma once

#include "core/state/ClickBlock.h"
#include "engine/ui/TouchArea.h"

#include <memory>

// Disables buttons while a request, a dialog or an advert is pending. They are enabled again with the end
// callback: just before it runs, or when it is dropped because the dialog was refused or answered with no,
// the advert was closed early, or the request was never sent.
//
//     calls.BuyCostume(id, price, DisableButtonUntil(*button, this, &CostumeCtr::OnBought));

/// Keeps `held` alive until the end callback is about to run, or is dropped. It converts to a Callback with
/// any arguments.
template <class Owner, class Handler> struct WaitingCallback {
    std::shared_ptr<void> held;
    Owner* owner;
    Handler handler; // a member function of the owner, or any other callable

    template <class... Args> operator Callback<Args...>() && {
        const auto holder = std::make_shared<std::shared_ptr<void>>(std::move(held));
        return {owner, [holder, end = Callback<Args...>(owner, std::move(handler))](Args... args) {
                    holder->reset();
                    end(args...);
                }};
    }
};

/// Makes the button ignore taps until the callback runs or is dropped, whatever SetTouchable says.
template <class Owner, class Handler> auto DisableButtonUntil(Object& button, Owner* owner, Handler handler) {
    return WaitingCallback<Owner, Handler>{button.Get<TouchArea>()->BlockTaps(), owner, std::move(handler)};
}

/// Blocks all taps until the callback runs or is dropped.
template <class Owner, class Handler>
auto BlockClicksUntil(Owner* owner, Handler handler, ClickBlock::Reason reason = ClickBlock::Waiting) {
    return WaitingCallback<Owner, Handler>{std::make_shared<ClickBlock>(reason), owner, std::move(handler)};
}

/// Guards an action that several buttons can begin, but that may run only once at a time:
///
///     if (claim) return;
///     calls.Claim(id, claim.Until(this, &GiftCtr::OnClaimed));
class Pending {
public:
    explicit operator bool() const { return !running_.expired(); }

    template <class Owner, class Handler> auto Until(Owner* owner, Handler handler) {
        auto held = std::make_shared<char>();
        running_ = held;
        return WaitingCallback<Owner, Handler>{std::move(held), owner, std::move(handler)};
    }

private:
    std::weak_ptr<void> running_;
};
