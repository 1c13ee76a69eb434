#pragma once

#include "engine/BigInteger.h"
#include "engine/DateTime.h"

#include <deque>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Thrown for a document, table or row that lacks what its reader needs. The text says where.
struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Conversions of a value's text, which are the same whether the value is a JSON number or a text.
// They return false for a text that does not fit the type.
bool Convert(std::string_view text, int& value);
bool Convert(std::string_view text, long& value);
bool Convert(std::string_view text, float& value);
bool Convert(std::string_view text, bool& value); // a whole number, of which only 1 is true
bool Convert(std::string_view text, std::string& value);
bool Convert(std::string_view text, DateTime& value);
bool Convert(std::string_view text, BigInteger& value);
/// Enumerations accept every number: the server may know members that this client does not.
template <class Enum>
    requires std::is_enum_v<Enum>
bool Convert(std::string_view text, Enum& value) {
    int number = 0;
    if (!Convert(text, number)) return false;
    value = Enum(number);
    return true;
}

/// One JSON object of plain values, as tables hold them. Valid for as long as its RowList and Document live.
class Row {
public:
    struct Cell {
        std::string_view key;
        std::string_view text; // without quotes; no data for null
    };

    Row(std::string_view table, size_t index, const Cell* cells, size_t size)
        : table_(table)
        , index_(index)
        , cells_(cells)
        , size_(size) {}

    size_t Size() const { return size_; }
    /// Whether there is a value other than null under the key.
    bool Has(std::string_view key) const { return Find(key).data(); }
    /// The text of a value. Its data() is null where the key is missing or the value is null.
    std::string_view Find(std::string_view key) const;

    /// The value under a key. Throws where it is missing, null or does not fit the type.
    template <class T> T Get(std::string_view key) const {
        T value{};
        std::string_view text = Find(key);
        if (!text.data() || !Convert(text, value)) Fail(key, text);
        return value;
    }

    /// A new record with the columns of this row.
    template <class Record> std::shared_ptr<Record> Make() const;

    /// Table, row and column for the text of a failure: "r_unit[3].grade".
    std::string Location(std::string_view column) const;
    /// Throws a JsonError for a column that is missing or holds this text.
    [[noreturn]] void Fail(std::string_view column, std::string_view text) const;

private:
    std::string_view table_;
    size_t index_;
    const Cell* cells_;
    size_t size_;
    mutable size_t next_ = 0; // readers mostly ask for the columns in the order of the row
};

/// The rows of one table.
class RowList {
public:
    struct Iterator {
        const RowList& list;
        size_t index;

        Row operator*() const { return list[index]; }
        void operator++() { index++; }
        bool operator!=(const Iterator& other) const { return index != other.index; }
    };

    RowList() = default;
    RowList(RowList&&) = default; // no copies: their cells would point to the texts of the original

    size_t size() const { return ends_.size(); }
    bool empty() const { return ends_.empty(); }
    Row operator[](size_t index) const;
    Iterator begin() const { return {*this, 0}; }
    Iterator end() const { return {*this, size()}; }

private:
    friend class Document;

    std::string table_;
    std::vector<Row::Cell> cells_;      // of all rows, one row after the other
    std::vector<size_t> ends_;          // where each row's cells end
    std::deque<std::string> unescaped_; // texts that have escapes in the document, without them
};

/// A JSON object of tables, as the server sends it: { "p_item": [ {...}, {...} ], "rt_type": [1] }.
/// Tables can be read in any order and more than once.
class Document {
public:
    /// Throws a JsonError for a text that is no JSON object.
    explicit Document(std::string text);
    ~Document();

    /// Whether there is a member of this name other than null.
    bool Has(std::string_view name) const;
    /// Throws a JsonError where the document lacks a table that its reader cannot do without.
    void Need(std::string_view name) const;
    /// Throws a JsonError where the table is missing or has no row.
    void NeedRow(std::string_view name) const;
    /// The rows of a table; none where the document lacks it.
    /// A list of plain values gives rows of one column, which has the name of the list.
    RowList Table(std::string_view name) const;

    /// New records from all rows of a table, which as a rule is named after the record type.
    template <class Record>
    std::vector<std::shared_ptr<Record>> Rows(std::string_view table = Record::TableName) const {
        std::vector<std::shared_ptr<Record>> records;
        RowList rows = Table(table);
        records.reserve(rows.size());
        for (Row row : rows) records.push_back(row.Make<Record>());
        return records;
    }

    /// The record of a table that describes a single thing: its last row. None without rows.
    template <class Record> std::shared_ptr<Record> Single(std::string_view table = Record::TableName) const {
        auto records = Rows<Record>(table);
        return records.empty() ? nullptr : records.back();
    }

    /// The record of the first row, for the few tables in which only that one counts. None without rows.
    template <class Record>
    std::shared_ptr<Record> FirstRow(std::string_view table = Record::TableName) const {
        const RowList rows = Table(table);
        return rows.empty() ? nullptr : rows[0].Make<Record>();
    }

    /// The first value of a list such as "rt_type": [1]. Throws without one.
    template <class T> T First(std::string_view name) const {
        RowList values = Table(name);
        return (values.empty() ? Row(name, 0, nullptr, 0) : values[0]).Get<T>(name);
    }

private:
    struct Parser;
    struct Member {
        std::string name;
        std::string_view json;
    };

    const Member* Find(std::string_view name) const;

    std::string text_;
    std::unique_ptr<Parser> parser_;
    std::vector<Member> members_;
};
