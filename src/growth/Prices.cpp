/*
 * Computes prices that grow by a factor, and caches both the single values and their discounted
 * sums. LevelPrices takes full prices from LevelValues and extends its sums only as far as a
 * question needs.
 */
#include "growth/Prices.h"

#include <algorithm>

BigInteger Grown(BigInteger value, float factor, int times) {
    // A count of zero or less returns the value unchanged; callers pass negative counts.
    for (int i = 0; i < times; ++i) value = Num::MultiplyRound(value, factor);
    return value;
}

// ---- values

bool LevelValues::Set(const BigInteger& first, float factor) {
    if (!values_.empty() && values_.front() == first && factor_ == factor) return false;
    values_ = {first};
    factor_ = factor;
    return true;
}

const BigInteger& LevelValues::At(int step) {
    while (int(values_.size()) <= step) values_.push_back(Num::MultiplyRound(values_.back(), factor_));
    // The reference holds only until the cache grows or is reset.
    return values_[step];
}

// ---- prices

void LevelPrices::Set(const BigInteger& next, float factor, const Num::Percent& discount,
                      const Num::Percent& secondDiscount) {
    // Set stands first so that a new price or factor is stored even if the discounts differ too.
    if (!prices_.Set(next, factor) && discount_.raise == discount.raise &&
        secondDiscount_.raise == secondDiscount.raise)
        return;
    discount_ = discount;
    secondDiscount_ = secondDiscount;
    totals_ = {0};
}

BigInteger LevelPrices::Total(int levels) {
    while (int(totals_.size()) <= levels) {
        const BigInteger& full = prices_.At(int(totals_.size()) - 1);
        const BigInteger price = Num::ReduceValue(Num::ReduceValue(full, discount_), secondDiscount_);
        totals_.push_back(std::max<BigInteger>(totals_.back() + price, 1)); // nothing is free
    }
    return totals_[levels];
}

int LevelPrices::PayableLevels(const BigInteger& balance, int max) {
    if (!Known() || max < 1) return 0;
    while (int(totals_.size()) <= max && totals_.back() <= balance) Total(int(totals_.size()));
    // With sums 0, 10, 21, 33 and a balance of 25, the first sum above the balance is 33, two
    // places after `first`, so 2 levels are payable. Sums beyond `max`, cached by earlier calls,
    // stay out of the search.
    const auto first = totals_.begin() + 1;
    const auto end = totals_.begin() + std::min(int(totals_.size()), max + 1);
    return int(std::upper_bound(first, end, balance) - first);
}
