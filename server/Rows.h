#pragma once

#include "core/model/PlayerItems.h"
#include "engine/BigInteger.h"
#include "engine/DateTime.h"

#include <limits>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace Server {

/// A table is an array of rows; a row, like a request's form, is an object whose members keep their order.
using Json = nlohmann::ordered_json;

// Read a member of a row. Numbers may be written as texts, as balances are. Throw for a member that is
// missing or of another kind, which ends the call.
int Int(const Json& row, std::string_view key);
float Float(const Json& row, std::string_view key);
BigInteger Big(const Json& row, std::string_view key);
std::string Text(const Json& row, std::string_view key);
DateTime Time(const Json& row, std::string_view key);
/// The items in a row's numbered columns, such as "reward#_id" and "reward#_amount", where "#" stands for 1
/// to `count`. Leaves out columns whose item is 0.
Model::Rewards ItemsIn(const Json& row, std::string_view itemColumn, std::string_view amountColumn,
                       int count);
/// Adds `by`, which may be negative, to a number.
void Raise(Json& row, std::string_view key, int by);

// Read a member of a form with a check, for what a handler stores or sends to others. They throw for a number
// outside the range and for a text that is too short or too long.
int Int(const Json& form, std::string_view key, int least, int most = std::numeric_limits<int>::max());
std::string Text(const Json& form, std::string_view key, int shortest, int longest);

/// The first row with this number under the key, or none.
template <class Table> auto* FindRow(Table& table, std::string_view key, int number) {
    for (auto& row : table) {
        if (Int(row, key) == number) return &row;
    }
    return decltype(&table[0])(nullptr);
}

/// The first row with this number under the key. Throws when there is none.
template <class Table> auto& GetRow(Table& table, std::string_view key, int number) {
    if (auto* row = FindRow(table, key, number)) return *row;
    throw std::runtime_error("no row has the " + std::string(key) + " " + std::to_string(number));
}

/// The row with this number under the key or, without one, that with the next lower number. The first row if
/// all numbers are higher.
const Json& RowAtOrBelow(const Json& table, std::string_view key, int number);

/// Copies of all rows with this number under the key.
Json RowsWith(const Json& table, std::string_view key, int number);
/// Removes all rows with this number under the key.
void EraseRows(Json& table, std::string_view key, int number);

} // namespace Server
