#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

#include <algorithm>

namespace Model {

struct r_account_level {
    COLUMNS(r_account_level,
        (int, account_lv)
        (long, account_exp)) // experience at which the level begins
};

/// The rule of the hero's level-ups.
struct r_orvan_level {
    COLUMNS(r_orvan_level,
        (int, basic_gold)
        (float, add_gold_rate)   // growth of the cost per level
        (int, max_level)
        (int, option_max_level)) // most levels that ORVAN_MAX_LEVEL_UP may add to max_level
};

/// The price of the hero's next level, as the server computed it.
struct r_orvan_level_cost {
    COLUMNS(r_orvan_level_cost,
        (int, orvan_level)
        (BigInteger, cost_gold))

    void SettingOrvanLevelCost(const Row& row) { Read(*this, row); }
};

/// The hero's stats at the current level, as the server computed them.
struct r_orvan_stat {
    COLUMNS(r_orvan_stat,
        (BigInteger, attack)
        (BigInteger, hp))

    void SettingOrvanLevel(const Row& row) { Read(*this, row); }
};

/// The rule of the hero's enhancements.
struct r_orvan_enhance {
    COLUMNS(r_orvan_enhance,
        (int, item_id)                           // paid for one
        (int, cost)
        (int[3], ev_section, Key("ev#_section")) // last level of each section of the cost growth
        (float[3], glowth, Key("glowth#"))       // cost factor per level in each section
        (float, add_attack_rate)) // attack factor per level
};

/// The rule of the hero's evolutions.
struct r_orvan_evolution {
    COLUMNS(r_orvan_evolution,
        (int, item_id)                           // paid for one
        (int, cost)
        (int[2], ev_section, Key("ev#_section")) // last step of each section of the cost growth
        (float[2], glowth, Key("glowth#"))       // cost factor per step in each section
        (float, add_attack_rate)) // attack factor per step
};

/// How the hero's stats grow in one section of levels.
struct r_orvan_growth_rate {
    COLUMNS(r_orvan_growth_rate,
        (int, lv_section)
        (float, attack_growth)
        (float, attack_growth_10)
        (float, hp_growth)
        (float, hp_growth_10))
};

/// The skill that boosts the hero for a while, again and again.
inline constexpr int animaRiseSkill = 261001;

/// One skill of the hero.
struct r_orvan_skill {
    COLUMNS(r_orvan_skill,
        (int, skill_id)
        (int, skill_type)    // 2: passive
        (int, need_level)
        (int, need_enhance)
        (int, cost_num)      // item paid for a level
        (float, cost)
        (int, cost_mark)     // the cost is cost * 1000 ^ cost_mark
        (float, cost_glowth)
        (State::OPTION, skill_effect)
        (float, skill_effect_value)
        (float, skill_effect_glowth)
        (int, maintain_time) // seconds
        (float, maintain_time_glowth)
        (float, ccol_time)   // seconds
        (float, cool_time_glowth)
        (int, skill_effect_max_level)
        (std::string, skill_name_tk))
};

/// One ally that can be drawn and put into the party.
struct r_unit {
    COLUMNS(r_unit,
        (int, unit_id)
        (int, unit_class)                          // 1 attacker, 2 defender
        (int, rare_type)
        (int, grade)                               // stars
        (int, cost_num)                            // item paid for a level
        (int, cost)
        (float, cost_glowth)                       // factor per level
        (int, exceed_num)                          // the same above level 100, for linked units
        (int, exceed_cost)
        (float, exceed_cost_glowth)
        (int, sell_num)                            // item given for a released copy
        (int, sell_cost)
        (int, link_num1)                           // items paid for the link
        (int, link_num2)
        (int, link_cost1)
        (int, link_cost2)
        (State::OPTION[5], join_effect, Key("join_effect#")) // while in the party
        (float[5], join_effect_value, Key("join_effect#_value"))
        (float[5], join_effect_glowth, Key("join_effect#_glowth"))
        (int[5], join_effect_glowth_type, Key("join_effect#_glowth_type")) // 1: in percent, compounding
        (State::OPTION[4], get_effect, Key("get_effect#")) // while owned
        (float[4], get_effect_value, Key("get_effect#_value"))
        (float[4], get_effect_glowth, Key("get_effect#_glowth"))
        (int[4], get_effect_glowth_type, Key("get_effect#_glowth_type"))
        (int[4], get_effect_exceed, Key("get_effect#_exceed")) // 1: only levels above 100 count
        (std::string, unit_name_tk)
        (int, unit_age)
        (int, unit_height)
        (int, unit_weight)
        (std::string, unit_text_tk))

    /// How many spare copies make one copy of the next unit.
    int CopiesPerChange() const { return std::min(rare_type + 1, 5); }
};

/// One gold quest.
struct r_quest {
    COLUMNS(r_quest,
        (int, quest_id)
        (float, quest_cost)
        (int, quest_cost_num)   // the cost is quest_cost * 1000 ^ quest_cost_num
        (float, quest_cost_glowth)
        (float, quest_reward)
        (int, quest_reward_num) // as quest_cost_num
        (float, quest_reward_glowth)
        (int, quest_time)       // seconds of a cycle
        (int, quest_maxLevel)
        (std::string, quest_name_tk))
};

/// The price of one quest's next level and its reward, as the server computed them.
struct r_quest_cost {
    COLUMNS(r_quest_cost,
        (int, quest_level)
        (BigInteger, cost)
        (BigInteger, reward))
};

/// One jewel.
struct r_treasure {
    COLUMNS(r_treasure,
        (int, treasure_id)
        (int, cost_num)         // item paid for a level
        (int, cost)
        (int, cost_unit)
        (float, cost_glowth)
        (int, hold_effect)      // a State::OPTION
        (float, hold_effect_value)
        (float, hold_effect_glowth)
        (int, hold_effect_type) // which formula gives the effect's value
        (int, max_level)
        (std::string, treasure_name_tk))
};

/// The price of one jewel's next level, as the server computed it.
struct r_treasure_cost {
    COLUMNS(r_treasure_cost,
        (int, treasure_level)
        (BigInteger, cost))

    void SettingTreasureCost(const Row& row) { Read(*this, row); }
};

/// One kind of item.
struct r_item {
    COLUMNS(r_item,
        (int, item_id)
        (int, item_mark)        // 0: counted in int, else in big integers
        (int, item_category)    // 1: a resource, 2: a box
        (int, box_reward_id)    // what opening the box gives
        (int, itembox_minvalue) // least count in a box
        (int, itembox_maxvalue) // largest count in a box
        (std::string, item_name_tk)
        (std::string, item_explaination_tk)
        (int, item_rare))
};

/// One stat that options raise.
struct r_option {
    COLUMNS(r_option,
        (State::OPTION, option_id)
        (int, option_value) // 1: values are percentages
        (int, option_battle)
        (int, option_mark)
        (std::string, option_text_tk))
};

} // namespace Model
