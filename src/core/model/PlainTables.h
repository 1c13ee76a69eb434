#pragma once

#include "core/model/ReferenceData.h"

#include <tuple>

/// The fields that hold the rows of their table unchanged. The function has a header of its own, as a tuple
/// of so many types takes long to compile.
inline auto PlainTables(ReferenceData& data) {
    return std::tie(
        data.r_account_level_list, data.r_orvan_level, data.r_orvan_growth_rate_list, data.r_stage_list,
        data.r_item_list, data.r_continent_list, data.r_orvan_enhance, data.r_orvan_evolution,
        data.r_quest_list, data.r_unit_list, data.r_option_list, data.r_treasure_list, data.r_gacha_list,
        data.r_mileage_list, data.r_ancient_equip_list, data.r_ancient_equip_set_list,
        data.r_ancient_power_list, data.r_ancient_power_data_list, data.r_orvan_skill_list,
        data.r_costume_list, data.r_dungeon_list, data.r_equip_list, data.r_equip_limitbreak_list,
        data.r_equip_remodeling_list, data.r_mission_list, data.r_arena_reward_list, data.r_gift_appear,
        data.r_gift_list, data.r_shop_price_up_list, data.r_build_list, data.r_build_change,
        data.r_builder_list, data.r_builder_effect_list, data.r_hideout_step_list, data.r_guild_level_list,
        data.r_guild_treasure_list, data.r_guild_product_list, data.r_guild_mission_list,
        data.r_guild_effect_list, data.r_frog_shop_list, data.r_frog_shop_rank_list, data.r_build_effect_list,
        data.r_offline_reward_list, data.r_expedition_list, data.r_attendance_list, data.r_story_list,
        data.r_voice_list, data.r_ng_word_name_list, data.r_ng_word_chat_list, data.r_tutorial_mission_list,
        data.r_help_list, data.r_hot_time_list, data.r_gacha_appear_list, data.r_equip_skill_list,
        data.r_arena_stat_rate_list, data.r_drop_rate_list, data.r_explore_list, data.r_artifact_list,
        data.r_event_list, data.r_event_shop_list, data.r_guild_raid_list, data.r_guild_raid_boss_list,
        data.r_guild_raid_skill_list, data.r_buff_list, data.r_guild_raid_reward_list,
        data.r_guild_boss_anima_damage);
}
