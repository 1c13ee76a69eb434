#pragma once

#include "Dice.h"
#include "engine/Object.h"

#include <deque>
#include <map>
#include <optional>

/// All that the player has seen and could touch, by path, and how often it has. The player goes by turns to a
/// button that it has tapped least, through the doors by which it once came there, and looks around where it
/// is.
class Buttons {
public:
    struct Choice {
        std::string path;
        Vec2 point;
    };
    /// One that a finger reaches now, scrolled into view. None while nothing can be touched.
    std::optional<Choice> Choose(Dice& dice);
    /// The same without any preference, for getting out of somewhere.
    static std::optional<Choice> ChooseAny(Dice& dice);
    /// The next choices are the buttons whose paths end like these, as long as each shows soon enough.
    void Follow(std::deque<std::string> way);
    /// Whether no door to the player's aim was in sight at the last choice.
    bool IsAstray() const { return aim_ && !sawDoor_ && way_.empty(); }

    /// Whether any at this path or below it was tapped.
    bool WasTappedIn(const std::string& path) const;

private:
    struct Button {
        int taps = 0;
        int aims = 0;           // some can't be found again
        Button* door = nullptr; // after whose tap it was first seen
    };
    Button& Know(const std::string& path);
    void UpdateAim(Dice& dice);
    /// How many doors lie between a button and the aim; none if it isn't on the way.
    std::optional<int> StepsToAim(const Button* button) const;
    void NoteTap(const Object& object);
    /// What shows, the first choice first.
    std::multimap<double, Object*> Ranked(Dice& dice);

    std::map<std::string, Button> known_;
    Button* last_ = nullptr;
    Button* aim_ = nullptr;
    bool sawDoor_ = false;
    int patience_ = 0;               // choices until the next aim
    std::deque<Ref<Object>> atHand_; // where the last taps went: some rows want two choices and then a start
    std::deque<std::string> way_;    // how the paths of the next taps end
};
