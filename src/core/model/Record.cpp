#include "core/model/Record.h"

#include <nlohmann/json.hpp>

namespace Model::Detail {

namespace {

/// The key of one element. A key with the element's number is put together in `buffer`.
std::string_view KeyOf(std::string_view key, int number, std::string& buffer) {
    size_t mark = key.find('#');
    if (mark == std::string_view::npos) return key;
    buffer.assign(key.substr(0, mark)).append(std::to_string(number)).append(key.substr(mark + 1));
    return buffer;
}

std::string_view TextOf(const Column& column, std::string_view key, const Row& row) {
    std::string_view text = row.Find(key);
    if (!text.data() && !column.secondKey.empty()) text = row.Find(column.secondKey);
    if (!text.data() && column.optional) text = column.fallback;
    return text;
}

} // namespace

void ReadColumns(void* record, std::span<const Column> columns, const Row& row) {
    std::string buffer;
    for (const Column& column : columns) {
        if (column.computed) continue;
        auto* field = static_cast<std::byte*>(record) + column.offset;
        for (int number = 1; number <= column.count; number++, field += column.size) {
            std::string_view key = KeyOf(column.key, number, buffer);
            std::string_view text = TextOf(column, key, row);
            if (!text.data() && column.optional) continue;
            if (!text.data() || !column.read(text, field)) row.Fail(key, text);
        }
    }
}

void WriteColumns(const void* record, std::span<const Column> columns, nlohmann::ordered_json& object) {
    std::string buffer;
    object = nlohmann::ordered_json::object();
    for (const Column& column : columns) {
        auto* field = static_cast<const std::byte*>(record) + column.offset;
        std::string_view key = column.secondKey.empty() ? column.key : column.secondKey;
        for (int number = 1; number <= column.count; number++, field += column.size) {
            column.write(field, object[std::string(KeyOf(key, number, buffer))]);
        }
    }
}

void Write(int number, nlohmann::ordered_json& value) { value = number; }
void Write(long number, nlohmann::ordered_json& value) { value = number; }
void Write(float number, nlohmann::ordered_json& value) { value = number; }
void Write(bool flag, nlohmann::ordered_json& value) { value = flag ? 1 : 0; }
void Write(const std::string& text, nlohmann::ordered_json& value) { value = text; }
void Write(const DateTime& time, nlohmann::ordered_json& value) { value = time.Text(); }
void Write(const BigInteger& number, nlohmann::ordered_json& value) { value = number.Text(); }

} // namespace Model::Detail
