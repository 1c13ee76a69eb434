#pragma once

#include "core/model/PlayerShops.h"
#include "engine/BigInteger.h"

namespace Model {

/// The counters of the missions that ask for kills, gold, diamonds and elixir. Each golem kill is reported at
/// once. The other events are too many for that: the progress sync reports their counts. Until then, the
/// preferences keep them, so that they survive a restart.
struct mission_count {
    BigInteger today_monster_kill_count;
    BigInteger golem_kill_count;
    BigInteger total_gold_get_count;
    BigInteger total_dia_get_count;
    BigInteger total_elixir_get_count;

    mission_count() = default;
    /// For a login: starts from the player's missions, or from the preferences where those are further on.
    explicit mission_count(const List<p_mission>& missions);

    void CountMonsterKill(int count);
    void CountGolemKill(int count);
    void CountGoldGet(const BigInteger& count);
    void CountDiaGet(const BigInteger& count);
    void CountElixirGet(const BigInteger& count);
    /// Sets today's count to 0, once a new day has begun on the server. The other counts go on.
    void DayReset();
};

} // namespace Model
