// The progress sync: sends what the battle has brought, and receives the server's news.

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/GameDay.h"
#include "core/state/Hooks.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"

#include <nlohmann/json.hpp>

static Form SyncForm(const DataManager& data) {
    const auto& account = *data.p_account;
    const auto& stage = *data.p_stage;
    const auto& info = *data.p_info;
    const auto& counts = data.mission_count;
    Form items = Form::array();
    for (const auto& [id, item] : data.item_list)
        if (id == Item::Elixir || id == Item::Gold)
            items.push_back(ToJson(Model::ADD_ITEM_LIST_TABLE(*item)));
    return {
        {"player_uid", account.player_uid},
        {"account_id", account.account_id},
        {"pw", account.pw},
        {"player_id", account.player_id},
        {"nickname", account.nickname},
        {"player_level", account.player_level},
        {"player_exp", account.player_exp},
        {"guild_name", account.guild_name},
        {"store_type", account.store_type},
        {"continent_id", stage.continent_id},
        {"chapter", stage.chapter},
        {"cur_stage", stage.cur_stage},
        {"boss_kill", stage.boss_kill},
        {"play_time", info.play_time},
        {"monster_kill", info.monster_kill.Text()},
        {"last_chapter_id", info.last_chapter_id},
        {"stage", info.stage},
        {"today_monster_kill", KillsOfToday().Text()},
        {"gold_get", counts.total_gold_get_count.Text()},
        {"dia_get", counts.total_dia_get_count.Text()},
        {"elixir_get", counts.total_elixir_get_count.Text()},
        {"item", items},
    };
}

/// Sends the player back to the start when the server is closed for them.
static void LeaveClosedServer(const DataManager& data) {
    if (Scenes::Current() == "StartScene" || !data.server_state) return;
    const auto store = State::Name(hooks.storeType);
    const auto notice = FindOneOrNone(data.maintenance_list, &Model::bl_maintenance::store_type, store);
    const auto& servers = data.server_state->server_active;
    const size_t server = std::max(Preferences::GetInt("loginServer") - 1, 0);
    const bool closed = server < servers.size() && servers[server] < 1;
    const bool inMaintenance = notice && notice->is_finish != 1 && data.isPass == 0;
    if (closed || inMaintenance) Scenes::Load("StartScene");
}

static void ReadNews(Reply& reply) {
    DataManager& data = Data();
    for (const char* table : {"bl_server_state", "bl_maintenance", "b_guild_raid", "b_contents_open"})
        reply.document.Need(table);
    if (reply.Code() == 1) {
        reply.document.Need("p_event");
        reply.Replace(data.p_event_list);
    }
    reply.Replace(data.server_state);
    reply.Replace(data.maintenance_list);
    reply.ServerTime();
    reply.OnCommit([&data, rank = reply.document.First<int>("rank")] { data.rank = rank; });
    reply.ReplaceByFirst(data.b_guild_raid_data);
    reply.ReplaceByFirst(data.contents_open_check);
    reply.OnCommit(
        [mail = reply.document.First<int>("RT_Mail") == 1,
         reward = reply.document.First<int>("RT_Mission") > 0] { hooks.progressSynced(mail, reward); });
}

ServerCall DataUpdateManager::ProgressSync(Callback<int> end) {
    ServerCall sync = Request("api/User/UpdateUserDataEX")
                          .WhenSent([](ServerCall& call) { *call.form = SyncForm(Data()); })
                          .CodeIn("RT")
                          .OnReply(ReadNews)
                          .InBackground()
                          .UntilAnswered();
    sync.onAnswered = [end](int code) {
        end(code);
        LeaveClosedServer(Data());
    };
    return sync;
}

void DataUpdateManager::UpdateUserData(Callback<int> end) { Send(ProgressSync(std::move(end))); }

Routine DataUpdateManager::SaveAndStop(double timeout) {
    constexpr double enough = 20; // seconds: what a working network hasn't delivered by then never arrives
    Data().StopEarning();
    Data().RefreshPlayerData();
    const double latest = Clock::RealTime() + timeout;
    double end = Clock::RealTime() + enough;
    while (!IsIdle() && Clock::RealTime() < std::min(end, latest)) {
        co_await NextFrame();
        if (!Data().isConnectNetwork) end = Clock::RealTime() + enough;
    }
}
