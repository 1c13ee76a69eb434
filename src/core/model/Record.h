#pragma once

#include "core/Json.h"

#include <array>
#include <cstddef>
#include <nlohmann/json_fwd.hpp>
#include <span>

namespace Model {

/// How one field of a record is read from a row and written to one.
struct Column {
    std::string_view key;       // in an array's key, "#" stands for the element's number from 1
    std::string_view secondKey; // read where the row lacks the first; rows written on this device use it
    std::string_view fallback;  // used where an optional column is missing; none leaves the field as it is
    bool optional = false;
    bool computed = false; // written, but not read
    size_t offset = 0;     // of the field in its record
    size_t size = 0;       // of one element
    int count = 1;         // of elements
    bool (*read)(std::string_view text, void* field) = nullptr;
    void (*write)(const void* field, nlohmann::ordered_json& value) = nullptr;
};

} // namespace Model

/// Declares the columns of a record type, which is named after its JSON table, and with them its fields:
///
///     struct r_gift {
///         COLUMNS(r_gift,
///             (int, gift_id)                       // the key is the field's name,
///             (std::string, title, Key("txt"))     // another key,
///             (int, level, OrKey("Gift_Level"))    // or one of two;
///             (int, amount, Optional("1"))         // 1 where the row has none;
///             (int[3], reward, Key("reward#_id"))  // "reward1_id" to "reward3_id";
///             (bool, isNew, Computed))             // not read from rows
///     };
///
/// A record type may have a member `void Complete(const Row&)`, which runs after the columns are read.
#define COLUMNS(Record, columns)                                                                             \
    RECORD_EACH(RECORD_FIELD, columns)                                                                       \
    static constexpr std::string_view TableName = #Record;                                                   \
    static std::span<const Model::Column> Columns() {                                                        \
        using Self = Record;                                                                                 \
        static constexpr Model::Column list[] = {RECORD_EACH(RECORD_COLUMN, columns)};                       \
        return list;                                                                                         \
    }

namespace Model {

/// A list of shared records: a screen may hold one that a reply has replaced in the list.
template <class Record> using List = std::vector<std::shared_ptr<Record>>;

// What may follow a column's type and name in COLUMNS.
struct Key {
    const char* key;
};
struct OrKey {
    const char* key;
};
struct Optional {
    const char* fallback = nullptr;
};
inline constexpr struct {
} Computed;

/// Reads the row's columns into a record. When a column fails, the record stays as it was.
template <class Record> void Read(Record& record, const Row& row);

} // namespace Model

/// The record as a JSON object, with its columns in order. Include nlohmann/json.hpp to use it.
template <class Json = nlohmann::ordered_json> Json ToJson(const auto& record);

#include "core/model/Record.inl"
