#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

namespace Model {

/// One piece of equipment with three effects.
struct r_equip {
    COLUMNS(r_equip,
        (int, equip_id)
        (int, item_id)                             // it is bought with
        (int, item_amount)
        (State::OPTION[3], equip_effect, Key("equip_effect#"))
        (float[3], equip_effect_value, Key("equip_effect#_value")) // at level 0
        (float[3], equip_effect_glowth, Key("equip_effect#_glowth")) // added per level
        (int[3], cool_time, Key("cool_time_#"))    // seconds
        (float[3], cool_time_glowth, Key("cool_time_#_glowth")) // taken off per level
        (int[3], equip_effect_max_level, Key("equip_effect#_max_level"))
        (int[3], cost_num, Key("cost#_num"))       // item paid for a level
        (int[3], cost, Key("cost#"))
        (float[3], cost_glowth, Key("cost#_glowth")) // factor per level
        (std::string[3], equip_effect_name, Key("equip_effect#_name"))
        (std::string, equip_name_tk))
};

/// One limit break of a piece of equipment.
struct r_equip_limitbreak {
    COLUMNS(r_equip_limitbreak,
        (int, equip_id)
        (int, upgrade_level)           // p_equip.rare - 2
        (State::OPTION, equip_limitbreak_need_effect)
        (int, limitbreak_effect_level) // that equip_limitbreak_need_effect must have
        (int, cost_num)                // item
        (int, cost)
        (int, max_upgrade)) // limit breaks in all
};

/// One extra effect that can be bought for a piece of equipment.
struct r_equip_remodeling {
    COLUMNS(r_equip_remodeling,
        (int, equip_remodeling_id)
        (int, equip_id)
        (int, item_id)                        // it is bought with
        (int, item_amount)
        (State::OPTION, equip_remodeling_effect)
        (int, equip_remodeling_effect_value)
        (int, equip_remodeling_effect_glowth) // added per level
        (int, cost_num)                       // item paid for a level
        (int, cost)
        (float, cost_glowth)                  // factor per level
        (int, max_level)
        (std::string, equip_remodeling_name_tk))
};

/// What an effect of equipment gains from one level on.
struct r_equip_skill {
    COLUMNS(r_equip_skill,
        (int, effect_id) // a State::OPTION
        (int, equip_level)
        (BigInteger, add_value))
};

/// One piece of ancient equipment.
struct r_ancient_equip {
    COLUMNS(r_ancient_equip,
        (int, ancient_equip_id)
        (std::string, ancient_equip_name)
        (int, ancient_equip_set_id)
        (int, upgrade_count) // copies used for a level
        (int, upgrade_max)
        (int, cost_num_1)    // item
        (int, cost_1)
        (float, cost_glowth) // factor per level
        (int, cost_num_2)    // item of the premium price
        (int, cost_2)
        (int, combat_power)  // per level, towards the ancient power
        (std::string, tk))
};

/// One set of ancient equipment, with effects for 2, 4 and 6 pieces.
struct r_ancient_equip_set {
    COLUMNS(r_ancient_equip_set,
        (int, ancient_equip_set_id)
        (std::string, ancient_equip_set_name)
        (int, set_effect1)          // a State::OPTION
        (int, set_effect1_equip_count)
        (int, set_effect1_value)
        (float, set_effect1_glowth) // per level of the pieces
        (int, set_effect1_max_level)
        (int, set_effect2)
        (int, set_effect2_equip_count)
        (int, set_effect2_value)
        (float, set_effect2_glowth)
        (int, set_effect2_max_level)
        (int, set_effect3)
        (int, set_effect3_equip_count)
        (int, set_effect3_value)
        (float, set_effect3_glowth)
        (int, set_effect3_max_level)
        (std::string, tk))
};

/// The five effects of the ancient power.
struct r_ancient_power {
    COLUMNS(r_ancient_power,
        (int, ancient_power_id)
        (int, ancient_power_set_effect1) // a State::OPTION
        (int, set_effect1_need_level)
        (int, set_effect1_value)
        (float, set_effect1_glowth)      // per level above the needed one
        (int, ancient_power_set_effect2)
        (int, set_effect2_need_level)
        (int, set_effect2_value)
        (float, set_effect2_glowth)
        (int, ancient_power_set_effect3)
        (int, set_effect3_need_level)
        (int, set_effect3_value)
        (float, set_effect3_glowth)
        (int, ancient_power_set_effect4)
        (int, set_effect4_need_level)
        (int, set_effect4_value)
        (float, set_effect4_glowth)
        (int, ancient_power_set_effect5)
        (int, set_effect5_need_level)
        (int, set_effect5_value)
        (float, set_effect5_glowth))
};

/// One level of the ancient power.
struct r_ancient_power_data {
    COLUMNS(r_ancient_power_data,
        (int, ancient_power_level)
        (int, ancient_power_exp)) // combat power needed
};

struct r_costume {
    COLUMNS(r_costume,
        (int, costume_id)
        (int, origin_id)               // the figure, which has a costume for each gender
        (int, item_id)                 // it is bought with
        (int, costume_amount)
        (int, costume_upgrade_id_1)    // item paid for a level
        (int, costume_cost)
        (int, cost_mark)
        (float, costume_cost_glowth)   // factor per level
        (int, costume_upgrade_id_2)
        (int, costume_cost_2)
        (State::OPTION, costume_effect)
        (int, costume_reward)          // value of the effect
        (float, costume_reward_glowth) // added per level
        (int, gender)
        (int, max_level)               // without effect: costumeMaxLevel holds for all
        (int, show_type)
        (std::string, costume_name_tk)
        (int, frame_effect)            // a State::OPTION
        (int, frame_effect_value)
        (std::string, frame_text)
        (std::string, frame_text_tk)
        (int, costume_type)) // 1: not listed until owned
};

/// One upgrade step of an artifact.
struct r_artifact {
    COLUMNS(r_artifact,
        (int, artifact_id)
        (int, cost_num_1)
        (int, cost_1)                 // elixir
        (float, cost_1_glowth)        // factor per level below glowth_max_level
        (int, cost_num_2)
        (int, cost_2)                 // high elixir
        (int, upgrade_cost_num)
        (int, upgrade_cost)           // for the upgrade into this step
        (int, cost_artifact)          // copies used for it
        (int, hold_effect)            // a State::OPTION
        (float, hold_effect_value)
        (float, hold_effect_glowth)   // added per level in this step
        (float, upgrade_effect_value) // added with this step
        (int, upgrade)
        (int, glowth_max_level)
        (int, user_level)             // account level needed
        (std::string, artifact_name_tk))
};

} // namespace Model
