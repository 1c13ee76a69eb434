#include "boot/LoginReply.h"

#include "boot/NeedRecord.h"
#include "core/state/DataManager.h"
#include "engine/Preferences.h"
#include "net/Reply.h"
#include "phone/ChatClient.h"

using namespace Model;

/// Reads a record that the game can't be played without.
template <class T> static void Need(Reply& reply, std::shared_ptr<T>& record) {
    reply.OnCommit([&record, row = NeedRecord<T>(reply.document)] { record = row; });
}

// All other tables may be empty, but have to be there.

/// Reads a record. A blank one takes the place of a missing one, as the game never asks whether it is there.
template <class T> static void Read(Reply& reply, std::shared_ptr<T>& record) {
    reply.document.Need(T::TableName);
    reply.OnCommit(
        [&record, row = reply.document.Single<T>()] { record = row ? row : std::make_shared<T>(); });
}

template <class T> static void Read(Reply& reply, List<T>& list) {
    reply.document.Need(T::TableName);
    reply.Replace(list);
}

template <class T> static void Read(Reply& reply, OrderedMap<int, T>& map, std::string_view key) {
    reply.document.Need(T::TableName);
    OrderedMap<int, T> read;
    for (const Row row : reply.document.Table(T::TableName)) {
        const int id = row.Get<int>(key);
        if (read.Has(id)) row.Fail(key, row.Find(key)); // ids are unique
        if (const auto record = row.Make<T>(); IsKnown(*record)) read.Set(id, record);
    }
    reply.OnCommit([&map, read] { map = read; });
}

/// Resets the counters for missions for a new player, or after the login of another one.
static void StartMissionCounters(DataManager& data, const std::string& account_id) {
    if (data.p_info->play_time == 0 || Preferences::GetText("old_account_id") != account_id) {
        for (const char* key : {"today_monster_kill_count", "total_gold_get_count", "total_dia_get_count",
                                "total_elixir_get_count"})
            Preferences::SetText(key, "0");
        Preferences::SetText("old_account_id", account_id);
    }
    data.mission_count = mission_count(data.p_mission_list);
}

void ApplyLoginReply(const Document& document, const std::string& account_id) {
    DataManager& data = Data();
    Reply reply(document);

    Need(reply, data.p_account);
    Need(reply, data.p_orvan);
    Read(reply, data.item_list, "item_id");
    document.NeedRow(p_stage::TableName);
    reply.StageSetting();
    reply.OnCommit([&] { data.StageDataLoad(); });
    Read(reply, data.p_quest_list, "quest_id");
    Read(reply, data.p_unit_list, "unit_id");
    Read(reply, data.p_treasure_list, "treasure_id");
    Read(reply, data.p_gacha_list);
    Read(reply, data.p_mileage_list);
    Read(reply, data.p_mileage_reward_list);
    Need(reply, data.p_info);
    reply.OnCommit([&] { data.InfoDataLoad(); });
    Read(reply, data.p_ancient_equip_list);
    Read(reply, data.p_orvan_skill_list, "skill_id");
    Read(reply, data.p_costume_list, "costume_id");
    Read(reply, data.p_dungeon_list);
    Read(reply, data.p_equip_list);
    Read(reply, data.p_equip_remodeling_list);
    Read(reply, data.p_equip_memorystone);
    Read(reply, data.p_mission_list);
    reply.OnCommit([&] { StartMissionCounters(data, account_id); });
    Read(reply, data.p_gift);
    Read(reply, data.p_reset);
    Read(reply, data.p_special_gift);
    Read(reply, data.p_shop_list);
    Read(reply, data.p_build_change_free);
    Read(reply, data.p_build_effect_list);
    Read(reply, data.p_builder_list);
    reply.NeedJobs();
    Read(reply, data.p_mission_frog_list);
    Read(reply, data.p_build_effect_value_list);
    Read(reply, data.p_expedition);
    Read(reply, data.p_buff);
    Read(reply, data.p_attendance);
    Read(reply, data.p_story_list);
    Read(reply, data.p_stage_reward_list);
    Read(reply, data.p_tutorial_mission_list);
    Read(reply, data.p_chat_blacklist_list);
    Read(reply, data.p_explore_list);
    reply.NeedExplorers();
    Read(reply, data.p_artifact_list, "artifact_id");
    Read(reply, data.p_event_list);
    Read(reply, data.p_event_shop_list);
    reply.GuildDataSet();
    reply.OnCommit([pass = document.Has("chat_pass") ? document.First<std::string>("chat_pass") : ""] {
        ChatClient::Ins().pass = pass;
    });

    reply.OnCommit(
        [&, seconds = document.First<int>("OFFLINE_TIME"), now = document.First<DateTime>("serverTime")] {
            Preferences::Delete(unsavedLoginKey); // saved in one write with the offline time
            data.LoadOfflineTime();
            data.AddOfflineTime(seconds);
            data.serverTime = std::make_shared<p_reset>(now);
            data.ServerTimeUpdate();
        });
    Need(reply, data.r_orvan_level_cost);
    Read(reply, data.r_quest_cost_list, "quest_id");
    Read(reply, data.r_treasure_cost_list, "treasure_id");
    Need(reply, data.r_stage_hp);
    Need(reply, data.r_orvan_stat);
    reply.OnCommit([&] { data.ResetOptions(); });
    reply.OnCommit([&, rank = document.First<int>("rank")] { data.rank = rank; });
    const auto raids = document.Rows<b_guild_raid>();
    reply.OnCommit([&, raid = raids.empty() ? std::make_shared<b_guild_raid>(b_guild_raid::Ended())
                                            : raids.front()] { data.b_guild_raid_data = raid; });
    Read(reply, data.p_artifact_store_list);
    reply.OnCommit([&] { data.p_mail_list.clear(); }); // the next sync reports new mail
    reply.OnCommit([&, open = document.Rows<b_contents_open>().at(0)] { data.contents_open_check = open; });
    reply.Commit();
}
