#pragma once

#include "core/model/Record.h"

namespace Model {

/// The rewards of one range of the arena's ranking.
struct r_arena_reward {
    COLUMNS(r_arena_reward,
        (int, tier)
        (int, min_value)      // percent of the ranking, if arena_rank isn't set
        (int, max_value)
        (int, arena_rank)     // one single place; 0 or less: a range
        (int, day_reward1_id)
        (int, day_reward1_value)
        (int, day_reward2_id)
        (int, day_reward2_value)
        (int, season_reward1_id)
        (int, season_reward1_value)
        (int, season_reward2_id)
        (int, season_reward2_value)
        (int, battle_reward1) // for every fight; only the first row's counts
        (int, battle_reward1_min)
        (int, battle_reward1_max)
        (int, battle_reward2)
        (int, battle_reward2_min)
        (int, battle_reward2_max)
        (int, battle_reward3)
        (int, battle_reward3_min)
        (int, battle_reward3_max))
};

/// The stat factors of duelists from one account level on.
struct r_arena_stat_rate {
    COLUMNS(r_arena_stat_rate,
        (int, player_level)
        (float, attack)
        (float, hp))
};

/// One golem dungeon. Hit points are their number * 1000 ^ their mark.
struct r_dungeon {
    COLUMNS(r_dungeon,
        (int, continent_id)
        (int, dungeon_id)
        (int, need_chapter_id)
        (int, battle_time)             // seconds
        (int, boss_appear_probability) // percent
        (int, background)
        (float, foe_hp)
        (int, foe_hp_mark)
        (float, foeboss_hp)            // of crystal golems
        (int, foeboss_hp_mark)
        (int, get_reward_1)
        (int, get_reward_1_count)
        (int, get_reward_2)
        (int, get_reward_2_count)
        (int, get_reward_3)
        (int, get_reward_3_count)
        (int, foe1)
        (int, foe2)
        (int, foe3)
        (int, foe4)
        (int, foeboss1)
        (int, foeboss2)
        (int, sound_no)
        (std::string, dungeon_name_tk))
};

/// One stage of the expedition.
struct r_expedition {
    COLUMNS(r_expedition,
        (int, continent_id)
        (int, expedition_id)
        (int, battle_time)        // seconds
        (int, background)
        (std::string, foe_atk)    // whole number of any size
        (std::string, foe_hp)     // likewise
        (int, get_reward_1)       // a battle pays one of the three
        (int, get_reward_1_count) // of whichever is paid
        (int, get_reward_2)
        (int, get_reward_2_count)
        (int, get_reward_3)
        (int, get_reward_3_count)
        (int, foe1)
        (int, foe2)
        (int, foe3)
        (int, sound_no)
        (std::string, expedition_name_tk))
};

/// The weights of one reward of explorations.
struct r_explore {
    COLUMNS(r_explore,
        (int, reward_type)                         // 1 first, 2 second, 3 and 4 bonus
        (int, lv_weight)
        (float[8], rare_weight, Key("rare#_weight")) // for each rarity
        (int[3], time, Key("time#"))               // minutes
        (float[3], time_weight, Key("time#_weight")))
};

} // namespace Model
