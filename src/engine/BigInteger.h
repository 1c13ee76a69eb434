#pragma once

#include <compare>
#include <concepts>
#include <gmp.h>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

/// A whole number of any size. Division truncates toward zero.
///
/// Most numbers fit into 64 bits and are stored as such; only larger ones allocate memory.
class BigInteger {
public:
    BigInteger() = default;
    BigInteger(std::integral auto number)
        : small_(long(number)) {}
    BigInteger(const BigInteger& other);
    BigInteger(BigInteger&& other) noexcept
        : BigInteger() {
        Swap(other);
    }
    BigInteger& operator=(BigInteger other) noexcept {
        Swap(other);
        return *this;
    }
    ~BigInteger() {
        if (isLarge_) mpz_clear(large_);
    }

    /// Reads decimal digits with an optional sign; none for any other text.
    static std::optional<BigInteger> Parse(std::string_view decimal);
    /// As Parse, but throws std::invalid_argument for a text that is no whole number.
    static BigInteger FromText(std::string_view decimal);
    /// The whole part of a floating-point number. Throws std::overflow_error for an infinity or a
    /// not-a-number.
    static BigInteger Truncate(double number);

    /// Decimal digits, with a leading "-" for a negative number.
    std::string Text() const;

    /// Throws std::overflow_error if the number doesn't fit.
    explicit operator int() const;
    explicit operator long() const;
    explicit operator double() const;
    /// Infinity for a number that fits only into a double; throws for a larger one.
    explicit operator float() const { return float(double(*this)); }

    BigInteger operator-() const { return 0 - *this; }
    friend BigInteger operator+(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator-(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator*(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator/(const BigInteger& a, const BigInteger& b);
    friend BigInteger operator%(const BigInteger& a, const BigInteger& b);
    BigInteger& operator+=(const BigInteger& other) { return *this = *this + other; }
    BigInteger& operator-=(const BigInteger& other) { return *this = *this - other; }
    BigInteger& operator*=(const BigInteger& other) { return *this = *this * other; }
    BigInteger& operator/=(const BigInteger& other) { return *this = *this / other; }
    /// This number times a fraction. The same as a product and a quotient, but faster.
    BigInteger Scaled(const BigInteger& numerator, const BigInteger& denominator) const;

    friend bool operator==(const BigInteger& a, const BigInteger& b) { return (a <=> b) == 0; }
    friend std::strong_ordering operator<=>(const BigInteger& a, const BigInteger& b) {
        return a.isLarge_ || b.isLarge_ ? CompareLarge(a, b) : a.small_ <=> b.small_;
    }
    friend std::ostream& operator<<(std::ostream& stream, const BigInteger& number);

private:
    class Operand;
    using Operation = void (*)(mpz_ptr result, mpz_srcptr a, mpz_srcptr b);

    static BigInteger Calculate(Operation operation, const BigInteger& a, const BigInteger& b);
    static BigInteger TakeOver(mpz_t result);
    static std::strong_ordering CompareLarge(const BigInteger& a, const BigInteger& b);
    void Swap(BigInteger& other) noexcept {
        std::swap(small_, other.small_);
        std::swap(isLarge_, other.isLarge_);
        std::swap(large_, other.large_);
    }

    long small_ = 0;
    bool isLarge_ = false;
    mpz_t large_{}; // in use only for a large number
};
