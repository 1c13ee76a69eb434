#pragma once

#include "core/model/Model.h"

#include <unordered_map>

/// The tables of the game's design, as the reference document delivers them: one field for each table.
struct ReferenceData {
    Model::List<Model::r_account_level> r_account_level_list;
    std::shared_ptr<Model::r_orvan_level> r_orvan_level;
    Model::List<Model::r_orvan_growth_rate> r_orvan_growth_rate_list;
    Model::List<Model::r_stage> r_stage_list;
    Model::List<Model::r_item> r_item_list;
    Model::List<Model::r_continent> r_continent_list;
    std::shared_ptr<Model::r_orvan_enhance> r_orvan_enhance;
    std::shared_ptr<Model::r_orvan_evolution> r_orvan_evolution;
    Model::List<Model::r_quest> r_quest_list;
    Model::List<Model::r_unit> r_unit_list;
    Model::List<Model::r_option> r_option_list;
    Model::List<Model::r_treasure> r_treasure_list;
    Model::List<Model::r_gacha> r_gacha_list;
    Model::List<Model::r_mileage> r_mileage_list;
    Model::List<Model::r_ancient_equip> r_ancient_equip_list;
    Model::List<Model::r_ancient_equip_set> r_ancient_equip_set_list;
    Model::List<Model::r_ancient_power> r_ancient_power_list;
    Model::List<Model::r_ancient_power_data> r_ancient_power_data_list;
    Model::List<Model::r_orvan_skill> r_orvan_skill_list;
    Model::List<Model::r_costume> r_costume_list;
    Model::List<Model::r_dungeon> r_dungeon_list;
    Model::List<Model::r_equip> r_equip_list;
    Model::List<Model::r_equip_limitbreak> r_equip_limitbreak_list;
    Model::List<Model::r_equip_remodeling> r_equip_remodeling_list;
    Model::List<Model::r_mission> r_mission_list;
    Model::List<Model::r_arena_reward> r_arena_reward_list;
    std::shared_ptr<Model::r_gift_appear> r_gift_appear;
    Model::List<Model::r_gift_list> r_gift_list;
    Model::List<Model::r_shop> r_shop_list;
    Model::List<Model::r_shop_price_up> r_shop_price_up_list;
    Model::List<Model::r_build> r_build_list;
    std::shared_ptr<Model::r_build_change> r_build_change;
    Model::List<Model::r_builder> r_builder_list;
    Model::List<Model::r_builder_effect> r_builder_effect_list;
    Model::List<Model::r_hideout_step> r_hideout_step_list;
    Model::List<Model::r_guild_level> r_guild_level_list;
    Model::List<Model::r_guild_treasure> r_guild_treasure_list;
    Model::List<Model::r_guild_product> r_guild_product_list;
    Model::List<Model::r_guild_mission> r_guild_mission_list;
    Model::List<Model::r_guild_effect> r_guild_effect_list;
    Model::List<Model::r_frog_shop> r_frog_shop_list;
    Model::List<Model::r_frog_shop_rank> r_frog_shop_rank_list;
    Model::List<Model::r_build_effect> r_build_effect_list;
    Model::List<Model::r_offline_reward> r_offline_reward_list;
    Model::List<Model::r_expedition> r_expedition_list;
    Model::List<Model::r_attendance> r_attendance_list;
    Model::List<Model::r_story> r_story_list;
    Model::List<Model::r_voice> r_voice_list;
    Model::List<Model::r_ng_word_name> r_ng_word_name_list;
    Model::List<Model::r_ng_word_chat> r_ng_word_chat_list;
    Model::List<Model::r_tutorial_mission> r_tutorial_mission_list;
    Model::List<Model::r_help> r_help_list;
    Model::List<Model::r_hot_time> r_hot_time_list;
    Model::List<Model::r_gacha_appear> r_gacha_appear_list;
    Model::List<Model::r_equip_skill> r_equip_skill_list;
    Model::List<Model::r_arena_stat_rate> r_arena_stat_rate_list;
    Model::List<Model::r_drop_rate> r_drop_rate_list;
    Model::List<Model::r_explore> r_explore_list;
    Model::List<Model::r_artifact> r_artifact_list;
    Model::List<Model::r_event> r_event_list;
    Model::List<Model::r_event_shop> r_event_shop_list;
    Model::List<Model::r_guild_raid> r_guild_raid_list;
    Model::List<Model::r_guild_raid_boss> r_guild_raid_boss_list;
    Model::List<Model::r_guild_raid_skill> r_guild_raid_skill_list;
    Model::List<Model::r_buff> r_buff_list;
    Model::List<Model::r_guild_raid_reward> r_guild_raid_reward_list;
    std::shared_ptr<Model::r_guild_boss_anima_damage> r_guild_boss_anima_damage;

    std::unordered_map<std::string, std::shared_ptr<Model::r_translation>> r_translation_dic; // by keyword
    std::unordered_map<int, Model::List<Model::r_shop_reward_rate>> r_shop_reward_rate_list;  // by shop_id
    std::vector<std::string> tmp_shop_id_list; // products to register with the store, of all editions
};

/// Reads a whole reference document. `global` chooses the edition whose shop products are kept.
/// Throws a JsonError that says where the first fault is.
ReferenceData ReadReferenceDocument(const Document& document, bool global);
