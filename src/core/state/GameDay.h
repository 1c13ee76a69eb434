#pragma once

#include "core/state/DataManager.h"

// The game's day ends at 05:00. The server begins the next one when the game asks for it, some seconds later;
// then NEW_DAY is posted.

/// Whether the day is over, and the next one hasn't begun on the server yet.
inline bool IsDayOver() { return Data().p_reset->reset_time <= ServerNow(); }

/// The monsters killed today. 0 while the day is over, as they are still counted for the day before.
inline BigInteger KillsOfToday() {
    return IsDayOver() ? BigInteger() : Data().mission_count.today_monster_kill_count;
}
