#include "server/Rows.h"

#include "core/Json.h"
#include "engine/Utf8.h"

namespace Server {

std::string Text(const Json& row, std::string_view key) {
    const Json& value = row.at(key);
    // Writes whole numbers, by which rows are found, without the JSON writer, which is several times as slow.
    if (value.is_number_unsigned()) return std::to_string(value.get<uint64_t>());
    if (value.is_number_integer()) return std::to_string(value.get<int64_t>());
    return value.is_string() ? value.get<std::string>() : value.dump();
}

template <class T> static T Value(const Json& row, std::string_view key) {
    T number{};
    if (!Convert(Text(row, key), number)) throw std::runtime_error(std::string(key) + " can't be read");
    return number;
}

int Int(const Json& row, std::string_view key) { return Value<int>(row, key); }
float Float(const Json& row, std::string_view key) { return Value<float>(row, key); }
BigInteger Big(const Json& row, std::string_view key) { return Value<BigInteger>(row, key); }
DateTime Time(const Json& row, std::string_view key) { return Value<DateTime>(row, key); }

Model::Rewards ItemsIn(const Json& row, std::string_view itemColumn, std::string_view amountColumn,
                       int count) {
    Model::Rewards items;
    for (int number = 1; number <= count; ++number) {
        const auto numbered = [=](std::string_view column) {
            return std::string(column).replace(column.find('#'), 1, std::to_string(number));
        };
        const int item = Int(row, numbered(itemColumn));
        if (item) items.push_back({item, Big(row, numbered(amountColumn))});
    }
    return items;
}

void Raise(Json& row, std::string_view key, int by) { row[key] = Int(row, key) + by; }

int Int(const Json& form, std::string_view key, int least, int most) {
    const int number = Int(form, key);
    if (number < least || number > most) throw std::runtime_error(std::string(key) + " is out of its range");
    return number;
}

std::string Text(const Json& form, std::string_view key, int shortest, int longest) {
    const std::string text = form.at(key).get<std::string>();
    const int length = Utf16Length(text);
    if (length < shortest || length > longest)
        throw std::runtime_error(std::string(key) + " has a wrong length");
    return text;
}

const Json& RowAtOrBelow(const Json& table, std::string_view key, int number) {
    const Json* nearest = nullptr;
    for (const Json& row : table) {
        const int other = Int(row, key);
        if (other == number) return row;
        if (other < number && (!nearest || other > Int(*nearest, key))) nearest = &row;
    }
    return nearest ? *nearest : table.at(0);
}

Json RowsWith(const Json& table, std::string_view key, int number) {
    Json rows = Json::array();
    for (const Json& row : table)
        if (Int(row, key) == number) rows.push_back(row);
    return rows;
}

void EraseRows(Json& table, std::string_view key, int number) {
    std::erase_if(table.get_ref<Json::array_t&>(), [=](const Json& row) { return Int(row, key) == number; });
}

} // namespace Server
