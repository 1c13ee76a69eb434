#pragma once

#include "Dice.h"
#include "engine/Object.h"

#include <deque>
#include <map>
#include <optional>

/// All buttons that the player has seen, by path, and how often each was tapped. The player either heads for
/// a button that was hardly tapped yet, by the buttons through which it was first reached, or tries out those
/// in sight.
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
    /// The next choices are the buttons whose paths end like these, as long as each shows soon enough.
    void Follow(std::deque<std::string> way);
    /// Whether no button on the way to the player's aim was in sight at the last choice.
    bool IsAstray() const { return aim_ && !sawDoor_ && way_.empty(); }

    /// Whether a button at this path or below it was tapped.
    bool WasTappedIn(const std::string& path) const;

private:
    struct Button {
        int taps = 0;
        int aims = 0;           // how often it was the aim, as some can't be found again
        Button* door = nullptr; // the button after whose tap this one was first seen
    };
    Button& Know(const std::string& path);
    void UpdateAim(Dice& dice);
    /// How many buttons lie between this one and the aim; none if it isn't on the way.
    std::optional<int> StepsToAim(const Button* button) const;
    void NoteTap(const Object& object);
    /// The buttons that show, in the order in which the player would choose them.
    std::multimap<double, Object*> Ranked(Dice& dice);

    std::map<std::string, Button> known_;
    Button* last_ = nullptr;
    Button* aim_ = nullptr;
    bool sawDoor_ = false;
    int patience_ = 0;                   // choices until the next aim
    std::deque<WeakRef<Object>> atHand_; // parents of the last buttons: some rows need several taps
    std::deque<std::string> way_;        // the ends of the next taps' paths
};
