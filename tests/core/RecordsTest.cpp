/*
 * Reads and writes a sample record whose columns use each option of the column list, then checks
 * the document that holds the tables. One good row serves as the pattern, and each failing case
 * differs from it in a single place, so the message can be compared exactly. A document reads its
 * tables when asked for them, in whatever order.
 */
#include "core/model/Record.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace Model {

struct p_sample {
    // Key gives another name in the row, and the # in it stands for 1 to 3. OrKey accepts a second
    // name and is the one written. Optional with a value supplies it for null or missing columns;
    // without one the field stays as it was. Computed columns are not read but are written.
    // Complete needs id and ticket to be read already.
    COLUMNS(p_sample,
        (int, id)
        (std::string, name, Key("title"))
        (long, exp, OrKey("Exp"))
        (int, ticket, Optional("1"))
        (int, kept, Optional())
        (float[3], rate, Key("rate#_value"))
        (BigInteger, gold)
        (DateTime, end)
        (bool, live)
        (int, sum, Computed))

    void Complete(const Row&) { sum = id + ticket; }
};

} // namespace Model

namespace {

using Model::p_sample;

// The values come in mixed forms on purpose: numbers as text, a plus sign, an exponent, a null and
// an unknown column, which is skipped. The 2 in live reads as false.
const std::string Sample = R"({"id": "7", "title": "a \"b\"\u00e9", "exp": 5, "ticket": null,
    "rate1_value": 1, "rate2_value": "+2.5", "rate3_value": -3e1, "gold": 123456789012345678901234567890,
    "end": "2021-03-01 12:00:00", "live": 2, "future": [{"x": 1}]})";

std::string With(std::string_view part, std::string_view changed) {
    // Only the first match is replaced, in a copy. A part that does not occur makes replace throw,
    // so a mistyped case cannot pass unnoticed.
    return std::string(Sample).replace(Sample.find(part), part.size(), changed);
}

Document Rows(const std::string& rows) { return Document(R"({"rt_type": [1], "p_sample": [)" + rows + "]}"); }

std::string Failure(const std::function<void()>& call) {
    try {
        call();
    } catch (const JsonError& error) {
        return error.what();
    }
    // Stands for a call without a JsonError; other exceptions pass through to the test.
    return "none";
}

} // namespace

TEST(Records, ReadEveryKindOfColumn) {
    Document reply = Rows(Sample + "," + With(R"("exp": 5)", R"("Exp": 6, "kept": 4)"));
    auto records = reply.Rows<p_sample>();
    ASSERT_EQ(records.size(), 2u);
    const p_sample& record = *records[0];
    EXPECT_EQ(record.id, 7);
    EXPECT_EQ(record.name, "a \"b\"é");
    EXPECT_EQ(record.exp, 5);
    EXPECT_EQ(record.ticket, 1);
    EXPECT_EQ(record.kept, 0);
    EXPECT_EQ(record.rate, (std::array{1.0f, 2.5f, -30.0f}));
    EXPECT_EQ(record.gold.Text(), "123456789012345678901234567890");
    EXPECT_EQ(record.end, DateTime(2021, 3, 1, 12));
    EXPECT_FALSE(record.live);
    EXPECT_EQ(record.sum, 8);
    EXPECT_EQ(records[1]->exp, 6);
    EXPECT_EQ(records[1]->kept, 4);
    // With several rows Single gives the last one and FirstRow the first.
    EXPECT_EQ(reply.Single<p_sample>()->exp, 6);
    EXPECT_EQ(reply.FirstRow<p_sample>()->exp, 5);
}

TEST(Records, FailuresNameTheirPlace) {
    // The broken row follows a good one, hence index 1. An int takes neither 7.0 nor 2147483648,
    // one above its maximum. The gold case replaces the first twenty digits only, so ten remain
    // behind 1e9. A nested list counts as a missing value.
    const std::pair<std::string, std::string> cases[] = {
        {With(R"("id": "7")", R"("id": null)"), "p_sample[1].id is missing"},
        {With(R"("id": "7")", R"("id": 7.0)"), "p_sample[1].id cannot be \"7.0\""},
        {With(R"("id": "7")", R"("id": 2147483648)"), "p_sample[1].id cannot be \"2147483648\""},
        {With(R"("id": "7")", R"("id": "+-7")"), "p_sample[1].id cannot be \"+-7\""},
        {With("rate3_value", "rate4_value"), "p_sample[1].rate3_value is missing"},
        {With("-3e1", "\"inf\""), "p_sample[1].rate3_value cannot be \"inf\""},
        {With("2021-03-01", "2021-02-30"), "p_sample[1].end cannot be \"2021-02-30 12:00:00\""},
        {With("12345678901234567890", "1e9"), "p_sample[1].gold cannot be \"1e91234567890\""},
        {With(R"("live": 2)", R"("live": [2])"), "p_sample[1].live is missing"},
    };
    for (const auto& [row, message] : cases) {
        Document reply = Rows(Sample + "," + row);
        EXPECT_EQ(Failure([&] { reply.Rows<p_sample>(); }), message);
    }
}

TEST(Records, AreReadAgainInPlaceOnlyAsAWhole) {
    p_sample record;
    record.kept = 3;
    Model::Read(record, Rows(Sample).Table("p_sample")[0]);
    EXPECT_EQ(record.id, 7);
    // The row has no kept column, so the value from before the read remains.
    EXPECT_EQ(record.kept, 3);

    Document broken =
        Rows(With(R"("id": "7")", R"("id": 8)") + "," + With(R"("live": 2)", R"("live": "no")"));
    EXPECT_NE(Failure([&] { Model::Read(record, broken.Table("p_sample")[1]); }), "none");
    EXPECT_EQ(record.id, 7);
}

TEST(Records, AreWrittenInTheOrderOfTheirColumns) {
    auto record = Rows(Sample).Single<p_sample>();
    record->name = "b";
    // Big numbers are written as text, as JSON readers may lose digits of large numbers, and dates
    // get milliseconds that the sample did not have.
    EXPECT_EQ(
        ToJson(*record).dump(),
        R"({"id":7,"title":"b","Exp":5,"ticket":1,"kept":0,"rate1_value":1.0,"rate2_value":2.5,)"
        R"("rate3_value":-30.0,"gold":"123456789012345678901234567890","end":"2021-03-01 12:00:00.000",)"
        R"("live":0,"sum":8})");
}

TEST(Document, GivesTablesInAnyOrder) {
    Document reply(
        R"({"a": [{"x": 1}, {"x": 2}], "rt_type": ["5"], "none": null, "empty": [], "b": [{"x": 3}]})");
    int sum = 0;
    // Table a is walked once for each row of b, although it comes earlier in the text: (1 + 2) * 3
    // = 9.
    for (Row b : reply.Table("b")) {
        for (Row a : reply.Table("a")) sum += a.Get<int>("x") * b.Get<int>("x");
    }
    EXPECT_EQ(sum, 9);
    EXPECT_EQ(reply.First<int>("rt_type"), 5);
    EXPECT_TRUE(reply.Table("none").empty() && reply.Table("missing").empty());
    // An empty table is there, but a null one is not; Table gives no rows for either.
    EXPECT_TRUE(reply.Has("empty") && !reply.Has("none") && !reply.Has("missing"));
    EXPECT_EQ(Failure([&] { reply.First<int>("empty"); }), "empty[0].empty is missing");
}

TEST(Document, RefusesBrokenText) {
    for (const char* text :
         {"", "[1]", "{", R"({"a": [{"x": 1})", R"({"a": 1} 2)", R"({"a" 1})", "{\"\xff\": 1}"}) {
        // The braces matter: with parentheses this would declare a function named reply.
        EXPECT_NE(Failure([&] { Document reply{std::string(text)}; }), "none") << text;
    }
    for (const char* text :
         {R"({"a": 5})", R"({"a": {"x": 1}})", R"({"a": [{"x" 1}]})", R"({"a": [{"x": 1 "y": 2}]})"}) {
        // Here the error may come as late as the call of Table, since the fault lies inside the
        // table.
        EXPECT_NE(Failure([&] { Document(text).Table("a"); }), "none") << text;
    }
}
