#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

namespace Model {

struct p_guild_treasure;

/// The account of a player, this one's or another's.
struct p_account {
    COLUMNS(p_account,
        (int, player_uid)
        (std::string, account_id, Optional()) // only in the player's own row, like pw
        (std::string, pw, Optional()) // sign-in secret: never stored, shown or logged
        (std::string, player_id)   // also the nickname until the player picks one
        (std::string, nickname)
        (int, player_level, OrKey("Player_Level"))
        (long, player_exp, OrKey("Player_Exp"))
        (std::string, guild_name)
        (std::string, store_type)
        (long, cur_exp, Computed)  // experience at which this level begins
        (long, next_exp, Computed) // experience at which the next one begins
        (int, maxLevel, Computed)  // the highest level that exists
        (int, gender)
        (std::string, attack_power)
        (DateTime, create_datetime)
        (DateTime, connect_datetime)
        (std::string, intro)
        (int, char_icon)
        (int, open_profile_info)
        (int, open_profile_battle)
        (int, open_profile_contents))

    /// Finds the bounds of the current level in the level table.
    void NextExpSetting();
    /// Finds the bounds of the current level. One of the guild's treasures may lower the upper one.
    void NextExpSettingAddTreasure(const List<p_guild_treasure>& treasures);
    /// Finds the bounds of the current level, with the guild's treasures if the account belongs to a member
    /// of the player's guild.
    void SetLevelBounds();
};

/// The player's counters and a few timed states.
struct p_info {
    COLUMNS(p_info,
        (int, play_time)                   // seconds
        (BigInteger, monster_kill)
        (int, last_chapter_id)             // the furthest r_stage.chapter_id
        (int, stage)
        (int, my_report_count)             // chat reports left
        (DateTime, report_cool_time)
        (int, report_chat_count)
        (DateTime, ban_end_time)
        (int, guild_raid_ticket, Optional("1"))
        (int, frog_shop_ad, Optional("0")) // advert views left
        (DateTime, frog_ad_time, Optional()))

    /// Sets the time of the next advert view to now if the row has none.
    void Complete(const Row& row);
};

/// The local copy of p_info.
struct p_info_save {
    COLUMNS(p_info_save,
        (int, play_time)
        (std::string, monster_kill)
        (int, last_chapter_id)
        (int, stage)
        (int, my_report_count)
        (DateTime, report_cool_time)
        (int, report_chat_count)
        (DateTime, ban_end_time)
        (int, guild_raid_ticket)
        (int, frog_shop_ad)
        (int, player_uid)
        (DateTime, frog_ad_time))

    p_info_save() = default;
    p_info_save(const p_info& info, int player_uid);
};

/// The player's position in the idle battle. The copy on this device has keys of its own.
struct p_stage {
    COLUMNS(p_stage,
        (int, continent_id, OrKey("Continent_Id"))
        (int, chapter, OrKey("Chapter"))
        (int, cur_stage, OrKey("Cur_Stage"))
        (int, boss_kill)             // 0: the stage repeats without its boss
        (int, player_uid, Computed)) // the player whose copy this is
};

/// Whether the reward of a chapter has been taken.
struct p_stage_reward {
    COLUMNS(p_stage_reward,
        (int, player_uid)
        (int, continent_id)
        (int, chapter_id)
        (int, get_reward)) // above 0 once taken
};

/// The state of a story episode.
struct p_story {
    COLUMNS(p_story,
        (int, story_id)
        (int, reward_type)) // 1 opened, 2 reward taken
};

/// A moment: the server clock, or the next daily reset.
struct p_reset {
    COLUMNS(p_reset,
        (DateTime, reset_time))
};

/// The times at which the player's buffs and advert passes end.
struct p_buff {
    COLUMNS(p_buff,
        (int, player_uid)
        (DateTime, attack_up)
        (DateTime, speed_up)
        (DateTime, get_gold)
        (int, attack_up_unlimit)       // other than 0: never ends
        (int, speed_up_unlimit)
        (int, get_gold_unlimit)
        (DateTime, summon_dia_ad_buff) // until then adverts are skipped
        (DateTime, epi_qz_ad_buff)     // until then the gift box needs no advert
        (DateTime, explore_buff))

    /// Whether the player skips adverts for now.
    static bool CheckEnableDiaAds();
    /// The time left of the player's buff for attack (0), speed (1) or gold (2); negative once it has ended.
    static TimeSpan GetBuffTime(int type);
};

/// The hero of a player.
struct p_orvan {
    COLUMNS(p_orvan,
        (int, player_uid)
        (int, orvan_level)
        (int, orvan_enhance)
        (int, orvan_evolution)
        (int, attack)
        (int, hp)
        (int, attack_speed)
        (int, critical_rate)
        (int, critical_damage)
        (int, move_speed))

    void Complete(const Row& row);
};

/// One learned skill of the hero.
struct p_orvan_skill {
    COLUMNS(p_orvan_skill,
        (int, player_uid)
        (int, skill_id)
        (int, skill_level))

    void OrvanSkillSetting(const Row& row) { Read(*this, row); }
};

/// Values of p_unit::is_join.
enum UnitDuty { UnitFree, UnitJoined, UnitExploring };

/// One owned unit.
struct p_unit {
    COLUMNS(p_unit,
        (int, player_uid)
        (int, unit_id)
        (int, enhance_lv)
        (int, link)    // 1 once linked
        (int, is_join) // a UnitDuty
        (int, amount)) // copies

    void SetUnit(const Row& row) { Read(*this, row); }
};

/// One gold quest of the player.
struct p_quest {
    COLUMNS(p_quest,
        (int, quest_id)
        (int, quest_level))

    void SetQuest(const Row& row) { Read(*this, row); }
};

/// One owned jewel.
struct p_treasure {
    COLUMNS(p_treasure,
        (int, treasure_id)
        (int, level))

    void TreasureSetting(const Row& row) { Read(*this, row); }
};

/// What one source adds to one stat.
struct p_option {
    COLUMNS(p_option,
        (int, player_uid)
        (State::OPTION, option_id)
        (int, option_value, Computed)         // 1: a percentage
        (BigInteger, valueList, Key("value")) // in millionths
        (int, option_battle, Computed))

    void Complete(const Row& row);

    p_option() = default;
    p_option(State::OPTION option_id, BigInteger valueList, int option_value, int option_battle);
    void SetOption(State::OPTION option_id, BigInteger valueList, int option_value, int option_battle);
};

/// The player's place in the stage ranking.
struct p_stage_my_rank {
    COLUMNS(p_stage_my_rank,
        (int, my_ranking_count) // the place
        (int, total_ranking_count)
        (int, my_continent)
        (int, my_chapter)
        (int, my_stage))
};

/// One line of the stage ranking.
struct p_stage_ranking {
    COLUMNS(p_stage_ranking,
        (int, rank)
        (std::string, nickname)
        (int, player_level)
        (int, char_icon)
        (int, gender)
        (std::string, guild_name)
        (int, continent_id)
        (int, chapter)
        (int, stage))
};

/// Values of p_build_effect::complete. A job stays running after its end, until the player confirms it.
enum JobState { JobRunning = 0, JobPrepared = 2 };

/// A job of a builder in the hideout. Each builder has one, prepared or running. While a finished job waits
/// for the player, there may also be the next, prepared one.
struct p_build_effect {
    COLUMNS(p_build_effect,
        (int, effect_id)
        (int, effect_value)
        (int, build_id)
        (int, step_id)
        (int, builder_id)
        (DateTime, complete_time)
        (int, complete) // a JobState
        (int, help_ad)) // advert speed-ups left

    bool CheckComplete(int state) const { return complete == state; }
    /// Whether the work is done by the server clock.
    bool CheckEndTime() const;
};

/// What all buildings together add to one effect.
struct p_build_effect_value {
    COLUMNS(p_build_effect_value,
        (int, effect_id)
        (int, effect_value)
        (int, build_count))
};

/// The step that a building of the hideout has reached.
struct p_build_step {
    COLUMNS(p_build_step,
        (int, build_id)
        (int, step_id))
};

/// Whether a builder's free changes have been used.
struct p_build_change_free {
    COLUMNS(p_build_change_free,
        (int, material)
        (int, effect)
        (int, builder_id))
};

/// One owned builder.
struct p_builder {
    COLUMNS(p_builder,
        (int, builder_id)
        (int, enhance_lv))

    void Complete(const Row& row);
};

} // namespace Model
