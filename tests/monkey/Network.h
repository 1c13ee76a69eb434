#pragma once

#include "Dice.h"
#include "engine/Clock.h"
#include "engine/InterceptHttp.h"
#include "engine/Object.h"

/// Stands between the game and its server. While this exists, it passes on the requests one by one, after
/// delays by Clock::RealTime(), and something goes wrong with some of them.
class Network {
public:
    explicit Network(unsigned seed);
    ~Network();

    /// What can go wrong with a request. One that times out still arrives, but after the game has gone on
    /// without an answer.
    enum Fault { None, Delayed, Lost, TimedOut, ReplyLost, Refused };
    double faultPercent = 0;
    /// Lets no request through for this many seconds.
    void Break(double seconds) { brokenUntil_ = Clock::RealTime() + seconds; }
    /// Called when a request arrives at the server. Has to call `send`, unless the request is to be lost.
    std::function<void(const std::string& endpoint, Fault, const std::function<void()>& send)> onArrival;
    /// Called when the game is about to go on without an answer.
    std::function<void(const std::string& endpoint)> onUnanswered;

    bool IsIdle() const { return pendingToken_.use_count() == 1; }

private:
    void End(const InterceptedRequest& request, bool isAnswered);
    static Routine Transmit(Network* network, InterceptedRequest request, std::shared_ptr<char> pendingToken);

    Dice dice_;
    double brokenUntil_ = 0;
    WeakRef<Component> routineOwner_; // owns the routines of the requests, which end with the program
    std::shared_ptr<char> pendingToken_ = std::make_shared<char>(); // copied by each pending request
};
