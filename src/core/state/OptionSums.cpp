/*
 * Gathers what the player's sources add to each stat and answers how much a stat has in all.
 * AllOption joins the source lists into p_option_list and sums them by stat into optionTotals_,
 * and OptionTotal reads those sums, so a change to a source counts only after AllOption has run
 * again. Guild treasures stay outside the joined list, and OptionValueSum adds them at each call.
 * The remaining functions sort stats into kinds and apply the raid boss's defence to damage.
 */
#include "core/state/OptionSums.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionText.h"

#include <algorithm>

/// The lists of all that adds to the stats, except the guild's treasures.
static auto OptionSources(DataManager& data) {
    // ResetOptions empties the lists named here and AllOption adds them up, so a source left out
    // would neither be reset nor count. The order is also that of the joined list.
    return std::array{&data.p_unit_option_list,
                      &data.p_treasure_option_list,
                      &data.p_orvan_skill_option_list,
                      &data.p_costume_option_list,
                      &data.p_costume_profile_option_list,
                      &data.p_equip_remodeling_option_list,
                      &data.p_equip_skill_option_list,
                      &data.p_ancient_equip_set_option_list,
                      &data.p_ancient_power_option_list,
                      &data.p_build_option_list,
                      &data.p_artifact_option_list};
}

void DataManager::ResetOptions() {
    p_option_list.clear();
    for (auto* source : OptionSources(*this)) source->clear();
    // Has to come after the loop, which empties p_build_option_list too. The effects it is built
    // from are not cleared here.
    BuildOption();
}

// Starts from nothing each time, so repeated calls don't count a source twice. The reference it
// returns is to the member, which the next call refills.
const Model::List<Model::p_option>& DataManager::AllOption() {
    p_option_list.clear();
    optionTotals_.clear();
    for (const auto* source : OptionSources(*this))
        p_option_list.insert(p_option_list.end(), source->begin(), source->end());
    // Several records of one stat add up: 5,000,000 and 2,500,000 make 7,500,000, which is 7.5.
    for (const auto& each : p_option_list) optionTotals_[each->option_id] += each->valueList;
    return p_option_list;
}

BigInteger DataManager::OptionTotal(State::OPTION option) const {
    // ResetOptions clears the list but not optionTotals_. Without this check the sums from before
    // the reset would still be given out.
    if (p_option_list.empty()) return 0; // emptied since AllOption filled it
    const auto total = optionTotals_.find(option);
    return total == optionTotals_.end() ? 0 : total->second;
}

// Effect values are plain numbers, so they are converted: 5 becomes 5,000,000. The new records
// reach the totals only with the next AllOption.
void DataManager::BuildOption() {
    p_build_option_list.clear();
    for (const auto& effect : p_build_effect_value_list) {
        p_build_option_list.push_back(
            Common::Contribution(State::OPTION(effect->effect_id),
                                 Num::OptionValueConversionBigInt_Multiply(effect->effect_value)));
    }
}

namespace Common {

using State::OPTION;

BigInteger OptionValueSum(OPTION option) {
    return OptionValueSumForGuildTreasuer(option, Data().OptionTotal(option));
}

BigInteger OptionValueSum(OPTION option, const Model::List<Model::p_option>& p_option_list) {
    BigInteger sum;
    for (const auto& each : p_option_list)
        if (each->option_id == option) sum += each->valueList;
    return sum;
}

// Without a guild, or when no treasure gives this stat, the value comes back unchanged. Otherwise
// a sum of 3,000,000 and a treasure value of 2 make 5,000,000.
BigInteger OptionValueSumForGuildTreasuer(OPTION option, BigInteger aValue) {
    const DataManager& data = Data();
    if (!data.Guild) return aValue;
    const auto kind = FindFirst(data.r_guild_treasure_list, &Model::r_guild_treasure::effect_id, option);
    if (!kind) return aValue;
    for (const auto& treasure : data.p_guild_treasure_list)
        if (treasure->treasure_id == kind->treasure_id)
            aValue += Num::OptionValueConversionBigInt_Multiply(treasure->treasure_value);
    return aValue;
}

// Copies the unit and battle marks from the stat's reference row, and so throws, through
// OptionRow, for a stat without one.
std::shared_ptr<Model::p_option> Contribution(OPTION option, const BigInteger& value) {
    const Model::r_option& row = OptionRow(option);
    return std::make_shared<Model::p_option>(option, value, row.option_value, row.option_battle);
}

// The kinds of options. Screens and battle ask them whether a changed option concerns what they show.

using enum State::OPTION;

static bool IsOneOf(OPTION option, std::initializer_list<OPTION> options) {
    return std::ranges::find(options, option) != options.end();
}

// Lists the exceptions: a stat that isn't named here counts as one with decimals.
bool isOptionFloatMark(OPTION option) {
    return !IsOneOf(option, {ATTACK_SPEED_UP, MOVE_SPEED_UP, ORVAN_LEVEL_UP, QUEST_TIME_DOWN, AIRGIA_LIMIT_UP,
                             MONSTER_APPEAR_REDUCE, ORVAN_MAX_LEVEL_UP, ANIMARISE_ATTACK_SPEED_UP,
                             ANIMARISE_MOVE_SPEED_UP});
}

bool isOptionTimeMark(OPTION option) {
    return IsOneOf(option,
                   {QUEST_TIME_DOWN, MEMORYSTONE_STORAGE_UP, GOLEM_DUNGEON_TIME_UP, GUILDRAID_TIME_UP});
}

bool isOptionBattleStat(OPTION option) {
    return IsOneOf(option, {ATTACK_UP, HP_UP, ATTACK_SPEED_UP, MOVE_SPEED_UP, CRITICAL_UP, CRITICAL_DAMAGE_UP,
                            BLOW_UP, BLOW_DAMAGE_UP, BLOW_DAMAGE_DOUBLE, ORVAN_LEVEL_UP, FINAL_ATTACK_UP,
                            FINAL_CRITICAL_DAMAGE_UP, ADD_ATTACK_UP, CRITICAL_DAMAGE_ENHANCE,
                            BLOW_DAMAGE_ENHANCE, ADD_ATTACK_ENHANCE});
}

bool isOptionAnimaRiseStat(OPTION option) {
    return IsOneOf(option, {ANIMARISE_ATTACK_SPEED_UP, ANIMARISE_MOVE_SPEED_UP, ANIMARISE_BLOW_DAMAGE_UP,
                            ANIMARISE_CRITICAL_DAMAGE_UP});
}

// BOSS_20_GET_UP is in this list and in that of isOptionGetElixir, as the kinds may overlap.
bool isOptionGetGold(OPTION option) {
    return IsOneOf(option, {MONSTER_KILL_GOLD_UP, BOSS_KILL_GOLD_UP, GOLDGIA_KILL_GOLD_UP, BOSS_20_GET_UP,
                            GET_GOLD_10_MULTIPLY, MONSTER_KILL_GETGOLD_ENHANCE});
}

bool isOptionGetElixir(OPTION option) {
    return IsOneOf(option, {ELIXIR_GET_UP, BOSS_KILL_ELIXIR_UP, GOLDGIA_KILL_ELIXIR_UP, BOSS_20_GET_UP,
                            GET_ELIXIR_10_MULTIPLY});
}

bool isOptionHp(OPTION option) { return IsOneOf(option, {BOSS_HP_REDUCE, MONSTER_HP_REDUCE}); }

BigInteger GuildRaidDmageCorrection(const BigInteger& damage, int paralysis) {
    const BigInteger penetration =
        Num::OptionValueConversionBigInt(OptionValueSum(GUILDRAID_DEFENSE_PENETRATION));
    // At least 1, so that penetration above the defence can't lead to a division by zero or a
    // negative divisor. Defence 100 with penetration 120 gives 1, which leaves the damage as it
    // is.
    const BigInteger defense = std::max<BigInteger>(Data().p_guild_raid_boss->defense - penetration, 1);
    const BigInteger result = Num::DivideInBands(damage, defense);
    // MultiplyRound adds one where the factor changes nothing, so a factor of 1 would raise the
    // damage; hence the separate case for 0. A paralysis of 30 gives the factor 0.7.
    return paralysis == 0 ? result : Num::MultiplyRound(result, 1 - paralysis * 0.01f);
}

} // namespace Common
