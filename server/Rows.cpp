#include "server/Rows.h"

#include "core/Json.h"

namespace Server {

std::string Text(const Json& row, const char* key) {
    const Json& value = row.at(key);
    return value.is_string() ? value.get<std::string>() : value.dump();
}

template <class T> static T Value(const Json& row, const char* key) {
    T number{};
    if (!Convert(Text(row, key), number)) throw std::runtime_error(std::string(key) + " can't be read");
    return number;
}

int Int(const Json& row, const char* key) { return Value<int>(row, key); }
float Float(const Json& row, const char* key) { return Value<float>(row, key); }
BigInteger Big(const Json& row, const char* key) { return Value<BigInteger>(row, key); }
DateTime Time(const Json& row, const char* key) { return Value<DateTime>(row, key); }

Json RowsWith(const Json& table, const char* key, int number) {
    Json rows = Json::array();
    for (const Json& row : table)
        if (Int(row, key) == number) rows.push_back(row);
    return rows;
}

void EraseRows(Json& table, const char* key, int number) {
    std::erase_if(table.get_ref<Json::array_t&>(), [=](const Json& row) { return Int(row, key) == number; });
}

} // namespace Server
