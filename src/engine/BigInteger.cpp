#include "engine/BigInteger.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <ostream>
#include <stdexcept>

/// A number in the form that GMP's functions read, whether it's stored in 64 bits or not.
class BigInteger::Operand {
public:
    explicit Operand(const BigInteger& number)
        : number_(number.large_) {
        if (number.isLarge_) return;
        bool negative = number.small_ < 0;
        limb_ = negative ? 0 - mp_limb_t(number.small_) : mp_limb_t(number.small_);
        number_ = mpz_roinit_n(small_, &limb_, negative ? -1 : 1);
    }
    Operand(const Operand&) = delete;
    operator mpz_srcptr() const { return number_; }

private:
    mp_limb_t limb_ = 0;
    mpz_t small_;
    mpz_srcptr number_;
};

BigInteger::BigInteger(const BigInteger& other)
    : small_(other.small_)
    , isLarge_(other.isLarge_) {
    if (isLarge_) mpz_init_set(large_, other.large_);
}

BigInteger BigInteger::Calculate(Operation operation, const BigInteger& a, const BigInteger& b) {
    mpz_t result;
    mpz_init(result);
    operation(result, Operand(a), Operand(b));
    return TakeOver(result);
}

BigInteger BigInteger::TakeOver(mpz_t result) {
    BigInteger number;
    if (mpz_fits_slong_p(result)) {
        number.small_ = mpz_get_si(result);
        mpz_clear(result);
    } else {
        number.isLarge_ = true;
        *number.large_ = *result;
    }
    return number;
}

std::strong_ordering BigInteger::CompareLarge(const BigInteger& a, const BigInteger& b) {
    return mpz_cmp(Operand(a), Operand(b)) <=> 0;
}

std::optional<BigInteger> BigInteger::Parse(std::string_view decimal) {
    bool hasSign = decimal.starts_with('+') || decimal.starts_with('-');
    std::string_view digits = decimal.substr(hasSign ? 1 : 0);
    if (digits.empty() || digits.find_first_not_of("0123456789") != std::string_view::npos)
        return std::nullopt;
    if (decimal.front() == '+') decimal = digits;

    long small = 0;
    const char* end = decimal.data() + decimal.size();
    if (std::from_chars(decimal.data(), end, small).ec == std::errc()) return BigInteger(small);

    mpz_t large;
    mpz_init_set_str(large, std::string(decimal).c_str(), 10);
    return TakeOver(large);
}

BigInteger BigInteger::FromText(std::string_view decimal) {
    if (auto number = Parse(decimal)) return std::move(*number);
    throw std::invalid_argument("\"" + std::string(decimal) + "\" is no whole number");
}

BigInteger BigInteger::Truncate(double number) {
    if (!std::isfinite(number))
        throw std::overflow_error("a number without a finite value has no whole part");
    mpz_t large;
    mpz_init_set_d(large, number);
    return TakeOver(large);
}

std::string BigInteger::Text() const {
    if (!isLarge_) return std::to_string(small_);
    // Room for a sign and the closing zero; the size in digits may be one too many.
    std::string text(mpz_sizeinbase(large_, 10) + 2, '\0');
    mpz_get_str(text.data(), 10, large_);
    text.resize(text.find('\0'));
    return text;
}

BigInteger::operator int() const {
    if (isLarge_ || small_ != int(small_)) throw std::overflow_error(Text() + " does not fit into 32 bits");
    return int(small_);
}

BigInteger::operator long() const {
    if (isLarge_) throw std::overflow_error(Text() + " does not fit into 64 bits");
    return small_;
}

BigInteger::operator double() const {
    if (!isLarge_) return double(small_);
    if (mpz_sizeinbase(large_, 2) > std::numeric_limits<double>::max_exponent) {
        throw std::overflow_error("a number of this size has no floating-point form");
    }
    return mpz_get_d(large_);
}

BigInteger operator+(const BigInteger& a, const BigInteger& b) {
    long sum = 0;
    if (!a.isLarge_ && !b.isLarge_ && !__builtin_add_overflow(a.small_, b.small_, &sum)) return sum;
    return BigInteger::Calculate(mpz_add, a, b);
}

BigInteger operator-(const BigInteger& a, const BigInteger& b) {
    long difference = 0;
    if (!a.isLarge_ && !b.isLarge_ && !__builtin_sub_overflow(a.small_, b.small_, &difference))
        return difference;
    return BigInteger::Calculate(mpz_sub, a, b);
}

BigInteger operator*(const BigInteger& a, const BigInteger& b) {
    long product = 0;
    if (!a.isLarge_ && !b.isLarge_ && !__builtin_mul_overflow(a.small_, b.small_, &product)) return product;
    return BigInteger::Calculate(mpz_mul, a, b);
}

BigInteger operator/(const BigInteger& a, const BigInteger& b) { return a.Scaled(1, b); }

BigInteger operator%(const BigInteger& a, const BigInteger& b) {
    if (b == 0) throw std::domain_error("division by zero");
    return BigInteger::Calculate(mpz_tdiv_r, a, b);
}

BigInteger BigInteger::Scaled(const BigInteger& numerator, const BigInteger& denominator) const {
    if (denominator == 0) throw std::domain_error("division by zero");
    if (!isLarge_ && !numerator.isLarge_ && !denominator.isLarge_) {
        __int128 quotient = __int128(small_) * numerator.small_ / denominator.small_;
        if (quotient == long(quotient)) return long(quotient);
    }
    mpz_t result;
    mpz_init(result);
    mpz_mul(result, Operand(*this), Operand(numerator));
    mpz_tdiv_q(result, result, Operand(denominator));
    return TakeOver(result);
}

std::ostream& operator<<(std::ostream& stream, const BigInteger& number) { return stream << number.Text(); }
