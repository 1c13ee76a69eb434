#pragma once

#include "engine/BigInteger.h"
#include "engine/DateTime.h"

#include <limits>
#include <nlohmann/json.hpp>
#include <string>

namespace Server {

/// A table is an array of rows; a row, like a request's form, is an object whose members keep their order.
using Json = nlohmann::ordered_json;

// The members of a row. Numbers may stand as texts, as balances do. A member that is missing or of another
// kind is an error, which ends the call.
int Int(const Json& row, std::string_view key);
float Float(const Json& row, std::string_view key);
BigInteger Big(const Json& row, std::string_view key);
std::string Text(const Json& row, std::string_view key);
DateTime Time(const Json& row, std::string_view key);
/// Adds to a number; what is below 0 lowers it.
void Raise(Json& row, std::string_view key, int by);

// What a handler stores of a form, or sends to others, it reads with these or as a Big: never the member as
// it came. A number has to lie in the range, and a text to be one of so many letters.
int Int(const Json& form, std::string_view key, int least, int most = std::numeric_limits<int>::max());
std::string Text(const Json& form, std::string_view key, int shortest, int longest);

/// The first row with this number under the key, or none.
template <class Table> auto* FindRow(Table& table, std::string_view key, int number) {
    for (auto& row : table) {
        if (Int(row, key) == number) return &row;
    }
    return decltype(&table[0])(nullptr);
}

/// The same for a row that must be there.
template <class Table> auto& GetRow(Table& table, std::string_view key, int number) {
    if (auto* row = FindRow(table, key, number)) return *row;
    throw std::runtime_error("no row has the " + std::string(key) + " " + std::to_string(number));
}

/// All rows with this number under the key,
Json RowsWith(const Json& table, std::string_view key, int number);
/// and a table without them.
void EraseRows(Json& table, std::string_view key, int number);

} // namespace Server
