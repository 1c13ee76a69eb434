#include "core/state/Num.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace {

constexpr int Million = 1'000'000;

/// a to z for the first 26 factors of 1000, then aa, ab and so on.
std::string Suffix(size_t factors) {
    std::string letters;
    for (; factors > 0; factors = (factors - 1) / 26)
        letters.insert(letters.begin(), char('a' + (factors - 1) % 26));
    return letters;
}

/// The factor in millionths, rounded to the nearest; a half goes to the even neighbour. The addition is meant
/// to be in single precision, which raises odd numbers above 2^23 by one: std::nearbyint would leave them.
float Millionths(float factor) {
    float scaled = factor * float(Million);
    float whole = std::floor(scaled);
    if (scaled - whole == 0.5f) return std::fmod(whole, 2.0f) == 0 ? whole : whole + 1;
    return std::floor(scaled + 0.5f);
}

/// A number without its last `count` digits, a half rounded up. The number mustn't be negative.
long WithoutLastDigits(long number, int count) {
    for (; count > 1; count--) number /= 10;
    return (number + 5) / 10;
}

/// The number `digits` times 10 to the power `exponent`.
struct Decimal {
    long digits;
    int exponent;
};

/// A float without its sign, as far as its digits can be trusted.
Decimal SevenDigits(float value) {
    if (!std::isfinite(value)) throw std::invalid_argument("a number without a finite value has no digits");
    // "1.2345665000000000e+07". Asked for just seven digits, to_chars would round a half to the even
    // neighbour.
    constexpr int Places = 16;
    char text[32];
    char* end =
        std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific, Places).ptr;
    const char* sign = text + Places + 3;
    Decimal exact;
    std::from_chars(*sign == '+' ? sign + 1 : sign, end, exact.exponent);
    text[1] = text[0]; // over the point
    std::from_chars(text + 1, end, exact.digits);
    return {WithoutLastDigits(exact.digits, Places - 6), exact.exponent - 6};
}

BigInteger FromGroups(const std::vector<int>& groups) {
    BigInteger thousandths;
    for (size_t i = groups.size(); i-- > 0;) thousandths = thousandths * 1000 + groups[i];
    return thousandths;
}

std::vector<int> ToGroups(BigInteger thousandths) {
    std::vector<int> groups;
    if (thousandths < 0) return groups;
    do {
        groups.push_back(int(thousandths % 1000));
        thousandths /= 1000;
    } while (thousandths > 0 || groups.size() < 2);
    return groups;
}

/// The decimals that a number of these groups shows behind its top group.
std::string Decimals(int top, int group) {
    std::string digits = std::to_string(group);
    if (top >= 100) return group < 100 ? "0" : digits.substr(0, 1);
    if (top >= 10) {
        if (group < 10) return "00";
        if (group < 100) return "0" + digits.substr(0, 1);
        return group % 100 == 0 ? digits.substr(0, 1) : digits.substr(0, 2);
    }
    std::string zeros = group < 10 ? "00" : group < 100 ? "0" : "";
    if (group % 10 == 0) digits.pop_back();
    return zeros + digits;
}

} // namespace

std::string Num::MarkNum(const BigInteger& value) {
    if (value <= 0) return "0";
    std::string digits = value.Text();
    if (digits.size() <= 4) return digits;

    size_t factors = (digits.size() - 1) / 3;
    size_t lead = digits.size() - factors * 3;
    return digits.substr(0, lead) + "." + digits.substr(lead, 4 - lead) + Suffix(factors);
}

std::string Num::MarkNum(std::vector<int>& groups, bool _fMark) {
    while (!groups.empty() && groups.back() == 0) groups.pop_back();
    size_t count = groups.size();
    if (count == 0 || (count == 1 && !_fMark)) return "0";

    int top = groups.back();
    if (count == 1) return "0." + std::to_string(1000 + top).substr(1);
    std::string text = std::to_string(top);
    if (count == 3 && top < 10) return text + std::to_string(1000 + groups[1]).substr(1);

    int group = count > 2 || _fMark ? groups[count - 2] : 0;
    if (group > 0) text += "." + Decimals(top, group);
    return text + Suffix(count - 2);
}

std::vector<int> Num::Rearrangement(float value) {
    int whole = int(BigInteger::Truncate(value));
    std::vector<int> groups{int(std::nearbyint((value - float(whole)) * 1000.0f))};
    for (; whole >= 1000; whole /= 1000) groups.push_back(whole % 1000);
    groups.push_back(whole);
    return groups;
}

BigInteger Num::OptionValueConversionBigInt_Multiply(float value) {
    return BigInteger::FromText(Fixed(value * float(Million), 0));
}

BigInteger Num::OptionValueConversionBigInt_Multiply(int value) { return BigInteger(value) * Million; }
BigInteger Num::OptionValueConversionBigInt_Multiply(const BigInteger& value) { return value * Million; }
BigInteger Num::OptionValueConversionBigInt(const BigInteger& optionValue) { return optionValue / Million; }
int Num::OptionValueConversionInt(const BigInteger& optionValue) { return int(optionValue / Million); }

float Num::OptionValueConversionFloat(const BigInteger& optionValue) {
    BigInteger whole = optionValue / Million;
    if (whole >= 10'000) return 0;
    return float(whole) + float(optionValue / 1000 - whole * 1000) * 0.001f;
}

BigInteger Num::MultiplyFloor(const BigInteger& value, float factor) {
    float millionths = Millionths(factor);
    BigInteger exact = std::abs(millionths) < 0x1p62f ? long(millionths) : BigInteger::Truncate(millionths);
    return value.Scaled(exact, Million);
}

BigInteger Num::MultiplyRound(const BigInteger& value, float factor) {
    BigInteger grown = MultiplyFloor(value, factor);
    if (grown == value) grown += 1;
    return grown;
}

BigInteger Num::MultiplyRound(const BigInteger& value, const Percent& percent) {
    return value.Scaled(percent.raise, Million);
}

BigInteger Num::DivideInBands(const BigInteger& value, const BigInteger& divisor) {
    BigInteger result, rest = value, unit = 1, divisors = divisor;
    while (rest > 0) {
        const BigInteger band = std::min(rest, unit * 999);
        result += band / divisors;
        rest -= band;
        unit *= 1000;
        divisors *= divisor;
    }
    return result;
}

BigInteger Num::ReduceValue(const BigInteger& value, const Percent& percent) {
    return value.Scaled(Million, percent.raise);
}

BigInteger Num::TimesThousand(BigInteger value, int power) {
    for (int i = 0; i < power; ++i) value *= 1000;
    return value;
}

BigInteger Num::FromDigits(float digits, int mark) {
    return TimesThousand(int64_t(digits * 1000), mark) / 1000;
}

float Num::ReduceValue(float value, const Percent& percent) {
    int hundredths = int((percent.raise - Million) / 100);
    return std::max(value - float(hundredths) * 0.01f * 0.01f * value, 0.f);
}

float Num::FillOf(const BigInteger& part, const BigInteger& whole, int steps) {
    if (part <= 0) return 0;
    return part >= whole ? 1 : float(int(part * steps / whole)) / float(steps);
}

std::string Num::Fixed(float value, int decimals) {
    const auto [significant, exponent] = SevenDigits(value);
    // The number in units of its last decimal.
    const int shift = exponent + decimals;
    std::string digits = shift >= 0 ? std::to_string(significant) + std::string(size_t(shift), '0')
                                    : std::to_string(WithoutLastDigits(significant, -shift));
    const bool isZero = digits[0] == '0';
    if (isZero) digits = "0";
    if (digits.size() <= size_t(decimals)) digits.insert(0, size_t(decimals) + 1 - digits.size(), '0');
    if (decimals > 0) digits.insert(digits.size() - size_t(decimals), ".");
    return value < 0 && !isZero ? "-" + digits : digits;
}

std::string Num::Text(float value) {
    std::string text = Fixed(value, std::max(1, -SevenDigits(value).exponent));
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    return text;
}

std::string Num::Grouped(std::string number) {
    size_t start = number.starts_with('-') ? 1 : 0;
    size_t point = std::min(number.find('.'), number.size());
    while (point > start + 3) number.insert(point -= 3, ",");
    return number;
}

std::string Num::TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::vector<int> Num::SumNum(const std::vector<int>& a, const std::vector<int>& b) {
    return ToGroups(FromGroups(a) + FromGroups(b));
}

std::vector<int> Num::MinusNum(const std::vector<int>& a, const std::vector<int>& b) {
    return ToGroups(FromGroups(a) - FromGroups(b));
}

std::vector<int> Num::MultiNum(const std::vector<int>& groups, float factor, bool round) {
    BigInteger product = MultiplyFloor(FromGroups(groups), factor);
    if (round) product = (product + 500) / 1000 * 1000;
    return ToGroups(product);
}

std::vector<int> Num::MultiNum(const std::vector<int>& a, const std::vector<int>& b) {
    return ToGroups(FromGroups(a) * FromGroups(b) / 1000);
}

bool Num::CompareNum(const std::vector<int>& a, const std::vector<int>& b) {
    return FromGroups(a) >= FromGroups(b);
}

float Num::divisionNumRate(const std::vector<int>& a, const std::vector<int>& b) {
    return float(double(FromGroups(a)) / double(FromGroups(b)));
}

std::vector<int> Num::divisionNum(const std::vector<int>& a, const std::vector<int>& b) {
    return ToGroups(FromGroups(a) * 1000 / FromGroups(b));
}

std::vector<int> Num::UnMarkString(const std::string& text) {
    std::vector<int> groups;
    for (size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        end = text.find(',', start);
        groups.insert(groups.begin(), int(BigInteger::FromText(text.substr(start, end - start))));
    }
    return groups;
}

std::string Num::MakeMarkString(const std::vector<int>& groups) {
    if (groups.empty()) return "0";
    std::string text;
    for (size_t i = groups.size(); i-- > 0;) text += std::to_string(groups[i]) + (i > 0 ? "," : "");
    return text;
}

float Num::MakeFloat(const std::vector<int>& groups) {
    return groups.size() > 4 ? 100 : float(double(FromGroups(groups)) / 1000);
}
