#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/ServerCalls.h"
#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"

#include <algorithm>
#include <cmath>

static bool InStartScene() { return Scenes::Current() == "StartScene"; }

// ---- the clock

void DataManager::ServerTimeUpdate() {
    coTimer_.Stop();
    coTimer_ = Start(CoTimer());
}

void DataManager::SetServerTime(const DateTime& time, double askedAt) {
    if (askedAt < clockAskedAt_) return;
    clockAskedAt_ = askedAt;
    const DateTime now = time.AddSeconds(std::floor(Clock::RealTime() - askedAt));
    constexpr double rounding = 1; // the server sends whole seconds
    if (std::abs((now - serverTime->reset_time).TotalSeconds()) <= rounding) return;
    serverTime->reset_time = now;
    ServerTimeUpdate();
}

Routine DataManager::CoTimer() {
    for (;;) {
        co_await RealSeconds(1);
        serverTime->reset_time = serverTime->reset_time.AddSeconds(1);
        if (isConnectNetwork) ++p_info->play_time; // without a network the player counts as offline
        InfoDataSave();
        ++updateTime;
        hooks.secondPassed();
        if (updateTime <= b_data_save_time.delaytime_sec || InStartScene()) continue;
        updateTime = 0;
        if (sync_.expired()) RefreshPlayerData(); // a sync that is waiting will send the latest state
    }
}

DateTime LocalTime(DateTime serverTime) {
    constexpr double step = 15 * 60; // time zones differ by multiples of it; the rest is inaccuracy
    const double ahead = (DateTime::Since1970(Clock::DeviceTime()) - ServerNow()).TotalSeconds();
    return serverTime.AddSeconds(std::lround(ahead / step) * int64_t(step));
}

// ---- the progress sync

void DataManager::RefreshPlayerData(Callback<int> end) {
    if (InStartScene()) return;
    const auto sync = std::make_shared<char>(); // the callback holds it while the sync is under way
    sync_ = sync;
    ServerCalls::Ins().UpdateUserData({this, [sync, end](int code) { end(code); }});
    GuildMissionCheckForMonsterKill();
    hooks.releaseAssets();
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

void DataManager::GuildMissionCheckForMonsterKill(Callback<> end) {
    if (GuildMissionMonsterKill() == 0 || !killReport_.expired()) return;
    // The request's callback holds the report for as long as it is under way, however it ends.
    const auto report = std::make_shared<const int>(GuildMissionMonsterKill());
    killReport_ = report;
    const auto reported = [=, this](bool answered) {
        killReport_.reset();
        if (answered) SetGuildMissionMonsterKill(std::max(GuildMissionMonsterKill() - *report, 0));
        end();
    };
    ServerCalls::Ins().GuildMissionCheck(GuildMission::Kills, *report, {this, reported});
}
