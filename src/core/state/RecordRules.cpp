// Operations of records that need the rest of the state: the server's clock and the reference rows.
#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"

namespace Model {

bool p_buff::CheckEnableDiaAds() { return Data().p_buff->summon_dia_ad_buff > ServerNow(); }

TimeSpan p_buff::GetBuffTime(int type) {
    const p_buff& buff = *Data().p_buff;
    // Any type other than 1 and 2 means the attack buff. The result is negative once the buff has
    // ended.
    return (type == 1 ? buff.speed_up : type == 2 ? buff.get_gold : buff.attack_up) - ServerNow();
}

// ---- Checks that reject a record whose levels or ids have no reference row: screens and battles would look
// for that row in vain, or loop for ever.

static void NeedWithin(int least, int most, const Row& row, std::string_view column) {
    // Both bounds are allowed values.
    const int value = row.Get<int>(column);
    if (value < least || value > most) row.Fail(column, row.Find(column));
}

// The level may exceed max_level by what options can add: with 100 and 20, 120 passes and 121 is
// rejected. The r_orvan_level row must be loaded before any such record.
void p_orvan::Complete(const Row& row) {
    const DataManager& data = Data();
    NeedWithin(0, data.r_orvan_level->max_level + data.r_orvan_level->option_max_level, row, "orvan_level");
    NeedWithin(0, highestEnhance, row, "orvan_enhance");
    NeedWithin(0, highestEvolution, row, "orvan_evolution");
}

void p_option::Complete(const Row& row) {
    // Contributions count millionths, so the limit is converted before the comparison: 100 levels
    // are 100,000,000.
    const BigInteger mostLevels = Num::OptionValueConversionBigInt_Multiply(Data().r_orvan_level->max_level);
    if (option_id == State::OPTION::ORVAN_LEVEL_UP && valueList > mostLevels)
        row.Fail("value", row.Find("value"));
}

void p_equip::Complete(const Row& row) {
    const auto kind = FindFirst(Data().r_equip_list, &Model::r_equip::equip_id, equip_id);
    // Equipment without a reference row passes unchecked. The columns count from 1, so index 0 is
    // checked against "equip_effect1_level".
    for (size_t i = 0; kind && i < equip_effect_level.size(); ++i)
        NeedWithin(0, kind->equip_effect_max_level[i], row,
                   "equip_effect" + std::to_string(i + 1) + "_level");
}

void p_equip_remodeling::Complete(const Row& row) {
    const auto kind = FindFirst(Data().r_equip_remodeling_list,
                                &Model::r_equip_remodeling::equip_remodeling_id, equip_remodeling_id);
    if (kind) NeedWithin(0, kind->max_level, row, "equip_remodeling_level");
}

// Fills in the set from the reference row instead of checking; 0 stands for equipment that has no
// row.
void p_ancient_equip::Complete(const Row&) {
    const auto kind = FindOneOrNone(Data().r_ancient_equip_list, &Model::r_ancient_equip::ancient_equip_id,
                                    ancient_equip_id);
    ancient_equip_set_id = kind ? kind->ancient_equip_set_id : 0;
}

// The bound is the largest unit among all missions. With an empty mission list only 0 passes.
void p_mission::Complete(const Row& row) {
    int greatest = 0;
    for (const auto& each : Data().r_mission_list) greatest = std::max(greatest, each->target_count_unit);
    NeedWithin(0, greatest, row, "target_count_unit");
}

// Looks for the level's own row rather than comparing with a maximum, so a gap in the table is
// rejected too.
void p_builder::Complete(const Row& row) {
    if (!FindFirst(Data().r_builder_effect_list, &Model::r_builder_effect::builder_lv, enhance_lv))
        row.Fail("enhance_lv", row.Find("enhance_lv"));
}

void p_explore::Complete(const Row& row) { NeedWithin(ExploreIdle, ExploreSpedUp, row, "explore"); }

// Complete at the very second of complete_time, whereas the two CheckTime below become true only
// after their moment has passed.
bool p_build_effect::CheckEndTime() const { return complete_time <= ServerNow(); }
bool p_shop::CheckTime(int minutes) const { return buyTime.AddMinutes(minutes) < ServerNow(); }
bool p_gacha::CheckTime() const { return last_buy_time.AddHours(3) < ServerNow(); }

// False without season data, and at the exact opening and closing times.
bool b_guild_raid::CheckGuildRaidTime() {
    const auto& season = Data().b_guild_raid_data;
    return season && season->open_time < ServerNow() && ServerNow() < season->close_time;
}

} // namespace Model
