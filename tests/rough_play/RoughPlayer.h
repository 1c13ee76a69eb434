#pragma once

#include "Belongings.h"
#include "Buttons.h"
#include "GameTest.h"
#include "Network.h"

#include <deque>

/// The player's dice and the network are there before the game first starts.
struct SeededWorld {
    explicit SeededWorld(unsigned seed);

    Dice dice;
    Network network;
};

/// Plays the real game at random while network and phone misbehave. The same start and seed give the same
/// play.
class RoughPlayer : private SeededWorld, public GameTest {
public:
    RoughPlayer(const std::string& start, unsigned seed);
    ~RoughPlayer() override;

    /// So many steps with faults, and then the checks without.
    void PlayStretch(int steps);
    /// How much was played, and the screens and endpoints that it never reached.
    void Report();

private:
    // ---- RoughPlayer.cpp
    void Act();
    void TapRoughly(const std::optional<Buttons::Choice>& choice);
    void TypeSomething();
    void Scroll();
    void Back();
    void GoAway();
    void StartAgain(TimeSpan away);
    void NoteAbsence();
    void CheckAbsence();
    void ChangeFaults();
    void Arrive(const std::string& endpoint, Network::Mishap mishap, const std::function<void()>& send);
    void Note(const std::string& step);
    std::string LastSteps() const;

    // ---- Checks.cpp
    void CheckErrorsAndBalances();
    void FindWayTo(const std::string& goal, const std::function<bool()>& isThere);
    bool IsAtTheBattle();
    void CheckWayBack();
    void CheckMail();
    void CheckNewLogin();
    void WaitForQuiet();
    /// Ends the play.
    [[noreturn]] void GiveUp(const std::string& why);

    const std::string name_; // start and seed
    const double begin_ = Clock::Real();
    int steps_ = 0;
    int errorsDue_ = 0; // lines that faults are about to cause
    std::deque<std::string> lastSteps_;
    Buttons buttons_;
    bool dayHasBegun_ = false; // since the last check
    // Seconds away since the last check, and how many of them were paid.
    int away_ = 0, paid_ = 0, owed_ = 0;
    int awayPlayer_ = 0;
};
