// What records know from the rest of the state: the server's clock and the reference rows.
#include "core/Lookup.h"
#include "core/state/DataManager.h"

namespace Model {

static DateTime Now() { return DataManager::Ins().serverTime->reset_time; }

bool p_buff::CheckEnableDiaAds() { return DataManager::Ins().p_buff->summon_dia_ad_buff > Now(); }

TimeSpan p_buff::GetBuffTime(int type) {
    const p_buff& buff = *DataManager::Ins().p_buff;
    return (type == 1 ? buff.speed_up : type == 2 ? buff.get_gold : buff.attack_up) - Now();
}

void p_ancient_equip::Complete(const Row& row) {
    const auto isThis = [this](const auto& each) { return each.ancient_equip_id == ancient_equip_id; };
    const auto kind = OnlyOrNone(DataManager::Ins().r_ancient_equip_list, isThis);
    if (!kind) row.Fail("ancient_equip_id", row.Find("ancient_equip_id"));
    ancient_equip_set_id = kind->ancient_equip_set_id;
}

bool p_build_effect::CheckEndTime() const { return complete_time <= Now(); }
bool p_shop::CheckTime(int minutes) const { return buyTime.AddMinutes(minutes) < Now(); }
bool p_gacha::CheckTime() const { return last_buy_time.AddHours(3) < Now(); }

bool b_guild_raid::CheckGuildRaidTime() {
    const auto& season = DataManager::Ins().b_guild_raid_data;
    return season && season->open_time < Now() && Now() < season->close_time;
}

} // namespace Model
