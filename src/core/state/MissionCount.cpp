#include "core/state/MissionCount.h"

#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/ServerCalls.h"
#include "engine/Preferences.h"

#include <algorithm>

namespace Model {

namespace {

BigInteger Number(std::string_view text) { return BigInteger::Parse(text).value_or(0); }

/// The greatest count of a mission. Achievements have a row for each of their levels.
BigInteger Greatest(const List<p_mission>& missions, int id) {
    BigInteger greatest;
    for (const auto& mission : missions)
        if (mission->mission_id == id) greatest = std::max(greatest, Number(mission->current_count));
    return greatest;
}

void Save(std::string_view key, const BigInteger& count) { Preferences::SetText(key, count.Text()); }

void RaiseToSaved(BigInteger& count, std::string_view key) {
    count = std::max(count, Number(Preferences::GetText(key)));
    Save(key, count);
}

void AddTo(BigInteger& count, const BigInteger& gain, std::string_view key) {
    count += gain;
    Save(key, count);
}

void CountForGuild(int kills) {
    DataManager& data = Data();
    data.SetGuildMissionMonsterKill(data.GuildMissionMonsterKill() + kills);
}

} // namespace

mission_count::mission_count(const List<p_mission>& missions)
    : golem_kill_count(Greatest(missions, Mission::GolemsKilled))
    , total_gold_get_count(Greatest(missions, Mission::GoldGained))
    , total_dia_get_count(Greatest(missions, Mission::DiaGained))
    , total_elixir_get_count(Greatest(missions, Mission::ElixirGained)) {
    const auto today = FindFirst(missions, &p_mission::mission_id, Mission::DailyKills);
    if (today) today_monster_kill_count = Number(today->current_count);
    // The server's 0 means a new day: what was saved here is of the day before.
    if (today_monster_kill_count == 0) DayReset();

    RaiseToSaved(today_monster_kill_count, "today_monster_kill_count");
    RaiseToSaved(total_gold_get_count, "total_gold_get_count");
    RaiseToSaved(total_dia_get_count, "total_dia_get_count");
    RaiseToSaved(total_elixir_get_count, "total_elixir_get_count");
}

void mission_count::CountMonsterKill(int count) {
    CountForGuild(count);
    AddTo(today_monster_kill_count, count, "today_monster_kill_count");
    // The mission needs only a first kill. The others are reported by the progress sync.
    if (today_monster_kill_count == 1) ServerCalls::Ins().MissionCheckPlus(Mission::DailyKills, 1);
}

void mission_count::CountGolemKill(int count) {
    CountForGuild(count);
    golem_kill_count += count;
    ServerCalls::Ins().MissionCheck(Mission::GolemsKilled, golem_kill_count);
}

void mission_count::CountGoldGet(const BigInteger& count) {
    AddTo(total_gold_get_count, count, "total_gold_get_count");
}
void mission_count::CountDiaGet(const BigInteger& count) {
    AddTo(total_dia_get_count, count, "total_dia_get_count");
}
void mission_count::CountElixirGet(const BigInteger& count) {
    AddTo(total_elixir_get_count, count, "total_elixir_get_count");
}

void mission_count::DayReset() {
    today_monster_kill_count = 0;
    Save("today_monster_kill_count", 0);
}

} // namespace Model
