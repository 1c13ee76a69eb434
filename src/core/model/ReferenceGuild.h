#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

namespace Model {

struct r_guild_level {
    COLUMNS(r_guild_level,
        (int, guild_level_id)
        (int, guild_level)
        (int, guild_exp)              // experience at which the level begins
        (int, member_count)
        (std::string, member_count_ex)
        (int, vice_guild_master_count)
        (std::string, vice_guild_master_count_ex)
        (int, make_box_count)         // products a member may start, less one
        (std::string, make_box_count_ex)
        (int, box_make_support)       // products a member may support, less one
        (std::string, box_make_support_ex)
        (int, guild_coin_ratio_bonus) // percent
        (std::string, guild_coin_ratio_bonus_ex)
        (std::string, member_count_ex_tk)
        (std::string, vice_guild_master_count_ex_tk)
        (std::string, make_box_count_ex_tk)
        (std::string, box_make_support_ex_tk)
        (std::string, guild_coin_ratio_bonus_ex_tk))
};

struct r_guild_treasure {
    COLUMNS(r_guild_treasure,
        (int, treasure_id)
        (std::string, treasure_name)
        (State::OPTION, effect_id)
        (int, init_value)   // at level 1
        (int, glowth_value) // added per level
        (int, max_level)
        (int, cost_item_id) // 710112: paid with guild flags
        (int, cost)
        (int, cost_per_level)
        (std::string, treasure_name_tk))
};

/// The text of one effect of guild treasures.
struct r_guild_effect {
    COLUMNS(r_guild_effect,
        (int, effect_id) // a State::OPTION, or 271069, which is no percentage
        (std::string, effect_text)
        (std::string, effect_text_tk))
};

/// One mission of the guild's members.
struct r_guild_mission {
    COLUMNS(r_guild_mission,
        (int, mission_id)
        (std::string, mission_name)
        (int, target_count)
        (int, reward_item_id)
        (int, reward_count)
        (std::string, mission_name_tk))
};

/// One product of the guild's food gathering.
struct r_guild_product {
    COLUMNS(r_guild_product,
        (int, product_id)
        (std::string, product_name)
        (int, product_rank)
        (int, product_time) // minutes
        (int, reward1_item_id)
        (int, reward1_count)
        (int, reward2_item_id)
        (int, reward2_count)
        (std::string, product_name_tk)
        (int, background)) // picture
};

/// The setting of the fight against one raid boss.
struct r_guild_raid {
    COLUMNS(r_guild_raid,
        (int, continent_id)
        (int, battle_time) // seconds
        (int, lobby_background)
        (int, background)
        (int, lobby_bgm)
        (int, bgm)
        (int, raid_boss))
};

/// One raid boss in one round. Each stat is its number * 1000 ^ its mark.
struct r_guild_raid_boss {
    COLUMNS(r_guild_raid_boss,
        (int, raid_boss_id)
        (int, number)  // the round
        (float, attack)
        (int, attack_mark)
        (float, defense)
        (int, defense_mark)
        (float, hp)
        (int, hp_mark)
        (float, speed)
        (int, speed_mark)
        (int, skill_1) // 0 or less for none
        (int, skill_2) // on its icon, the battle shows the cool time of a skill of type 2
        (int, skill_3)
        (int, skill_4) // on its icon, the battle shows the cool time and the stacks of the berserk skill
        (std::string, raid_boss_name_tk))
};

/// One skill of the raid bosses.
struct r_guild_raid_skill {
    COLUMNS(r_guild_raid_skill,
        (int, raid_boss_skill_id)
        (int, skill_type) // 1: passive, 2: used every `cool_time` seconds, 3: likewise, but not shown
        (int, skill_value1)
        (int, skill_value2)
        (int, skill_value3)
        (int, skill_value4)
        (int, cool_time)     // seconds
        (int, buff_1)        // an r_buff
        (float, buff_1_rate) // percent
        (int, buff_1_time)   // seconds
        (int, buff_2)
        (float, buff_2_rate)
        (int, buff_2_time)
        (std::string, raid_skill_name_tk)
        (std::string, skill_explanation_tk))
};

/// The reward for a range of places or rounds in the guild raid.
struct r_guild_raid_reward {
    COLUMNS(r_guild_raid_reward,
        (int, reward_id)
        (int, reward_type)
        (int, min_value)
        (int, max_value)
        (int, reward1_id)
        (int, reward1_count)
        (int, reward2_id)
        (int, reward2_count))
};

/// How much the two units beside the hero add in the guild raid.
struct r_guild_boss_anima_damage {
    COLUMNS(r_guild_boss_anima_damage,
        (float, lv_weight)                         // per enhance level
        (float[8], rare_weight, Key("rare#_weight"))) // for each rarity
};

/// A word that chat texts may not hold.
struct r_ng_word_chat {
    COLUMNS(r_ng_word_chat,
        (std::string, word))
};

/// A word that names may not hold.
struct r_ng_word_name {
    COLUMNS(r_ng_word_name,
        (std::string, word))
};

} // namespace Model
