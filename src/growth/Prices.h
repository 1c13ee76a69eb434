#pragma once

#include "core/state/Num.h"

/// Multiplies a value by a factor, `times` times. Each time it grows by 1 at least.
BigInteger Grown(BigInteger value, float factor, int times);

/// A value that grows by a factor from level to level. Computed values are cached.
class LevelValues {
public:
    /// Returns whether something differs from before. If so, the cached values are dropped.
    bool Set(const BigInteger& first, float factor);
    /// The value after this many steps; 0 gives the first one.
    const BigInteger& At(int step);

private:
    std::vector<BigInteger> values_;
    float factor_ = 1;
};

/// The prices of the next levels. Each is `factor` times as high as the one before, and discounts then lower
/// each by itself. Screens ask for up to a thousand levels whenever a coin comes in, so the sums are cached.
class LevelPrices {
public:
    /// `next` is the price of the next level without discounts. Drops the cached sums if anything has
    /// changed.
    void Set(const BigInteger& next, float factor, const Num::Percent& discount,
             const Num::Percent& secondDiscount = Num::Percent(0));
    /// Whether the first price is known. Until then nothing is for sale.
    bool Known() const { return !totals_.empty(); }
    /// The total price of the next `levels` levels.
    BigInteger Total(int levels);
    /// How many levels the balance pays for, `max` at most.
    int PayableLevels(const BigInteger& balance, int max);

private:
    LevelValues prices_; // without discounts
    Num::Percent discount_{0};
    Num::Percent secondDiscount_{0};
    std::vector<BigInteger> totals_; // the price of the next 0, 1, 2... levels
};
