#pragma once

#include "core/state/ClickBlock.h"
#include "engine/ui/TouchArea.h"

#include <memory>

// What must wait for a request, a question or an advert. It is tied to the life of the end callback, so it
// ends on every way out: just before the callback runs, or when that is dropped because the question was
// refused or answered with no, the advert was closed early, or the request was never sent.
//
//     calls.BuyCostume(id, price, ButtonOffUntil(*button, this, &CostumeCtr::Bought));

/// Becomes whichever kind of Call its receiver takes.
template <class Owner, class Handler> struct WaitingCall {
    std::shared_ptr<void> held;
    Owner* owner;
    Handler handler; // an operation of the owner, or any other code

    template <class... Args> operator Call<Args...>() && {
        const auto holder = std::make_shared<std::shared_ptr<void>>(std::move(held));
        return {owner, [holder, end = Call<Args...>(owner, std::move(handler))](Args... args) {
                    holder->reset();
                    end(args...);
                }};
    }
};

/// The button takes no taps meanwhile, whatever SetTouchable says.
template <class Owner, class Handler> auto ButtonOffUntil(Object& button, Owner* owner, Handler handler) {
    return WaitingCall<Owner, Handler>{button.Get<TouchArea>()->KeepOff(), owner, std::move(handler)};
}

/// Nothing at all takes taps meanwhile.
template <class Owner, class Handler> auto ClicksBlockedUntil(Owner* owner, Handler handler) {
    return WaitingCall<Owner, Handler>{std::make_shared<ClickBlock>(), owner, std::move(handler)};
}

/// For an action that several buttons begin, and of which only one may run:
///
///     if (claim) return;
///     calls.Claim(id, claim.Until(this, &GiftCtr::Claimed));
class UnderWay {
public:
    explicit operator bool() const { return !running_.expired(); }

    template <class Owner, class Handler> auto Until(Owner* owner, Handler handler) {
        auto held = std::make_shared<char>();
        running_ = held;
        return WaitingCall<Owner, Handler>{std::move(held), owner, std::move(handler)};
    }

private:
    std::weak_ptr<void> running_;
};
