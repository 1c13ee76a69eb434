#pragma once

#include "core/model/Record.h"

namespace Model {

/// One chapter of the idle battle.
struct r_stage {
    COLUMNS(r_stage,
        (int, continent_id)
        (int, chapter)                     // in its continent
        (int, chapter_id)                  // across all continents
        (int, stage)                       // number of stages
        (int, field)                       // waves before the boss
        (int, foe_hp)
        (float, hoe_hpup)
        (int, foeboss_hp)
        (int, hp_mark)
        (int, boss_time)                   // seconds
        (int, get_soulstone)               // elixir per kill in stage 1; each later stage gives 2 more
        (int, get_gold)                    // unused: a kill pays what the quests earn in a second
        (int, get_account_exp)
        (int[10], foe, Key("foe#"))
        (int[3], foeboss, Key("foeboss#")) // two stage bosses and the gold monster
        (int, sound_no))
};

/// The monsters' hit points in the player's stage, as the server computed them.
struct r_stage_hp {
    COLUMNS(r_stage_hp,
        (BigInteger, hp))
};

struct r_continent {
    COLUMNS(r_continent,
        (std::string, continent_name)
        (int, continent_id)
        (std::string, continent_name_tk))
};

/// The chance that a kill drops an item.
struct r_drop_rate {
    COLUMNS(r_drop_rate,
        (int, drop_type)
        (float, drop_rate)) // percent
};

/// One item that kills and offline time may give.
struct r_offline_reward {
    COLUMNS(r_offline_reward,
        (int, reward_id)
        (float, percentage) // percent of the drops
        (int, count))
};

/// One lasting effect of the battle.
struct r_buff {
    COLUMNS(r_buff,
        (int, buff_id)
        (int, buff_type)
        (int, overlap)
        (int, value1)
        (int, value2)
        (std::string, buff_name_tk)
        (std::string, buff_explain_tk))
};

/// One story episode.
struct r_story {
    COLUMNS(r_story,
        (int, story_id)
        (int, story_type)    // 1 main story, 2 side story
        (int, story_order)
        (int, reward_id)
        (int, reward_count)
        (int, need_stage_id) // an r_stage.chapter_id, 0 for none
        (std::string, story_name_tk))
};

/// One text in all languages.
struct r_translation {
    COLUMNS(r_translation,
        (std::string, keyword)
        (std::string, kr)
        (std::string, jp)
        (std::string, en)
        (std::string, cn)
        (std::string, tw))
};

/// One page of the help.
struct r_help {
    COLUMNS(r_help,
        (int, help_id)
        (std::string, help_name)
        (std::string, url_kr)  // also for languages without an own page
        (std::string, url_jp)
        (std::string, url_ch1) // zh-CN
        (std::string, url_ch2) // zh-TW
        (std::string, url_en)
        (std::string, help_name_tk))
};

/// One spoken line of a unit.
struct r_voice {
    COLUMNS(r_voice,
        (int, unit_id)
        (int, type) // the occasion
        (int, voice_id)
        (std::string, text)
        (std::string, voice_text_tk))
};

/// One level of a building of the hideout.
struct r_build {
    COLUMNS(r_build,
        (int, build_id)
        (int, build_lv)
        (int, cost)           // item
        (int, cost_count)
        (int, build_time)     // minutes
        (int, complete_cost1) // items paid to complete it at once
        (int, complete_cost1_count)
        (int, complete_cost2)
        (int, complete_cost2_count))
};

/// The prices of changing a building's material or effect.
struct r_build_change {
    COLUMNS(r_build_change,
        (int, material_change_cost1) // item
        (int, material_change_cost1_count)
        (int, material_change_cost2)
        (int, material_change_cost2_count)
        (int, stat_change_cost1)
        (int, stat_change_cost1_count)
        (int, stat_change_cost2)
        (int, stat_change_cost2_count))
};

/// One effect that buildings can have.
struct r_build_effect {
    COLUMNS(r_build_effect,
        (int, effect_id))
};

/// One builder of the hideout.
struct r_builder {
    COLUMNS(r_builder,
        (int, builder_id)
        (int, effect_1)
        (int, effect_2)
        (int, open_lv)  // account level
        (int, buy_cost) // item
        (int, buy_cost_count)
        (std::string, builder_name_tk))
};

/// One enhance level of the builders.
struct r_builder_effect {
    COLUMNS(r_builder_effect,
        (int, builder_lv)
        (int, effect_1)         // the stat that makes starting a job cheaper
        (float, effect_1_value) // percent
        (int, effect_2)         // the stat that makes jobs shorter
        (float, effect_2_value) // percent
        (int, enhance_cost)     // item
        (int, enhance_cost_count))
};

/// One step of the hideout's growth.
struct r_hideout_step {
    COLUMNS(r_hideout_step,
        (int, hide_step_id)
        (int, build_count) // buildings needed
        (int, image_id))
};

} // namespace Model
