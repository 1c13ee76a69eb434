#pragma once

#include "Dice.h"
#include "engine/Object.h"

#include <deque>
#include <map>
#include <optional>

/// All that the player has seen and could touch, by path, and how often it has.
class Buttons {
public:
    struct Choice {
        std::string path;
        Vec2 point;
    };
    /// One that a finger reaches now, scrolled into view: most likely the one that has had the fewest taps
    /// for what lies behind it. None while nothing can be touched.
    std::optional<Choice> Choose(Dice& dice);

    /// Whether any at this path or below it was tapped.
    bool WasTappedIn(const std::string& path) const;

private:
    struct Button {
        int taps = 0;
        Button* door = nullptr; // after whose tap it was first seen
        int behind = 0;         // how many were found through this one
    };
    Button& Know(const std::string& path);

    std::map<std::string, Button> known_;
    Button* last_ = nullptr;
    std::deque<Ref<Object>> atHand_; // where the last taps went: some rows want two choices and then a start
};
