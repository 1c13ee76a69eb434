/*
 * Takes over the game's HTTP requests and gives each one a routine, which rolls dice for delays
 * and faults. The constructor installs the hook, and the destructor takes it out again. A routine
 * hands the request on through onArrival, or sends it itself, and reports the outcome through End,
 * where onUnanswered hears of a missing answer before the game does.
 */
#include "Network.h"

#include "engine/World.h"

namespace {
struct RoutineOwner : Component {};
} // namespace

Network::Network(unsigned seed)
    : dice_(seed) {
    InterceptHttp([this](InterceptedRequest request) {
        if (!routineOwner_) routineOwner_ = &World::Persistent().NewChild("Network")->Add<RoutineOwner>();
        routineOwner_->Start(Transmit(this, std::move(request), pendingToken_));
    });
}

Network::~Network() { InterceptHttp({}); }

static std::string EndpointOf(const std::string& url) {
    return url.substr(url.find('/', url.find("//") + 2) + 1);
}

void Network::End(const InterceptedRequest& request, bool isAnswered) {
    if (!isAnswered && onUnanswered) onUnanswered(EndpointOf(request.url));
    request.end(isAnswered);
}

// The unnamed parameter lives as long as the routine, which is how IsIdle knows that a request is
// pending.
Routine Network::Transmit(Network* network, InterceptedRequest request, std::shared_ptr<char>) {
    Dice& dice = network->dice_;
    if (Clock::RealTime() < network->brokenUntil_) {
        co_await RealSeconds(dice.OneOf({0.0, 0.25, 5.0}));
        network->End(request, false);
        co_return;
    }
    const double percent = network->faultPercent;
    const Fault fault =
        dice.Percent(percent) ? dice.OneOf({Delayed, Lost, TimedOut, ReplyLost, Refused}) : None;
    const auto delay = [&] {
        const bool isSlow = fault == Delayed || dice.Percent(percent);
        return isSlow ? dice.OneOf({0.0, 0.25, 1.0, 4.0}) : 0;
    };
    if (const double there = delay()) co_await RealSeconds(there);
    if (fault == TimedOut) {
        network->End(request, false);
        co_await RealSeconds(dice.OneOf({0.125, 0.5, 2.0, 8.0}));
    }
    if (network->onArrival)
        network->onArrival(EndpointOf(request.url), fault, request.send);
    else
        request.send();
    // The game was told before the request arrived, so End must not run a second time.
    if (fault == TimedOut) co_return;
    if (const double back = delay()) co_await RealSeconds(back);
    network->End(request, fault != Lost && fault != ReplyLost);
}
