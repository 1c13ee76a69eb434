// What COLUMNS is made of.

// RECORD_EACH(M, (a)(b)(c)) gives M(a) M(b) M(c): each step names the next one, which takes the next
// parentheses.
#define RECORD_EACH(Macro, columns) RECORD_CLOSE(Macro##_1 columns)
#define RECORD_CLOSE(...) RECORD_CLOSE_(__VA_ARGS__)
#define RECORD_CLOSE_(...) __VA_ARGS__##_END

#define RECORD_FIELD_1(...) RECORD_FIELD(__VA_ARGS__) RECORD_FIELD_2
#define RECORD_FIELD_2(...) RECORD_FIELD(__VA_ARGS__) RECORD_FIELD_1
#define RECORD_FIELD_1_END
#define RECORD_FIELD_2_END
#define RECORD_FIELD(Type, name, ...) Model::Detail::Field<Type> name{};

#define RECORD_COLUMN_1(...) RECORD_COLUMN(__VA_ARGS__) RECORD_COLUMN_2
#define RECORD_COLUMN_2(...) RECORD_COLUMN(__VA_ARGS__) RECORD_COLUMN_1
#define RECORD_COLUMN_1_END
#define RECORD_COLUMN_2_END
#define RECORD_COLUMN(Type, name, ...)                                                                       \
    Model::Detail::MakeColumn<Type>(#name, offsetof(Self, name) __VA_OPT__(, ) __VA_ARGS__),

namespace Model::Detail {

template <class T> struct FieldOf {
    using Element = T;
    using Type = T;
    static constexpr int Count = 1;
};
template <class T, size_t N> struct FieldOf<T[N]> {
    using Element = T;
    using Type = std::array<T, N>;
    static constexpr int Count = N;
};
template <class T> using Field = typename FieldOf<T>::Type;

void Write(int number, nlohmann::ordered_json& value);
void Write(long number, nlohmann::ordered_json& value);
void Write(float number, nlohmann::ordered_json& value);
void Write(bool flag, nlohmann::ordered_json& value);
void Write(const std::string& text, nlohmann::ordered_json& value);
void Write(const DateTime& time, nlohmann::ordered_json& value);
void Write(const BigInteger& number, nlohmann::ordered_json& value);

template <class T> bool ReadField(std::string_view text, void* field) {
    return Convert(text, *static_cast<T*>(field));
}

template <class T> void WriteField(const void* field, nlohmann::ordered_json& value) {
    Write(*static_cast<const T*>(field), value);
}

consteval void Apply(Column& column, Key key) { column.key = key.key; }
consteval void Apply(Column& column, OrKey key) { column.secondKey = key.key; }
consteval void Apply(Column& column, decltype(Computed)) { column.computed = true; }
consteval void Apply(Column& column, Optional optional) {
    column.optional = true;
    if (optional.fallback) column.fallback = optional.fallback;
}

template <class T> consteval Column MakeColumn(const char* name, size_t offset, auto... attributes) {
    using Element = typename FieldOf<T>::Element;
    Column column;
    column.key = name;
    column.offset = offset;
    column.size = sizeof(Element);
    column.count = FieldOf<T>::Count;
    column.read = ReadField<Element>;
    column.write = WriteField<Element>;
    (Apply(column, attributes), ...);
    bool numbered = column.key.find('#') != std::string_view::npos;
    if (numbered != std::is_array_v<T>) throw "an array, and only an array, has a key with # in it";
    return column;
}

void ReadColumns(void* record, std::span<const Column> columns, const Row& row);
void WriteColumns(const void* record, std::span<const Column> columns, nlohmann::ordered_json& object);

template <class Record> void ReadInto(Record& record, const Row& row) {
    if constexpr (requires { Record::Columns(); }) ReadColumns(&record, Record::Columns(), row);
    if constexpr (requires { record.Complete(row); }) record.Complete(row);
}

} // namespace Model::Detail

template <class Record> void Model::Read(Record& record, const Row& row) {
    Record read = record;
    Detail::ReadInto(read, row);
    record = std::move(read);
}

template <class Record> std::shared_ptr<Record> Row::Make() const {
    auto record = std::make_shared<Record>();
    Model::Detail::ReadInto(*record, *this);
    return record;
}

template <class Json> Json ToJson(const auto& record) {
    Json object;
    Model::Detail::WriteColumns(&record, record.Columns(), object);
    return object;
}
