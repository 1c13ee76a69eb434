#pragma once

#include "Dice.h"
#include "engine/Clock.h"
#include "engine/InterceptHttp.h"
#include "engine/Object.h"

/// Stands between the game and its server. For as long as this exists, all requests pass through it one by
/// one and in game time, and something goes wrong with some of them.
class Network {
public:
    explicit Network(unsigned seed);
    ~Network();

    /// What can happen to a request. One that is given up still arrives, but after the game has gone on
    /// without an answer.
    enum Mishap { None, Delayed, Lost, GivenUp, ReplyLost, Refused };
    double mishapPercent = 0;
    /// Lets nothing through for so many seconds.
    void Break(double seconds) { brokenUntil_ = Clock::RealTime() + seconds; }
    /// Called when a request arrives at the server. Has to call `send`, unless the request is to be lost.
    std::function<void(const std::string& endpoint, Mishap, const std::function<void()>& send)> onArrival;

    /// Called when the game is about to go on without an answer.
    std::function<void(const std::string& endpoint)> onUnanswered;

    bool IsQuiet() const { return traveller_.use_count() == 1; }

private:
    void End(const InterceptedRequest& errand, bool isAnswered);
    static Routine Carry(Network* network, InterceptedRequest errand, std::shared_ptr<char> traveller);

    Dice dice_;
    double brokenUntil_ = 0;
    WeakRef<Component> carrier_; // owns the routines of the requests, which end with the program
    std::shared_ptr<char> traveller_ = std::make_shared<char>(); // held by each request that is under way
};
