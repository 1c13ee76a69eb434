#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/RequestTurn.h"
#include "core/state/ServerCalls.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"

#include <algorithm>
#include <nlohmann/json.hpp>

static bool InStartScene() { return Scenes::Current() == "StartScene"; }

// ---- the clock

void DataManager::ServerTimeUpdate() {
    coTimer_.Stop();
    coTimer_ = Start(CoTimer());
}

void DataManager::TakeServerTime(const DateTime& told) {
    if (told <= serverTime->reset_time) return;
    serverTime->reset_time = told;
    ServerTimeUpdate();
}

Routine DataManager::CoTimer() {
    for (;;) {
        co_await RealSeconds(1);
        serverTime->reset_time = serverTime->reset_time.AddSeconds(1);
        ++p_info->play_time;
        InfoDataSave();
        ++updateTime;
        hooks.secondPassed();
        if (updateTime <= b_data_save_time.delaytime_sec || InStartScene()) continue;
        updateTime = 0;
        RefreshPlayerData();
    }
}

// ---- the progress sync

void DataManager::RefreshPlayerData(Call<int> end) {
    if (InStartScene()) return;
    Start(CoRefreshPlayerData(std::move(end)));
    GuildMissionCheckForMonsterKill();
    hooks.releaseAssets();
}

/// Between the end of a day and its reset, the count is still that of the day before.
static BigInteger KillsOfToday(const DataManager& data) {
    const bool isDayOver = data.p_reset && data.p_reset->reset_time <= data.serverTime->reset_time;
    return isDayOver ? 0 : data.mission_count.today_monster_kill_count;
}

static nlohmann::ordered_json SyncForm(const DataManager& data) {
    const auto& account = *data.p_account;
    const auto& stage = *data.p_stage;
    const auto& info = *data.p_info;
    const auto& counts = data.mission_count;
    auto items = nlohmann::ordered_json::array();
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
        {"today_monster_kill", KillsOfToday(data).Text()},
        {"gold_get", counts.total_gold_get_count.Text()},
        {"dia_get", counts.total_dia_get_count.Text()},
        {"elixir_get", counts.total_elixir_get_count.Text()},
        {"item", items},
    };
}

/// What a sync tells beyond the registry's records.
struct SyncResult {
    int code; // 1 is success
    bool unreadMail;
    bool missionReward;
};

/// Reads the whole reply before it changes anything.
static SyncResult ApplySync(const Document& reply, DataManager& data) {
    for (const char* table : {"bl_server_state", "bl_maintenance", "b_guild_raid", "b_contents_open"})
        reply.Need(table);
    const SyncResult result{reply.First<int>("RT"), reply.First<int>("RT_Mail") == 1,
                            reply.First<int>("RT_Mission") > 0};
    if (result.code == 1) reply.Need("p_event");
    const auto serverState = reply.Single<Model::bl_server_state>();
    const auto maintenance = reply.Rows<Model::bl_maintenance>();
    const auto events = result.code == 1 ? reply.Rows<Model::p_event>() : data.p_event_list;
    const auto serverTime = reply.First<DateTime>("serverTime");
    const int rank = reply.First<int>("rank");
    const auto raid = reply.FirstRow<Model::b_guild_raid>();
    const auto contents = reply.FirstRow<Model::b_contents_open>();

    if (serverState) data.server_state = serverState;
    data.maintenance_list = maintenance;
    data.p_event_list = events;
    data.TakeServerTime(serverTime);
    data.rank = rank;
    if (raid) data.b_guild_raid_data = raid;
    if (contents) data.contents_open_check = contents;
    return result;
}

/// None when the reply is unreadable, which counts as a lost one.
static std::optional<SyncResult> TryToApplySync(const Document& reply, DataManager& data) {
    try {
        return ApplySync(reply, data);
    } catch (const JsonError& failure) {
        LogError(std::string("progress sync: ") + failure.what());
        return std::nullopt;
    }
}

/// Sends the player back to the start when the server is closed for them.
static void LeaveClosedServer(const DataManager& data) {
    if (InStartScene() || !data.server_state) return;
    const auto store = State::Name(hooks.storeType);
    const auto notice =
        OnlyOrNone(data.maintenance_list, [&](const auto& each) { return each.store_type == store; });
    const auto& servers = data.server_state->server_active;
    const size_t server = std::max(Preferences::GetInt("loginServer") - 1, 0);
    const bool closed = server < servers.size() && servers[server] < 1;
    const bool inMaintenance = notice && notice->is_finish != 1 && data.isPass == 0;
    if (closed || inMaintenance) Scenes::Load("StartScene");
}

Routine DataManager::CoRefreshPlayerData(Call<int> end) {
    const int login = logins;
    std::optional<SyncResult> result;
    const auto read = [&](const Document& reply) {
        result = TryToApplySync(reply, *this);
        return result.has_value();
    };
    std::optional<RequestTurn> turn; // the sync posts the totals of gold and elixir
    for (;;) {
        turn.emplace();
        while (!turn->HasCome()) co_await NextFrame();
        // In the start scene, a player whom the server refuses would be sent back to it time and again.
        if (InStartScene() || logins != login) co_return;
        const std::optional<bool> usable = co_await ServerCalls::Ins().GetNetworkState(false);
        if (!usable.value_or(false)) co_return;
        const auto end =
            co_await ServerCalls::Ins().Deliver("api/User/UpdateUserDataEX", SyncForm(*this), 3, false, read);
        if (end == Delivery::Over) co_return;
        if (result) break;
        turn.reset();
        co_await RealSeconds(1);
    }
    end(result->code);
    hooks.progressSynced(result->unreadMail, result->missionReward);
    LeaveClosedServer(*this);
}

// ---- kills for the guild's mission

int DataManager::GuildMissionMonsterKill() {
    if (guildMissionMonsterKill_ < 0)
        guildMissionMonsterKill_ = Preferences::GetInt("GuildMissionMonsterKill");
    return guildMissionMonsterKill_;
}

void DataManager::SetGuildMissionMonsterKill(int count) {
    guildMissionMonsterKill_ = count;
    Preferences::SetInt("GuildMissionMonsterKill", count);
}

void DataManager::GuildMissionCheckForMonsterKill(Call<> end) {
    constexpr int MonsterKillMission = 7306;
    if (GuildMissionMonsterKill() == 0 || !killReport_.expired()) return;
    // The call holds the report for as long as it is under way, however it ends.
    const auto report = std::make_shared<const int>(GuildMissionMonsterKill());
    killReport_ = report;
    const auto reported = [=, this](bool answered) {
        killReport_.reset();
        if (answered) SetGuildMissionMonsterKill(std::max(GuildMissionMonsterKill() - *report, 0));
        end();
    };
    ServerCalls::Ins().GuildMissionCheck(MonsterKillMission, *report, {this, reported});
}
