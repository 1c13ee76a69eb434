#include "Network.h"

#include "engine/World.h"

namespace {
struct Carrier : Component {};
} // namespace

Network::Network(unsigned seed)
    : dice_(seed) {
    InterceptHttp([this](InterceptedRequest errand) {
        if (!carrier_) carrier_ = &World::Persistent().NewChild("Network")->Add<Carrier>();
        carrier_->Start(Carry(this, std::move(errand), traveller_));
    });
}

Network::~Network() { InterceptHttp({}); }

static std::string EndpointOf(const std::string& url) {
    return url.substr(url.find('/', url.find("//") + 2) + 1);
}

void Network::End(const InterceptedRequest& errand, bool isAnswered) {
    if (!isAnswered && onUnanswered) onUnanswered(EndpointOf(errand.url));
    errand.end(isAnswered);
}

Routine Network::Carry(Network* network, InterceptedRequest errand, std::shared_ptr<char>) {
    Dice& dice = network->dice_;
    if (Clock::RealTime() < network->brokenUntil_) {
        co_await RealSeconds(dice.OneOf({0.0, 0.25, 5.0}));
        network->End(errand, false);
        co_return;
    }
    const double percent = network->mishapPercent;
    const Mishap mishap =
        dice.Percent(percent) ? dice.OneOf({Delayed, Lost, GivenUp, ReplyLost, Refused}) : None;
    const auto delay = [&] {
        const bool isSlow = mishap == Delayed || dice.Percent(percent);
        return isSlow ? dice.OneOf({0.0, 0.25, 1.0, 4.0}) : 0;
    };
    if (const double there = delay()) co_await RealSeconds(there);
    if (mishap == GivenUp) {
        network->End(errand, false);
        co_await RealSeconds(dice.OneOf({0.125, 0.5, 2.0, 8.0}));
    }
    if (network->onArrival)
        network->onArrival(EndpointOf(errand.url), mishap, errand.send);
    else
        errand.send();
    if (mishap == GivenUp) co_return;
    if (const double back = delay()) co_await RealSeconds(back);
    network->End(errand, mishap != Lost && mishap != ReplyLost);
}
