#pragma once

#include "core/state/Num.h"

/// A value that has grown by a factor so many times, each time by 1 at least.
BigInteger Grown(BigInteger value, float factor, int times);

/// A value that grows from level to level. What has been reckoned is kept.
class LevelValues {
public:
    /// Begins anew, and says so, when something differs from before.
    bool Set(const BigInteger& first, float factor);
    /// 0 gives the first one.
    const BigInteger& At(int step);

private:
    std::vector<BigInteger> values_;
    float factor_ = 1;
};

/// What the levels ahead cost: the server names the price of the next one, each further one costs the last
/// one's price times a factor, and discounts lower each price by itself. Screens ask for up to a thousand
/// levels at every coin that comes in, so what has been reckoned is kept and only added to.
class LevelPrices {
public:
    /// Begins anew when something differs from before.
    void Set(const BigInteger& next, float factor, const Num::Percent& discount,
             const Num::Percent& secondDiscount = Num::Percent(0));
    /// Nothing is for sale before the first price is known.
    bool Known() const { return !totals_.empty(); }
    /// Of the next so many levels together.
    BigInteger Total(int levels);
    /// How many levels this much pays for, `most` at most.
    int Payable(const BigInteger& balance, int most);

private:
    LevelValues prices_; // without discounts
    Num::Percent discount_{0};
    Num::Percent secondDiscount_{0};
    std::vector<BigInteger> totals_; // of no level, of one, of two...
};
