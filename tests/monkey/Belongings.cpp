#include "Belongings.h"

#include "core/state/DataManager.h"

namespace {

struct OwnedTable {
    std::string name;
    std::vector<std::string> keys; // none where there is one row
    std::function<Server::Json()> shown;
    std::vector<std::string> leftOut;
};

template <class T> Server::Json RowsOf(const std::shared_ptr<T>& record) {
    return record ? Server::Json::array({ToJson(*record)}) : Server::Json::array();
}
template <class T> Server::Json RowsOf(const Model::List<T>& list) {
    Server::Json rows = Server::Json::array();
    for (const auto& record : list) rows.push_back(ToJson(*record));
    return rows;
}
template <class T> Server::Json RowsOf(const OrderedMap<int, T>& map) {
    Model::List<T> list;
    for (const auto& [id, record] : map) list.push_back(record);
    return RowsOf(list);
}

template <class Records>
OwnedTable Owned(std::string name, Records DataManager::* records, std::vector<std::string> keys = {},
                 std::vector<std::string> leftOut = {}) {
    return {name, keys, [records] { return RowsOf(Data().*records); }, leftOut};
}

/// Missions of some kind, compared only by whether their reward was taken. The server has their counts, and
/// the game asks for them only when their screen opens.
template <class Records>
OwnedTable Missions(std::string name, Records DataManager::* records, std::string key, std::string count) {
    const auto shown = [records] {
        Server::Json rows = RowsOf(Data().*records);
        for (Server::Json& row : rows) row["get_reward"] = row.at("get_reward") == 2;
        return rows;
    };
    return {name, {key}, shown, {count}};
}

/// Each builder's latest job. A job that was finished for a price stays beside the next one, on the device
/// only, until the player confirms it.
Server::Json NewestJobs() {
    OrderedMap<int, Model::p_build_effect> jobs;
    for (const auto& job : Data().p_build_effect_list) jobs.Set(job->builder_id, job);
    return RowsOf(jobs);
}

using D = DataManager;
const OwnedTable ownedTables[] = {
    // The attack power is calculated from all the rest, and reported to the server after each login. The next
    // level comes nearer when another member raises a treasure of the guild, which a login brings.
    Owned("p_account", &D::p_account, {}, {"pw", "connect_datetime", "attack_power", "next_exp"}),
    Owned("p_info", &D::p_info, {}, {"play_time"}),
    Owned("p_stage", &D::p_stage, {}, {"player_uid"}),
    Owned("p_orvan", &D::p_orvan),
    Owned("r_orvan_stat", &D::r_orvan_stat),
    Owned("p_buff", &D::p_buff),
    Owned("p_expedition", &D::p_expedition),
    Owned("p_equip_memorystone", &D::p_equip_memorystone),
    Owned("p_gift", &D::p_gift),
    Owned("p_special_gift", &D::p_special_gift),
    Owned("p_item", &D::item_list, {"item_id"}),
    Owned("p_unit", &D::p_unit_list, {"unit_id"}),
    Owned("p_quest", &D::p_quest_list, {"quest_id"}),
    Owned("p_treasure", &D::p_treasure_list, {"treasure_id"}),
    Owned("p_orvan_skill", &D::p_orvan_skill_list, {"skill_id"}),
    Owned("p_costume", &D::p_costume_list, {"costume_id"}),
    Owned("p_artifact", &D::p_artifact_list, {"artifact_id"}),
    Owned("p_artifact_store", &D::p_artifact_store_list, {"artifact_id"}),
    Owned("p_equip", &D::p_equip_list, {"equip_id"}),
    Owned("p_equip_remodeling", &D::p_equip_remodeling_list, {"equip_remodeling_id"}),
    Owned("p_ancient_equip", &D::p_ancient_equip_list, {"ancient_equip_id"}),
    Owned("p_builder", &D::p_builder_list, {"builder_id"}),
    {"p_build_effect", {"builder_id"}, NewestJobs},
    Owned("p_build_effect_value", &D::p_build_effect_value_list, {"effect_id"}),
    Owned("p_dungeon", &D::p_dungeon_list, {"dungeon_id"}),
    Owned("p_explore", &D::p_explore_list, {"explore_type"}),
    Owned("p_gacha", &D::p_gacha_list, {"gacha_id"}),
    Owned("p_mileage", &D::p_mileage_list, {"gacha_origin_id"}),
    Owned("p_mileage_reward", &D::p_mileage_reward_list, {"mileage_id"}),
    Owned("p_stage_reward", &D::p_stage_reward_list, {"chapter_id"}),
    Owned("p_story", &D::p_story_list, {"story_id"}),
    Owned("p_shop", &D::p_shop_list, {"shop_id"}),
    Owned("p_tutorial_mission", &D::p_tutorial_mission_list, {"tutorial_mission_id"}),
};

/// Tables that a new day changes. The game loads them at a login, or when their screen opens.
const OwnedTable dailyTables[] = {
    Owned("p_event_shop", &D::p_event_shop_list, {"shop_id"}),
    Missions("p_event", &D::p_event_list, "event_quest_id", "cur_cnt"),
    Missions("p_mission", &D::p_mission_list, "mission_uid", "current_count"),
    Missions("p_guild_mission", &D::p_guild_mission_list, "mission_uid", "current_count"),
    Owned("p_guild", &D::Guild),
    Owned("p_guild_member", &D::p_guild_member_list, {"member_uid"}),
    Owned("p_guild_request", &D::p_guild_request_list, {"request_id"}),
    Owned("p_guild_treasure", &D::p_guild_treasure_list, {"treasure_uid"}),
};

} // namespace

static void AddRows(Belongings& all, const OwnedTable& table) {
    for (Server::Json row : table.shown()) {
        std::string name = table.name;
        for (const std::string& key : table.keys) name += " " + row.at(key).dump();
        for (const std::string& column : table.leftOut) row.erase(column);
        all[name].push_back(row); // a list, so that a row that is there twice is noticed
    }
}

Belongings ShownByTheGame(bool withDaily) {
    Belongings all;
    for (const OwnedTable& table : ownedTables) AddRows(all, table);
    if (withDaily)
        for (const OwnedTable& table : dailyTables) AddRows(all, table);
    return all;
}

std::set<std::string> Differences(const Belongings& some, const Belongings& others) {
    std::set<std::string> names;
    for (const auto& [name, row] : some)
        if (!others.contains(name) || others.at(name) != row) names.insert(name);
    for (const auto& [name, row] : others)
        if (!some.contains(name)) names.insert(name);
    return names;
}
