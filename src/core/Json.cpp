#include "core/Json.h"

#include <charconv>
#include <cstring>
#include <simdjson.h>

namespace {

using namespace simdjson;

template <class Number> bool ConvertNumber(std::string_view text, Number& value) {
    // Rejects what the conversion would accept besides plain numbers: "inf", "nan" and "+-1".
    size_t first = text.starts_with('-') || text.starts_with('+') ? 1 : 0;
    if (first >= text.size() || (text[first] != '.' && (text[first] < '0' || text[first] > '9')))
        return false;
    if (text[0] == '+') text.remove_prefix(1);
    const char* end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data(), end, value);
    return error == std::errc() && stop == end;
}

/// A token without the white space that may follow it.
std::string_view Trim(std::string_view token) {
    size_t last = token.find_last_not_of(" \t\r\n");
    return token.substr(0, last + 1);
}

/// A member's name, of which the parser gives only the start. Names of columns have no escapes.
std::string_view KeyOf(const char* start) { return {start, size_t(std::strchr(start, '"') - start)}; }

/// The text of a plain value. One with escapes is stored without them in `unescaped`.
std::string_view TextOf(ondemand::value value, std::deque<std::string>& unescaped) {
    std::string_view token = value.raw_json_token();
    if (token.starts_with('[') || token.starts_with('{')) return {};
    if (token.starts_with('"')) {
        if (std::memchr(token.data(), '\\', token.size())) {
            return unescaped.emplace_back(std::string_view(value.get_string()));
        }
        return token.substr(1, token.rfind('"') - 1);
    }
    token = Trim(token);
    return token == "null" ? std::string_view() : token;
}

} // namespace

bool Convert(std::string_view text, int& value) { return ConvertNumber(text, value); }
bool Convert(std::string_view text, long& value) { return ConvertNumber(text, value); }
bool Convert(std::string_view text, float& value) { return ConvertNumber(text, value); }

bool Convert(std::string_view text, bool& value) {
    int number = 0;
    if (!Convert(text, number)) return false;
    value = number == 1;
    return true;
}

bool Convert(std::string_view text, std::string& value) {
    value = text;
    return true;
}

bool Convert(std::string_view text, DateTime& value) {
    auto time = DateTime::Parse(text);
    if (time) value = *time;
    return time.has_value();
}

bool Convert(std::string_view text, BigInteger& value) {
    auto number = BigInteger::Parse(text);
    if (number) value = std::move(*number);
    return number.has_value();
}

std::string_view Row::Find(std::string_view key) const {
    for (size_t i = 0; i < size_; i++) {
        size_t at = next_ + i < size_ ? next_ + i : next_ + i - size_;
        if (cells_[at].key != key) continue;
        next_ = at + 1;
        return cells_[at].text;
    }
    return {};
}

std::string Row::Location(std::string_view column) const {
    return std::string(table_) + "[" + std::to_string(index_) + "]." + std::string(column);
}

void Row::Fail(std::string_view column, std::string_view text) const {
    if (!text.data()) throw JsonError(Location(column) + " is missing");
    throw JsonError(Location(column) + " cannot be \"" + std::string(text.substr(0, 40)) + "\"");
}

Row RowList::operator[](size_t index) const {
    size_t start = index > 0 ? ends_[index - 1] : 0;
    return Row(table_, index, cells_.data() + start, ends_[index] - start);
}

struct Document::Parser {
    ondemand::parser json;

    static std::string_view Whole(ondemand::value value);

    /// `text` must be followed by readable bytes, which all parts of the padded document are.
    simdjson_result<ondemand::document> Read(std::string_view text) {
        return json.iterate(text.data(), text.size(), text.size() + SIMDJSON_PADDING);
    }
};

/// The text of a table, object or plain value as it stands in the document.
std::string_view Document::Parser::Whole(ondemand::value value) {
    switch (value.type()) {
    case ondemand::json_type::array:
        return ondemand::array(value.get_array()).raw_json();
    case ondemand::json_type::object:
        return ondemand::object(value.get_object()).raw_json();
    default:
        return Trim(value.raw_json_token());
    }
}

Document::Document(std::string text)
    : text_(std::move(text))
    , parser_(std::make_unique<Parser>()) {
    text_.reserve(text_.size() + SIMDJSON_PADDING);
    try {
        ondemand::document document = parser_->Read(text_);
        for (ondemand::field field : document.get_object()) {
            std::string name(std::string_view(field.unescaped_key()));
            members_.push_back({std::move(name), Parser::Whole(field.value())});
        }
        if (document.current_location().error() != OUT_OF_BOUNDS)
            throw JsonError("there is more text behind the JSON object");
    } catch (const simdjson_error& error) {
        throw JsonError(std::string("the text is no JSON object: ") + error.what());
    }
}

Document::~Document() = default;

const Document::Member* Document::Find(std::string_view name) const {
    for (const Member& member : members_) {
        if (member.name == name) return member.json == "null" ? nullptr : &member;
    }
    return nullptr;
}

bool Document::Has(std::string_view name) const { return Find(name); }

void Document::Need(std::string_view name) const {
    if (!Find(name)) throw JsonError(std::string(name) + " is missing");
}

void Document::NeedRow(std::string_view name) const {
    if (Table(name).empty()) throw JsonError(std::string(name) + " has no row");
}

RowList Document::Table(std::string_view name) const {
    RowList rows;
    rows.table_ = name;
    const Member* member = Find(name);
    if (!member) return rows;
    // Reserves enough, as hardly any column takes less text than this. Growing the list would cost more than
    // the unused rest.
    rows.cells_.reserve(member->json.size() / 16 + 1);
    try {
        ondemand::document document = parser_->Read(member->json);
        for (ondemand::value element : document.get_array()) {
            if (element.type() == ondemand::json_type::object) {
                for (ondemand::field field : element.get_object()) {
                    std::string_view key = KeyOf(field.key().raw());
                    rows.cells_.push_back({key, TextOf(field.value(), rows.unescaped_)});
                }
            } else {
                rows.cells_.push_back({member->name, TextOf(element, rows.unescaped_)});
            }
            rows.ends_.push_back(rows.cells_.size());
        }
    } catch (const simdjson_error& error) {
        throw JsonError(rows.table_ + "[" + std::to_string(rows.size()) +
                        "] cannot be read: " + error.what());
    }
    return rows;
}
