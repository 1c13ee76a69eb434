#include "core/state/LocalCopy.h"

#include "engine/Callback.h"
#include "engine/Preferences.h"

#include <nlohmann/json.hpp>
#include <tuple>

void SaveCopy(const std::string& name, const nlohmann::ordered_json& row) {
    nlohmann::ordered_json copy;
    copy[name].push_back(row);
    Preferences::SetText(name, copy.dump());
}

void ReadCopy(const std::string& name, int player_uid, const std::function<void(const Row&)>& use) {
    const std::string text = Preferences::GetText(name);
    if (text.empty()) return;
    RunGuarded([&] {
        const Document copy(text);
        const RowList rows = copy.Table(name);
        for (const Row row : rows) {
            if (!row.Has("player_uid") || row.Get<int>("player_uid") != player_uid) return;
            use(row);
        }
    });
}

/// Compares two records by some of their values.
template <class Record> static bool Differ(const Record& server, const Record* stored, auto values) {
    return stored && values(server) != values(*stored);
}

bool StageCompare(const Model::p_stage& server, const Model::p_stage* stored) {
    return Differ(server, stored, [](const Model::p_stage& each) {
        return std::tie(each.continent_id, each.chapter, each.cur_stage, each.boss_kill);
    });
}

bool AccountCompare(const Model::p_account& server, const Model::p_account* stored) {
    return Differ(server, stored, [](const Model::p_account& each) {
        return std::tie(each.player_level, each.player_exp, each.cur_exp, each.next_exp, each.guild_name,
                        each.store_type);
    });
}

bool ItemCompare(const Model::p_item& server, const Model::p_item* stored) {
    return Differ(server, stored, [](const Model::p_item& each) { return std::tie(each.amountList); });
}

bool InfoCompare(const Model::p_info& server, const Model::p_info* stored) {
    return Differ(server, stored, [](const Model::p_info& each) {
        return std::tie(each.last_chapter_id, each.stage, each.play_time, each.monster_kill);
    });
}
