#include "engine/BigInteger.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <ostream>
#include <stdexcept>

namespace {

bool IsWholeNumber(std::string_view text) {
    if (text.starts_with('-') || text.starts_with('+')) text.remove_prefix(1);
    if (text.empty()) return false;
    for (char c : text) {
        if (c < '0' || c > '9') return false;
    }
    return true;
}

} // namespace

std::optional<BigInteger> BigInteger::Parse(std::string_view decimal) {
    if (!IsWholeNumber(decimal)) return std::nullopt;
    if (decimal.front() == '+') decimal.remove_prefix(1);

    long small = 0;
    const char* end = decimal.data() + decimal.size();
    if (std::from_chars(decimal.data(), end, small).ec == std::errc()) return BigInteger(small);

    BigInteger number;
    mpz_set_str(number.value_, std::string(decimal).c_str(), 10);
    return number;
}

BigInteger BigInteger::FromText(std::string_view decimal) {
    if (auto number = Parse(decimal)) return std::move(*number);
    throw std::invalid_argument("\"" + std::string(decimal) + "\" is no whole number");
}

BigInteger BigInteger::Truncate(double number) {
    if (!std::isfinite(number))
        throw std::overflow_error("a number without a finite value has no whole part");
    BigInteger result;
    mpz_set_d(result.value_, number);
    return result;
}

std::string BigInteger::Text() const {
    // Room for a sign and the closing zero; the size in digits may be one too many.
    std::string text(mpz_sizeinbase(value_, 10) + 2, '\0');
    mpz_get_str(text.data(), 10, value_);
    text.resize(text.find('\0'));
    return text;
}

BigInteger::operator int() const {
    if (!mpz_fits_sint_p(value_)) throw std::overflow_error(Text() + " does not fit into 32 bits");
    return int(mpz_get_si(value_));
}

BigInteger::operator long() const {
    if (!mpz_fits_slong_p(value_)) throw std::overflow_error(Text() + " does not fit into 64 bits");
    return mpz_get_si(value_);
}

BigInteger::operator double() const {
    if (mpz_sizeinbase(value_, 2) > std::numeric_limits<double>::max_exponent) {
        throw std::overflow_error("a number of this size has no floating-point form");
    }
    return mpz_get_d(value_);
}

BigInteger BigInteger::operator-() const {
    BigInteger result;
    mpz_neg(result.value_, value_);
    return result;
}

BigInteger operator+(const BigInteger& a, const BigInteger& b) {
    BigInteger result;
    mpz_add(result.value_, a.value_, b.value_);
    return result;
}

BigInteger operator-(const BigInteger& a, const BigInteger& b) {
    BigInteger result;
    mpz_sub(result.value_, a.value_, b.value_);
    return result;
}

BigInteger operator*(const BigInteger& a, const BigInteger& b) {
    BigInteger result;
    mpz_mul(result.value_, a.value_, b.value_);
    return result;
}

BigInteger operator/(const BigInteger& a, const BigInteger& b) {
    if (b == 0) throw std::domain_error("division by zero");
    BigInteger result;
    mpz_tdiv_q(result.value_, a.value_, b.value_);
    return result;
}

BigInteger operator%(const BigInteger& a, const BigInteger& b) {
    if (b == 0) throw std::domain_error("division by zero");
    BigInteger result;
    mpz_tdiv_r(result.value_, a.value_, b.value_);
    return result;
}

void BigInteger::DivideBy(long divisor) {
    if (divisor == 0) throw std::domain_error("division by zero");
    unsigned long magnitude = divisor < 0 ? -(unsigned long)divisor : (unsigned long)divisor;
    mpz_tdiv_q_ui(value_, value_, magnitude);
    if (divisor < 0) mpz_neg(value_, value_);
}

std::ostream& operator<<(std::ostream& stream, const BigInteger& number) { return stream << number.Text(); }
