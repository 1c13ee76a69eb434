#pragma once

#include "Dice.h"
#include "engine/Object.h"

#include <deque>
#include <map>
#include <optional>

/// Chooses what to tap next. Knows all buttons that were ever shown, by path, and how often each was tapped.
/// The choice either leads to a target, a button that was hardly tapped yet, by the buttons through which it
/// was first reached, or falls on any button that shows.
class Buttons {
public:
    struct Choice {
        std::string path;
        Vec2 point;
    };
    /// Chooses a button that a finger can reach now, and scrolls it into view. None while nothing can be
    /// touched.
    std::optional<Choice> Choose(Dice& dice);
    /// Chooses any button that a finger can reach now, to get out of where the player is.
    static std::optional<Choice> ChooseAny(Dice& dice);
    /// Makes the next choices the buttons whose paths end like these, one after the other. Gives up when the
    /// whole route takes more than 30 choices.
    void Follow(std::deque<std::string> route);
    /// Whether no button on the way to the target showed at the last choice.
    bool HasLostTarget() const { return target_ && !sawOpener_ && route_.empty(); }

    /// Whether a button at this path or below it was tapped.
    bool WasTappedIn(const std::string& path) const;

private:
    struct Button {
        int taps = 0;
        int timesTargeted = 0;    // some targets can't be found again
        Button* opener = nullptr; // the button after whose tap this one was first seen
    };
    Button& FindOrAdd(const std::string& path);
    void UpdateTarget(Dice& dice);
    /// How many taps lie between this button and the target; none if it isn't on the way.
    std::optional<int> StepsToTarget(const Button* button) const;
    void RecordTap(const Object& object);
    /// The buttons that show, in the order in which the player would choose them.
    std::multimap<double, Object*> Ranked(Dice& dice);

    std::map<std::string, Button> known_;
    Button* lastTapped_ = nullptr;
    Button* target_ = nullptr;
    bool sawOpener_ = false;
    int choicesLeft_ = 0;                       // choices until the next target
    std::deque<WeakRef<Object>> recentParents_; // of the last buttons: some rows need several taps
    std::deque<std::string> route_;             // the ends of the next buttons' paths
};
