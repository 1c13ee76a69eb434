#pragma once

#include "Dice.h"
#include "engine/Clock.h"
#include "engine/HttpDetour.h"
#include "engine/Object.h"

/// The way between the game and its server. For as long as this lives, all requests pass here one by one and
/// in game time, and some of them meet with a mishap.
class Network {
public:
    explicit Network(unsigned seed);
    ~Network();

    /// What is given up arrives all the same, after the game has gone on without an answer.
    enum Mishap { None, Delayed, Lost, GivenUp, ReplyLost, Refused };
    double mishapPercent = 0;
    /// Nothing gets through for so long.
    void Break(double seconds) { brokenUntil_ = Clock::Real() + seconds; }
    /// Has to call `send`, unless the request is lost on its way there.
    std::function<void(const std::string& endpoint, Mishap, const std::function<void()>& send)> onArrival;

    /// Is called when the game is about to go on without an answer.
    std::function<void(const std::string& endpoint)> onUnanswered;

    bool IsQuiet() const { return traveller_.use_count() == 1; }

private:
    void End(const HttpErrand& errand, bool isAnswered);
    static Routine Carry(Network* network, HttpErrand errand, std::shared_ptr<char> traveller);

    Dice dice_;
    double brokenUntil_ = 0;
    Ref<Component> carrier_;                                     // what is under way ends with the program
    std::shared_ptr<char> traveller_ = std::make_shared<char>(); // each request holds it
};
