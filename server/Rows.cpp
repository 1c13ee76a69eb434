#include "server/Rows.h"

#include "core/Json.h"

namespace Server {

std::string Text(const Json& row, const char* key) {
    const Json& value = row.at(key);
    return value.is_string() ? value.get<std::string>() : value.dump();
}

template <class T> static T Number(const Json& row, const char* key) {
    T number{};
    if (!Convert(Text(row, key), number)) throw std::runtime_error(std::string(key) + " isn't a number");
    return number;
}

int Int(const Json& row, const char* key) { return Number<int>(row, key); }
float Float(const Json& row, const char* key) { return Number<float>(row, key); }
BigInteger Big(const Json& row, const char* key) { return Number<BigInteger>(row, key); }

} // namespace Server
