#include "server/ContentNeeds.h"

#include "core/model/RuleIds.h"
#include "core/model/StartRecords.h"

#include <set>

namespace Server {

static void NeedAnyRow(const Content& content, const char* reference) {
    if (content[reference].empty()) throw std::runtime_error(std::string(reference) + " has no row");
}

/// Throws unless the reference table has a row with this number.
static void NeedRow(const Content& content, const char* reference, const char* column, int number,
                    const std::string& user) {
    if (FindRow(content[reference], column, number)) return;
    throw std::runtime_error(std::string(reference) + " lacks the " + column + " " + std::to_string(number) +
                             ", which " + user + " needs");
}

/// Foreign keys between reference tables. 0 names no row.
static const ForeignKey neededKeys[] = {
    {"r_dungeon", {"need_chapter_id"}, "r_stage", "chapter_id"},
    {"r_story", {"need_stage_id"}, "r_stage", "chapter_id"},
    {"r_guild_raid", {"raid_boss"}, "r_guild_raid_boss", "raid_boss_id"},
    {"r_unit",
     {"get_effect1", "get_effect2", "get_effect3", "get_effect4", "join_effect1", "join_effect2",
      "join_effect3", "join_effect4", "join_effect5"},
     "r_option",
     "option_id"},
    {"r_orvan_skill", {"skill_effect"}, "r_option", "option_id"},
    {"r_costume", {"costume_effect", "frame_effect"}, "r_option", "option_id"},
    {"r_treasure", {"hold_effect"}, "r_option", "option_id"},
    {"r_artifact", {"hold_effect"}, "r_option", "option_id"},
    {"r_equip", {"equip_effect1", "equip_effect2", "equip_effect3"}, "r_option", "option_id"},
    {"r_equip_remodeling", {"equip_remodeling_effect"}, "r_option", "option_id"},
    {"r_ancient_equip_set", {"set_effect1", "set_effect2", "set_effect3"}, "r_option", "option_id"},
    {"r_ancient_equip_set", {"ancient_equip_set_id"}, "r_ancient_equip", "ancient_equip_set_id"},
    {"r_build_effect", {"effect_id"}, "r_option", "option_id"},
    {"r_guild_treasure", {"effect_id"}, "r_guild_effect", "effect_id"},
    {"b_coupon", {"reward_id"}, "r_item", "item_id"},
    {"b_guild_system",
     {"attendance_normal_item_id_1", "attendance_normal_item_id_2", "attendance_special_item_id_1",
      "attendance_special_item_id_2", "attendance_ad_item_id_1", "attendance_ad_item_id_2"},
     "r_item",
     "item_id"},
    {"r_arena_reward",
     {"day_reward1_id", "day_reward2_id", "season_reward1_id", "season_reward2_id", "battle_reward1",
      "battle_reward2", "battle_reward3"},
     "r_item",
     "item_id"},
    {"r_attendance", {"reward_id"}, "r_item", "item_id"},
    {"r_costume", {"item_id"}, "r_item", "item_id"}, // who buys a second one gets its price back
    {"r_dungeon", {"get_reward_1", "get_reward_2", "get_reward_3"}, "r_item", "item_id"},
    {"r_equip", {"item_id"}, "r_item", "item_id"},
    {"r_event", {"reward1", "reward2", "reward3", "reward4", "reward5"}, "r_item", "item_id"},
    {"r_event_shop", {"item_id"}, "r_item", "item_id"},
    {"r_expedition", {"get_reward_1", "get_reward_2", "get_reward_3"}, "r_item", "item_id"},
    {"r_frog_shop", {"item_id"}, "r_item", "item_id"},
    {"r_frog_shop_rank", {"season_reward_id"}, "r_item", "item_id"},
    {"r_gift_list", {"item_id"}, "r_item", "item_id"},
    {"r_guild_mission", {"reward_item_id"}, "r_item", "item_id"},
    {"r_guild_product", {"reward1_item_id", "reward2_item_id"}, "r_item", "item_id"},
    {"r_guild_raid_reward", {"reward1_id", "reward2_id"}, "r_item", "item_id"},
    {"r_mileage", {"reward"}, "r_item", "item_id"},
    {"r_mission", {"item_id"}, "r_item", "item_id"},
    {"r_offline_reward", {"reward_id"}, "r_item", "item_id"},
    {"r_shop", {"daily_item_id"}, "r_item", "item_id"},
    {"r_shop_reward_rate", {"item_id"}, "r_item", "item_id"},
    {"r_story", {"reward_id"}, "r_item", "item_id"},
    {"r_tutorial_mission", {"reward"}, "r_item", "item_id"},
    {"r_unit", {"sell_num"}, "r_item", "item_id"},
};

/// Rows that the game's rules name.
static const struct {
    const char* table;
    const char* column;
    std::vector<int> numbers;
} neededRows[] = {
    {"r_explore", "reward_type", {1, 2, 3, 4}},
    {"r_gacha_appear", "rare", {1, 2, 3, 4, 5, 6, 7}},
    {"r_guild_treasure", "treasure_id", {GuildTreasure::MemberCount}},
    {"r_orvan_growth_rate", "lv_section", {1, 10}},
    {"r_unit", "unit_class", {1, 2}},
};

/// Columns that count up without a gap, each group from `first` on. The last ones can be dropped.
static const struct {
    const char* table;
    const char* column;
    int first;
    const char* group = nullptr;
} gaplessColumns[] = {
    {"r_account_level", "account_lv", 1},  {"r_artifact", "upgrade", 0, "artifact_id"},
    {"r_attendance", "attendance_day", 1}, {"r_build", "build_lv", 1, "build_id"},
    {"r_builder_effect", "builder_lv", 1}, {"r_expedition", "expedition_id", 350101},
    {"r_guild_level", "guild_level", 1},   {"r_guild_raid_boss", "number", 1, "raid_boss_id"},
    {"r_stage", "continent_id", 310101},   {"r_stage", "chapter", 1, "continent_id"},
};

/// Columns by which the game looks for a single row. With two such rows it fails, and with some of these
/// tables, it lets nobody in.
static const std::pair<const char*, const char*> uniqueColumns[] = {
    {"r_account_level", "account_lv"},
    {"r_ancient_equip", "ancient_equip_id"},
    {"r_ancient_equip_set", "ancient_equip_set_id"},
    {"r_attendance", "attendance_day"},
    {"r_buff", "buff_id"},
    {"r_build_effect", "effect_id"},
    {"r_builder", "builder_id"},
    {"r_builder_effect", "builder_lv"},
    {"r_continent", "continent_id"},
    {"r_costume", "costume_id"},
    {"r_dungeon", "dungeon_id"},
    {"r_equip", "equip_id"},
    {"r_equip_remodeling", "equip_remodeling_id"},
    {"r_event", "event_quest_id"},
    {"r_event_shop", "item_id"},
    {"r_event_shop", "shop_id"},
    {"r_explore", "reward_type"},
    {"r_gacha", "gacha_id"},
    {"r_gift_list", "gift_id"},
    {"r_guild_effect", "effect_id"},
    {"r_guild_level", "guild_level_id"},
    {"r_guild_mission", "mission_id"},
    {"r_guild_product", "product_id"},
    {"r_guild_raid", "raid_boss"},
    {"r_guild_raid_skill", "raid_boss_skill_id"},
    {"r_guild_treasure", "treasure_id"},
    {"r_mission", "mission_rid"},
    {"r_option", "option_id"},
    {"r_orvan_growth_rate", "lv_section"},
    {"r_orvan_skill", "skill_id"},
    {"r_quest", "quest_id"},
    {"r_shop", "shop_id"},
    {"r_treasure", "treasure_id"},
    {"r_tutorial_mission", "tutorial_mission_id"},
    {"r_unit", "unit_id"},
};

/// Throws where a row was copied with its id.
static void CheckIds(const Content& content) {
    for (const auto& [table, column] : uniqueColumns) {
        std::set<int> ids;
        for (const Json& row : content[table])
            if (!ids.insert(Int(row, column)).second)
                throw std::runtime_error(std::string(table) + " has two rows with the " + column + " " +
                                         Text(row, column));
    }
}

/// Throws where an unreadable cell would let nobody in. The other tables are checked as the client reads
/// them, which skips the column of `r_build_effect` that is for the server alone.
static void CheckServiceTables(const Content& content) {
    for (const char* table :
         {"b_contents_open", "b_guild_system", "bl_client_version", "bl_server_state", "r_build_effect"})
        for (const Json& row : content[table])
            for (const auto& [column, cell] : row.items())
                if (!cell.is_number())
                    throw std::runtime_error(std::string(table) + " needs a number in " + column);
    for (const Json& coupon : content["b_coupon"])
        if (!DateTime::Parse(Text(coupon, "close_time")))
            throw std::runtime_error("b_coupon needs a time in close_time");
    const Document others(
        Json{{"bl_assetbundle", content["bl_assetbundle"]}, {"bl_maintenance", content["bl_maintenance"]}}
            .dump());
    others.Rows<Model::bl_assetbundle>();
    others.Rows<Model::bl_maintenance>();
}

void CheckNeeds(const Content& content) {
    CheckIds(content);
    CheckServiceTables(content);
    for (const char* table : {"b_contents_open", "b_guild_system", "bl_LinkUrlNew", "bl_client_version",
                              "bl_maintenance_text", "bl_server_state", "r_build_effect", "r_guild_raid"})
        NeedAnyRow(content, table);
    if (!FindRow(content["r_gift_list"], "gift_type", 1)) // either kind of special gift will do
        NeedRow(content, "r_gift_list", "gift_type", 0, "the game");
    for (const ForeignKey& key : neededKeys)
        for (const Json& row : content[key.table])
            for (const char* column : key.columns)
                if (const int number = Int(row, column))
                    NeedRow(content, key.reference, key.referenceColumn, number, key.table);
    for (const Json& product : content["r_shop"]) // may hold gear, too
        for (const auto& each : ItemsIn(product, "item#_id", "item#_amount", 5))
            if (!FindRow(content["r_costume"], "origin_id", each.item_id) &&
                !FindRow(content["r_equip"], "equip_id", each.item_id))
                NeedRow(content, "r_item", "item_id", each.item_id, "r_shop");
    for (const Json& item : content["r_item"]) {
        const int reward = Int(item, "box_reward_id"); // an item, or for tickets the number of their draw
        if (reward >= 10'000)
            NeedRow(content, "r_item", "item_id", reward, "a box");
        else if (reward > 0)
            NeedRow(content, "r_gacha", "gacha_id", reward, "a ticket");
    }
    for (const auto& need : neededRows)
        for (const int number : need.numbers) NeedRow(content, need.table, need.column, number, "the game");
    for (const auto& [table, column, first, group] : gaplessColumns) {
        NeedAnyRow(content, table);
        std::set<std::pair<int, int>> all; // group and number
        const auto groupOf = [group = group](const Json& row) { return group ? Int(row, group) : 0; };
        for (const Json& row : content[table]) all.emplace(groupOf(row), Int(row, column));
        for (const auto& [id, number] : all) {
            if (number > first && !all.contains({id, number - 1}))
                throw std::runtime_error(
                    std::string(table) + " lacks the " + column + " " + std::to_string(number - 1) +
                    (group ? " of the " + std::string(group) + " " + std::to_string(id) : ""));
        }
    }
    for (const Json& item : content.ChosenStart().tables.at("p_item"))
        NeedRow(content, "r_item", "item_id", Int(item, "item_id"), "a new player");
}

} // namespace Server
