#pragma once

#include <initializer_list>
#include <random>

/// Random numbers of the test's own, so that those of the game stay the same.
struct Dice {
    std::mt19937 generator;

    explicit Dice(unsigned seed)
        : generator(seed) {}

    double Between(double from, double to) { return std::uniform_real_distribution(from, to)(generator); }
    bool Percent(double chance) { return Between(0, 100) < chance; }
    template <class T> T OneOf(std::initializer_list<T> all) { return all.begin()[generator() % all.size()]; }
};
