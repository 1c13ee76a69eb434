#pragma once

#include "Belongings.h"
#include "Buttons.h"
#include "GameTest.h"
#include "Network.h"

#include <deque>

/// The random numbers and the network, which have to be there before the game first starts.
struct SeededWorld {
    explicit SeededWorld(unsigned seed);

    Dice dice;
    Network network;
};

/// Plays the real game at random while network and phone misbehave. The same start and seed give the same
/// play.
class MonkeyPlayer : private SeededWorld, public GameTest {
public:
    MonkeyPlayer(const std::string& start, unsigned seed);
    ~MonkeyPlayer() override;

    /// Plays this many steps with faults, and then runs the checks without any.
    void PlayStretch(int steps);
    /// Logs how much was played, and the screens and endpoints that were never reached.
    void Report();

private:
    // ---- MonkeyPlayer.cpp
    void Act();
    void TapOrHold(const std::optional<Buttons::Choice>& choice);
    void TypeSomething();
    void Scroll();
    void Back();
    void GoAway();
    void StartAgain(TimeSpan away);
    void TrackOfflineTime();
    void CheckOfflineTime();
    void ChangeFaults();
    void OnArrival(const std::string& endpoint, Network::Fault fault, const std::function<void()>& send);
    void LogStep(const std::string& step);
    std::string LastSteps() const;

    // ---- Checks.cpp
    void CheckErrorsAndBalances();
    void NavigateTo(const std::string& goal, const std::function<bool()>& isThere);
    bool IsAtTheBattle();
    void CheckBattleAndBackKey();
    void CheckMail();
    void CheckNewLogin();
    void WaitUntilIdle();
    /// Ends the play with an error.
    [[noreturn]] void Abort(const std::string& why);

    const std::string name_; // start and seed
    const double begin_ = Clock::RealTime();
    int steps_ = 0;
    int expectedErrors_ = 0; // logged errors that faults are about to cause
    std::deque<std::string> lastSteps_;
    Buttons buttons_;
    bool dayHasBegun_ = false; // since the last check
    // Seconds away since the last check, how many of them were paid, and how many are still owed.
    int away_ = 0, paid_ = 0, owed_ = 0;
    int awayPlayer_ = 0;
};
