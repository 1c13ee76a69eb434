/*
 * Checks how JSON rows become records where keys and fields don't match one to one: numbered
 * columns fold into an array in the order of their numbers, and some keys fill a field of another
 * name.
 */
#include "core/model/Model.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace Model;

namespace {

/// Reads one row, given as JSON.
template <class Record> std::shared_ptr<Record> Read(const std::string& row) {
    // The row is wrapped in a table because Document looks records up by table name.
    return Document(R"({"rows": [)" + row + "]}").Single<Record>("rows");
}

} // namespace

TEST(AllRecords, FoldNumberedColumnsAndRenamedKeys) {
    auto rule = Read<r_orvan_enhance>(R"({"item_id": 1, "cost": 2, "ev1_section": 10, "ev2_section": 20,
        "ev3_section": 30, "glowth1": 1.1, "glowth2": 1.2, "glowth3": 1.3, "add_attack_rate": 2})");
    EXPECT_EQ(rule->ev_section, (std::array{10, 20, 30}));
    EXPECT_EQ(rule->glowth, (std::array{1.1f, 1.2f, 1.3f}));

    auto links = Read<bl_LinkUrlNew>(
        R"({"cafe_url": "a", "onestore_url": "b", "playstore_url": "c", "appstore_url": "d"})");
    // cafe_url fills the first field and onestore_url the second.
    EXPECT_EQ(links->community_url_jp + links->community_url_tw, "ab");

    const char* row =
        R"({"explore_open": 1, "ancient_equip_open": 1, "artifact_open": 1, "guild_raid_open": 1,
        "epi_gift_open": 1, "%s": 1})";
    std::string text = row;
    EXPECT_EQ(Read<b_contents_open>(text.replace(text.find("%s"), 2, "chatting_open"))->chat_open, 1);
}
