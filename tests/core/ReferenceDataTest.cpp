/*
 * Checks how a JSON document of reference tables becomes a ReferenceData, and which documents are
 * refused. SampleDocument builds a document that loads, and the tests append rows to it or damage
 * it. Load or Failure then passes it to ReadReferenceDocument, and the test compares the resulting
 * tables or the text of the error. The row helpers take the table's name from the record type, so
 * the sample follows PlainTables when a table is added there.
 */
#include "core/model/PlainTables.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using nlohmann::ordered_json;

namespace {

template <class Record> void AddRow(ordered_json& document, const Record& record) {
    // For a name that is not there yet, operator[] inserts null and push_back turns it into an
    // array, so a table needs no preparation.
    document[std::string(Record::TableName)].push_back(ToJson(record));
}
// The table argument only lets the compiler deduce Record; its contents are not read. The overload
// below does the same for tables that hold a single row.
template <class Record> void AddEmptyRow(ordered_json& document, const Model::List<Record>&) {
    AddRow(document, Record());
}
template <class Record> void AddEmptyRow(ordered_json& document, const std::shared_ptr<Record>&) {
    AddRow(document, Record());
}

/// A document with one row in each plain table and none in the others.
ordered_json SampleDocument() {
    // The number under r_future_table shows that a name the reader does not know is passed over,
    // whatever it holds.
    ordered_json document{{"r_translation", ordered_json::array()},
                          {"r_shop", ordered_json::array()},
                          {"r_shop_reward_rate", ordered_json::array()},
                          {"r_future_table", 5}};
    ReferenceData empty;
    std::apply([&](const auto&... tables) { (AddEmptyRow(document, tables), ...); }, PlainTables(empty));
    return document;
}

ReferenceData Load(const ordered_json& document, bool global = false) {
    // Going through the dumped text makes the parser part of each test.
    return ReadReferenceDocument(Document(document.dump()), global);
}

// Gives "none" when the document loads. An exception other than JsonError is not caught here and
// fails the test.
std::string Failure(const ordered_json& document) {
    try {
        Load(document);
    } catch (const JsonError& error) {
        return error.what();
    }
    return "none";
}

template <class Record> size_t CountRows(const Model::List<Record>& table) { return table.size(); }
template <class Record> size_t CountRows(const std::shared_ptr<Record>& single) { return single ? 1 : 0; }

template <class Record> std::vector<int> Values(const Model::List<Record>& table, int Record::* column) {
    std::vector<int> values;
    for (const auto& record : table) values.push_back((*record).*column);
    return values;
}

} // namespace

TEST(ReferenceData, FillsEveryTable) {
    ReferenceData data = Load(SampleDocument());
    std::apply([](const auto&... tables) { EXPECT_TRUE(((CountRows(tables) == 1) && ...)); },
               PlainTables(data));
    // PlainTables has 66 entries; the other three are the tables that SampleDocument lists by
    // hand. Adding a plain table means raising this number.
    EXPECT_EQ(std::tuple_size_v<decltype(PlainTables(data))> + 3, 69u);
}

TEST(ReferenceData, SortsByKeyAndKeepsTheLastSingleRow) {
    ordered_json document = SampleDocument();
    // Unit 3 comes twice, with grades 1 and 3. Both rows stay, in the order of the document, so
    // the sort has to be stable; the leading 0 is the sample's own row.
    for (auto [id, grade] : {std::pair(3, 1), {1, 2}, {3, 3}, {2, 4}}) {
        Model::r_unit unit;
        unit.unit_id = id;
        unit.grade = grade;
        AddRow(document, unit);
    }
    Model::r_orvan_level rule;
    rule.max_level = 7;
    AddRow(document, rule);

    ReferenceData data = Load(document);
    EXPECT_EQ(Values(data.r_unit_list, &Model::r_unit::unit_id), (std::vector{0, 1, 2, 3, 3}));
    EXPECT_EQ(Values(data.r_unit_list, &Model::r_unit::grade), (std::vector{0, 2, 4, 1, 3}));
    EXPECT_EQ(data.r_orvan_level->max_level, 7);
}

TEST(ReferenceData, KeepsTheProductsOfTheEdition) {
    ordered_json document = SampleDocument();
    for (int edition = 0; edition <= 3; edition++) {
        Model::r_shop product;
        product.shop_id = edition;
        product.price_type = edition == 2 ? 1 : 0;
        AddRow(document, product);
        // back() is the row that AddRow has just appended, so this has to follow it.
        document["r_shop"].back()["product_use_server"] = edition;
    }
    EXPECT_EQ(Values(Load(document, false).r_shop_list, &Model::r_shop::shop_id), (std::vector{0, 1}));
    ReferenceData global = Load(document, true);
    EXPECT_EQ(Values(global.r_shop_list, &Model::r_shop::shop_id), (std::vector{0, 2}));
    // The ids of the products with price_type 0, including 1 and 3, which the global edition does
    // not keep in r_shop_list.
    EXPECT_EQ(global.tmp_shop_id_list, (std::vector<std::string>{"j_0", "j_1", "j_3"}));

    // The error counts rows as they stand in the document, before any are filtered out.
    document["r_shop"][1].erase("product_use_server");
    EXPECT_EQ(Failure(document), "r_shop[1].product_use_server is missing");
}

TEST(ReferenceData, GroupsRatesAndTexts) {
    ordered_json document = SampleDocument();
    for (auto [shop, item] : {std::pair(5, 1), {7, 2}, {5, 3}}) {
        Model::r_shop_reward_rate rate;
        rate.shop_id = shop;
        rate.item_id = item;
        AddRow(document, rate);
    }
    Model::r_translation text;
    text.keyword = "HELLO";
    text.en = "Hello";
    AddRow(document, text);

    ReferenceData data = Load(document);
    EXPECT_EQ(Values(data.r_shop_reward_rate_list[5], &Model::r_shop_reward_rate::item_id),
              (std::vector{1, 3}));
    // Three rates fall into two groups, shops 5 and 7, and within shop 5 the items keep their
    // order.
    EXPECT_EQ(data.r_shop_reward_rate_list.size(), 2u);
    EXPECT_EQ(data.r_translation_dic.at("HELLO")->en, "Hello");

    AddRow(document, text);
    // r_translation starts empty in the sample, so the second HELLO is row 1.
    EXPECT_EQ(Failure(document), "r_translation[1].keyword is \"HELLO\" once more");
}

TEST(ReferenceData, RefusesADocumentWithAFault) {
    ordered_json document = SampleDocument();
    document["r_buff"][0].erase("value2");
    EXPECT_EQ(Failure(document), "r_buff[0].value2 is missing");
    document.erase("r_buff");
    EXPECT_EQ(Failure(document), "r_buff is missing");
    // nlohmann reads these braces as an object, not as a list of rows, so the value 1 is what gets
    // taken for row 0.
    document["r_buff"] = {{"buff_id", 1}};
    EXPECT_TRUE(Failure(document).starts_with("r_buff[0] cannot be read"));
}

TEST(ReferenceData, RefusesADocumentThatLeavesNothingToPlay) {
    for (const std::string table : {"r_stage", "r_continent", "r_option", "r_orvan_level", "r_orvan_enhance",
                                    "r_orvan_evolution", "r_gift_appear"}) {
        // A new sample for each table makes sure that the named one alone is empty.
        ordered_json document = SampleDocument();
        document[table].clear();
        EXPECT_EQ(Failure(document), table + " has no row");
    }
    ordered_json document = SampleDocument();
    document["r_hot_time"].clear();
    EXPECT_EQ(Failure(document), "none");
}
