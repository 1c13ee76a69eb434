#pragma once

#include <compare>
#include <concepts>
#include <gmp.h>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

/// A whole number of any size. Division truncates toward zero.
class BigInteger {
public:
    BigInteger() { mpz_init(value_); }
    BigInteger(std::integral auto number) { mpz_init_set_si(value_, long(number)); }
    BigInteger(const BigInteger& other) { mpz_init_set(value_, other.value_); }
    BigInteger(BigInteger&& other) noexcept
        : BigInteger() {
        mpz_swap(value_, other.value_);
    }
    ~BigInteger() { mpz_clear(value_); }

    BigInteger& operator=(const BigInteger& other) {
        mpz_set(value_, other.value_);
        return *this;
    }
    BigInteger& operator=(BigInteger&& other) noexcept {
        mpz_swap(value_, other.value_);
        return *this;
    }

    /// Reads decimal digits with an optional sign; none for any other text.
    static std::optional<BigInteger> Parse(std::string_view decimal);
    /// As Parse, but throws for a text that is no whole number.
    static BigInteger FromText(std::string_view decimal);
    /// The whole part of a floating-point number; throws for an infinity or a not-a-number.
    static BigInteger Truncate(double number);

    /// Decimal digits, with a leading "-" for a negative number.
    std::string Text() const;

    /// These throw std::overflow_error where the number does not fit.
    explicit operator int() const;
    explicit operator long() const;
    explicit operator double() const;
    explicit operator float() const { return float(double(*this)); }

    BigInteger& operator+=(const BigInteger& other) { return *this = *this + other; }
    BigInteger& operator-=(const BigInteger& other) { return *this = *this - other; }
    BigInteger& operator*=(const BigInteger& other) { return *this = *this * other; }
    BigInteger& operator/=(const BigInteger& other) { return *this = *this / other; }
    BigInteger& operator*=(std::integral auto factor) {
        mpz_mul_si(value_, value_, long(factor));
        return *this;
    }
    BigInteger& operator/=(std::integral auto divisor) {
        DivideBy(long(divisor));
        return *this;
    }

    BigInteger operator-() const;
    friend BigInteger operator+(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator-(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator*(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator/(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator%(const BigInteger& a, const BigInteger& b);

    // The same with a plain number, without making a big one of it first.
    friend BigInteger operator*(const BigInteger& a, std::integral auto b) {
        BigInteger result;
        mpz_mul_si(result.value_, a.value_, long(b));
        return result;
    }
    friend BigInteger operator/(BigInteger a, std::integral auto b) {
        a /= b;
        return a;
    }

    friend bool operator==(const BigInteger& a, const BigInteger& b) {
        return mpz_cmp(a.value_, b.value_) == 0;
    }
    friend std::strong_ordering operator<=>(const BigInteger& a, const BigInteger& b) {
        return mpz_cmp(a.value_, b.value_) <=> 0;
    }
    friend bool operator==(const BigInteger& a, std::integral auto b) {
        return mpz_cmp_si(a.value_, long(b)) == 0;
    }
    friend std::strong_ordering operator<=>(const BigInteger& a, std::integral auto b) {
        return mpz_cmp_si(a.value_, long(b)) <=> 0;
    }
    friend std::ostream& operator<<(std::ostream& stream, const BigInteger& number);

private:
    void DivideBy(long divisor);

    mpz_t value_;
};
