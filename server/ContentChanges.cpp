#include "server/ContentChanges.h"

#include "core/model/ModeRecords.h"
#include "core/model/PlayerGrowth.h"
#include "core/state/Num.h"
#include "core/state/State.h"

#include <functional>

namespace Server {

// ---- foreign keys to reference tables. Those of a new table of a player or a guild belong here, too.

/// A table whose rows go with the reference row that they name: they are set aside while it is dropped. The
/// column has the same name in both tables.
struct OwnedRows {
    const char* table;
    const char* column;
    const char* reference;
    /// The columns with levels, and those of the reference row with their limits.
    std::vector<std::pair<const char*, const char*>> levels = {};
    /// The columns that repeat those of the reference row.
    std::vector<const char*> copies = {};
};

static const OwnedRows ownedRows[] = {
    {"p_ancient_equip", "ancient_equip_id", "r_ancient_equip", {{"enhance_lv", "upgrade_max"}}},
    {"p_artifact", "artifact_id", "r_artifact"},
    {"p_artifact_store", "artifact_id", "r_artifact"},
    {"p_build_change_free", "builder_id", "r_builder"},
    {"p_build_effect", "builder_id", "r_builder"},
    {"p_build_effect_value", "effect_id", "r_build_effect", {{"effect_value", "max_value"}}},
    {"p_build_step", "build_id", "r_build"},
    {"p_builder", "builder_id", "r_builder"},
    {"p_costume", "costume_id", "r_costume"},
    {"p_dungeon", "dungeon_id", "r_dungeon"},
    {"p_equip",
     "equip_id",
     "r_equip",
     {{"equip_effect1_level", "equip_effect1_max_level"},
      {"equip_effect2_level", "equip_effect2_max_level"},
      {"equip_effect3_level", "equip_effect3_max_level"}},
     {"equip_effect1", "equip_effect2", "equip_effect3"}},
    {"p_equip_remodeling",
     "equip_remodeling_id",
     "r_equip_remodeling",
     {{"equip_remodeling_level", "max_level"}}},
    {"p_event", "event_quest_id", "r_event", {}, {"event_id", "target_cnt", "close_time"}},
    {"p_event_shop", "shop_id", "r_event_shop", {}, {"event_id", "item_id"}},
    {"p_gacha", "gacha_id", "r_gacha"},
    {"p_guild_mission", "mission_id", "r_guild_mission"},
    {"p_guild_product", "product_id", "r_guild_product"},
    {"p_guild_treasure", "treasure_id", "r_guild_treasure", {{"treasure_level", "max_level"}}},
    {"p_mileage", "gacha_origin_id", "r_gacha"},
    {"p_mileage_reward", "mileage_id", "r_mileage"},
    {"p_mission", "mission_id", "r_mission"},
    {"p_orvan_skill", "skill_id", "r_orvan_skill", {{"skill_level", "skill_effect_max_level"}}},
    {"p_quest", "quest_id", "r_quest", {{"quest_level", "quest_maxLevel"}}},
    {"p_shop", "shop_id", "r_shop"},
    {"p_story", "story_id", "r_story"},
    {"p_treasure", "treasure_id", "r_treasure", {{"level", "max_level"}}},
    {"p_tutorial_mission", "tutorial_mission_id", "r_tutorial_mission"},
    {"p_unit", "unit_id", "r_unit"},
};

/// Foreign keys whose rows stay. While the reference row is dropped, the one before it is named instead.
static const ForeignKey replacedKeys[] = {
    {"p_account", {"char_icon"}, "r_costume", "origin_id"},
    {"p_account", {"player_level"}, "r_account_level", "account_lv"},
    {"p_attendance", {"attendance_day"}, "r_attendance", "attendance_day"},
    {"p_build_effect", {"build_id"}, "r_build", "build_id"},
    {"p_build_effect", {"effect_id"}, "r_build_effect", "effect_id"},
    {"p_builder", {"enhance_lv"}, "r_builder_effect", "builder_lv"},
    {"p_guild_product", {"unit_id"}, "r_unit", "unit_id"},
    {"p_guild_raid_boss", {"raid_boss_id"}, "r_guild_raid", "raid_boss"},
    {"p_special_gift", {"gift_id"}, "r_gift_list", "gift_id"},
    {"raid_week", {"raid_boss"}, "r_guild_raid", "raid_boss"},
};

// ---- columns that came after the first accounts

/// A column that saved rows may lack, and its value for them.
struct NewColumn {
    const char* table;
    const char* column;
    Json value;
};

static const NewColumn newColumns[] = {
    {"p_info", "guild_raid_ticket", 1},
    {"p_info", "frog_shop_ad", 0},
    {"p_info", "frog_ad_time", "0001-01-01 00:00:00"},
};

// ---- replaced values

/// Replaces a value until the content provides for it again.
static void Replace(Json& row, const std::string& column, const Json& value) {
    const Json saved = row.at(column);
    if (saved == value) return;
    row["saved"][column] = saved;
    row["shown"][column] = value;
    row[column] = value;
}

/// Puts the saved values back, unless the player has changed one since.
static void Restore(Json& row) {
    if (!row.contains("saved")) return;
    const Json saved = row["saved"], shown = row["shown"];
    row.erase("saved");
    row.erase("shown");
    const auto isUnchanged = [&](const auto& cell) { return row.at(cell.key()) == cell.value(); };
    if (std::ranges::all_of(shown.items(), isUnchanged)) row.update(saved);
}

static void Limit(Json& row, const std::string& column, int most) {
    if (Int(row, column) > most) Replace(row, column, most);
}

/// Replaces a chapter that was dropped by the end of the one before it. Returns the chapter.
static const Json& FitStage(const Content& content, Json& row, int chapter_id, const char* stage) {
    const Json& chapter = RowAtOrBelow(content["r_stage"], "chapter_id", chapter_id);
    if (Int(chapter, "chapter_id") < chapter_id) Replace(row, stage, chapter.at("stage"));
    Limit(row, stage, Int(chapter, "stage"));
    return chapter;
}

static void FitPosition(const Content& content, Json& row) {
    const int chapter_id = Int(row, "continent_id") * 100 + Int(row, "chapter");
    const Json& chapter = FitStage(content, row, chapter_id, "cur_stage");
    Replace(row, "continent_id", chapter.at("continent_id"));
    Replace(row, "chapter", chapter.at("chapter"));
}

static void FitInfo(const Content& content, Json& row) {
    const Json& chapter = FitStage(content, row, Int(row, "last_chapter_id"), "stage");
    Replace(row, "last_chapter_id", chapter.at("chapter_id"));
}

static void FitHero(const Content& content, Json& row) {
    const Json& level = content["r_orvan_level"].at(0);
    Limit(row, "orvan_level", Int(level, "max_level") + Int(level, "option_max_level"));
}

/// Other players' games accept no more added levels than the hero can have.
static void FitOption(const Content& content, Json& row) {
    const BigInteger most =
        Num::OptionValueConversionBigInt_Multiply(Int(content["r_orvan_level"].at(0), "max_level"));
    if (Int(row, "option_id") == State::OPTION::ORVAN_LEVEL_UP && Big(row, "value") > most)
        Replace(row, "value", most.Text());
}

static void FitArtifact(const Content& content, Json& row) {
    const Json steps = RowsWith(content["r_artifact"], "artifact_id", Int(row, "artifact_id"));
    const Json& step = RowAtOrBelow(steps, "upgrade", Int(row, "artifact_upgrade"));
    Replace(row, "artifact_upgrade", step.at("upgrade"));
    Limit(row, "artifact_level", Int(step, "glowth_max_level"));
}

/// The stage behind the last one means that all are cleared.
static void FitExpedition(const Content& content, Json& row) {
    const Json& stages = content["r_expedition"];
    const int last = Int(stages.back(), "expedition_id"), own = Int(row, "expedition_id");
    Replace(row, "expedition_id",
            own > last ? last + 1 : Int(RowAtOrBelow(stages, "expedition_id", own), "expedition_id"));
}

static void FitBuildJob(const Content& content, Json& row) {
    Limit(row, "step_id", int(RowsWith(content["r_build"], "build_id", Int(row, "build_id")).size()));
}

/// Ends a trip, as long as the unit is gone. A trip of a length that was dropped counts as the closest one.
static void FitTrip(const Content& content, Json& row) {
    if (!FindRow(content["r_unit"], "unit_id", Int(row, "unit_id")))
        return Replace(row, "explore", Model::ExploreIdle);
    const Json& rule = GetRow(content["r_explore"], "reward_type", 1);
    const auto distance = [own = Int(row, "explore_time")](int minutes) { return std::abs(minutes - own); };
    Replace(row, "explore_time",
            std::ranges::min({Int(rule, "time1"), Int(rule, "time2"), Int(rule, "time3")}, {}, distance));
}

/// Completes an event's quest whose target was lowered to what the player has reached.
static void FitQuest(const Content&, Json& row) {
    Limit(row, "cur_cnt", Int(row, "target_cnt"));
    if (Int(row, "get_reward") == 0 && row["cur_cnt"] == row["target_cnt"]) row["get_reward"] = 1;
}

static void FitPointPurchases(const Content& content, Json& row) {
    const Json& product = GetRow(content["r_event_shop"], "shop_id", Int(row, "shop_id"));
    row["sold_out"] = int(Int(row, "buy_count") >= Int(product, "buy_limit"));
}

/// Works out what is left to buy under today's limit. Older rows don't say how much of it was used.
static void FitPurchases(const Content& content, Json& row) {
    const Json& product = GetRow(content["r_shop"], "shop_id", Int(row, "shop_id"));
    const int limit = Int(product, "buy_limit"), bought = Int(row, "buy_amount");
    if (!row.contains("limit_used")) {
        const bool isRefilled = Int(product, "reset_type") != 0;
        row["limit_used"] = isRefilled ? std::clamp(limit - Int(row, "remaining"), 0, bought) : bought;
    }
    row["remaining"] = std::max(limit - Int(row, "limit_used"), 0);
}

// ---- whole tables

/// Lets one row of each group have a mark: the first that has it. If that is gone for now, another one gets
/// it.
static void MarkOne(Json& rows, const char* column, int mark, int unmarked, const auto& groupOf) {
    std::map<int, Json*> marked, others;
    for (Json& row : rows) {
        const int group = groupOf(row);
        if (Int(row, column) == mark && !marked.emplace(group, &row).second) row[column] = unmarked;
        if (Int(row, column) == unmarked) others.emplace(group, &row);
    }
    for (const auto& [group, row] : others)
        if (!marked.contains(group)) Replace(*row, column, mark);
}

static void SetAsideUnless(const std::function<bool(const Json& row)>& isKnown, Json& rows, Json& dropped) {
    auto& all = rows.get_ref<Json::array_t&>();
    const auto first = std::stable_partition(all.begin(), all.end(), isKnown);
    std::move(first, all.end(), std::back_inserter(dropped.get_ref<Json::array_t&>()));
    all.erase(first, all.end());
}

static void FitUnits(const Content& content, Json& units, Json&) {
    MarkOne(units, "is_join", Model::UnitJoined, Model::UnitFree, [&](const Json& unit) {
        return Int(GetRow(content["r_unit"], "unit_id", Int(unit, "unit_id")), "unit_class");
    });
}

static void FitCostumes(const Content&, Json& costumes, Json&) {
    MarkOne(costumes, "wear", 1, 0, [](const Json&) { return 0; });
}

/// Sets aside the mails that hold an item which the game doesn't have.
static void FitMails(const Content& content, Json& mails, Json& dropped) {
    const auto isKnown = [&](const auto& each) {
        return FindRow(content["r_item"], "item_id", each.item_id) != nullptr;
    };
    const auto hasKnownItems = [&](const Json& mail) {
        return std::ranges::all_of(ItemsIn(mail, "reward#_id", "reward#_amount", 5), isKnown);
    };
    SetAsideUnless(hasKnownItems, mails, dropped);
}

/// Makes a rule for a table of one for a row.
template <void (*fit)(const Content&, Json& row)>
static void ForEach(const Content& content, Json& rows, Json&) {
    for (Json& row : rows) fit(content, row);
}

/// What tables need beside their foreign keys.
static const std::map<std::string_view, void (*)(const Content&, Json& rows, Json& dropped)> tableRules = {
    {"p_artifact", ForEach<FitArtifact>},
    {"p_build_effect", ForEach<FitBuildJob>},
    {"p_costume", FitCostumes},
    {"p_event", ForEach<FitQuest>},
    {"p_event_shop", ForEach<FitPointPurchases>},
    {"p_expedition", ForEach<FitExpedition>},
    {"p_explore", ForEach<FitTrip>},
    {"p_info", ForEach<FitInfo>},
    {"p_mail", FitMails},
    {"p_option", ForEach<FitOption>},
    {"p_orvan", ForEach<FitHero>},
    {"p_shop", ForEach<FitPurchases>},
    {"p_stage", ForEach<FitPosition>},
    {"p_unit", FitUnits},
};

// ---- foreign keys

static void FitOwnedRows(const Content& content, const OwnedRows& owned, Json& rows, Json& dropped) {
    const auto ownerOf = [&](const Json& row) {
        return FindRow(content[owned.reference], owned.column, Int(row, owned.column));
    };
    SetAsideUnless(ownerOf, rows, dropped);
    for (const auto& [level, limit] : owned.levels)
        for (Json& row : rows) Limit(row, level, Int(*ownerOf(row), limit));
    for (const char* column : owned.copies)
        for (Json& row : rows) row[column] = ownerOf(row)->at(column);
}

static void FitKeys(const Content& content, const ForeignKey& key, Json& rows) {
    for (const char* column : key.columns)
        for (Json& row : rows) {
            const Json& named = RowAtOrBelow(content[key.reference], key.referenceColumn, Int(row, column));
            Replace(row, column, named.at(key.referenceColumn));
        }
}

Json FitToContent(const Content& content, std::string_view table, Json& rows) {
    Json dropped = Json::array();
    for (Json& row : rows) {
        Restore(row);
        for (const NewColumn& added : newColumns)
            if (added.table == table && !row.contains(added.column)) row[added.column] = added.value;
    }
    for (const OwnedRows& owned : ownedRows)
        if (owned.table == table) FitOwnedRows(content, owned, rows, dropped);
    for (const ForeignKey& key : replacedKeys)
        if (key.table == table) FitKeys(content, key, rows);
    if (const auto rule = tableRules.find(table); rule != tableRules.end())
        rule->second(content, rows, dropped);
    return dropped;
}

} // namespace Server
