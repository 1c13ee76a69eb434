/*
 * Reads an event's value as the type the receiver asks for. Whole numbers are widened or narrowed
 * on the way, with Int, Big and Float falling back on Long; any other mismatch ends in Fail, which
 * throws.
 */
#include "core/state/Parameter.h"

#include <limits>

void Parameter::Fail(std::string_view wanted) {
    throw std::invalid_argument(
        std::string("an event carries something else than the expected ").append(wanted));
}

int64_t Parameter::Long() const {
    if (const auto* number = std::get_if<int64_t>(&value_)) return *number;
    if (const auto* big = std::get_if<BigInteger>(&value_)) return long(*big);
    Fail("whole number");
}

int Parameter::Int() const {
    const int64_t number = Long();
    // Checked before the cast, which would otherwise cut off the upper bits and yield a different
    // number.
    if (number < std::numeric_limits<int>::min() || number > std::numeric_limits<int>::max())
        Fail("32-bit number");
    return int(number);
}

BigInteger Parameter::Big() const {
    if (const auto* big = std::get_if<BigInteger>(&value_)) return *big;
    return Long();
}

float Parameter::Float() const {
    if (const auto* number = std::get_if<float>(&value_)) return *number;
    // A float holds whole numbers exactly only up to 16,777,216; larger ones may be rounded.
    return float(Long());
}

bool Parameter::Flag() const {
    if (const auto* flag = std::get_if<bool>(&value_)) return *flag;
    Fail("flag");
}

const std::string& Parameter::Text() const {
    if (const auto* text = std::get_if<std::string>(&value_)) return *text;
    Fail("text");
}

Weakable* Parameter::ComponentOrNone() const {
    // Nothing posted is a valid answer here, while a value of another type still throws.
    if (std::holds_alternative<std::monostate>(value_)) return nullptr;
    if (const auto* component = std::get_if<WeakRef<Weakable>>(&value_)) return component->Get();
    Fail("component");
}

const Parameter& Parameters::operator[](size_t index) const {
    if (index < list_.size()) return list_[index];
    throw std::out_of_range("an event carries only " + std::to_string(list_.size()) + " values");
}
