#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/PlayerItems.h"

namespace Model {

/// The ways to check in at the guild, each once a day: for free, for diamonds, and after an advert.
enum CheckIn { NormalCheckIn = 1, SpecialCheckIn, AdCheckIn };

/// The settings of all guilds.
struct b_guild_system {
    COLUMNS(b_guild_system,
        (int, guild_create_need_player_rank)
        (int, guild_create_use_item_id)
        (int, guild_create_cost)
        (int, attendance_normal_cost_item_id)
        (int, attendance_normal_cost)
        (int, attendance_normal_exp)
        (int, attendance_normal_item_id_1)
        (int, attendance_normal_item_id_1_count)
        (int, attendance_normal_item_id_2)
        (int, attendance_normal_item_id_2_count)
        (int, attendance_special_cost_item_id)
        (int, attendance_special_cost)
        (int, attendance_special_exp)
        (int, attendance_special_item_id_1)
        (int, attendance_special_item_id_1_count)
        (int, attendance_special_item_id_2)
        (int, attendance_special_item_id_2_count)
        (int, group_mission1_count)          // cleared missions for the first step
        (int, group_mission1_guild_exp)
        (int, group_mission2_count)
        (int, group_mission2_guild_exp)
        (int, group_mission3_count)
        (int, group_mission3_guild_exp)
        (int, group_mission_reset_day)       // 1 = Sunday to 7 = Saturday
        (DateTime, group_mission_reset_time) // the countdown uses only its hour, the reload all of it
        (DateTime, expedition_count_daliy_reset_time)
        (DateTime, expedition_list_init_time)
        (DateTime, expedition_support_cool_time)
        (int, expedition_reflash_item_id)
        (int, expedition_reflash_item_cost)
        (DateTime, attendance_reset_time)
        (int, guild_master_validity_day)     // days of absence before others may take over; 0 for never
        (int, attendance_ad_num)
        (int, attendance_ad_exp)
        (int, attendance_ad_item_id_1)
        (int, attendance_ad_item_id_1_count)
        (int, attendance_ad_item_id_2)
        (int, attendance_ad_item_id_2_count))

    /// The day of the weekly reset as DateTime::DayOfWeek counts it.
    int Group_mission_reset_day() const { return group_mission_reset_day - 1; }
    void SetGroup_mission_reset_day(int weekday) { group_mission_reset_day = weekday + 1; }
    /// The two rewards of a check-in, without the guild's bonus. `type` is a CheckIn.
    std::vector<reward_item> AttendanceRewards(int type) const;
};

/// A season of the guild raid.
struct b_guild_raid {
    COLUMNS(b_guild_raid,
        (int, season)
        (int, raid_boss_id)
        (DateTime, open_time)
        (DateTime, close_time))

    /// A season that ended long ago, for a client that knows of none.
    static b_guild_raid Ended();
    /// Whether the player's raid season is running by the server clock.
    static bool CheckGuildRaidTime();
};

struct b_guild_raid_ranking {
    COLUMNS(b_guild_raid_ranking,
        (int, rank)
        (int, guild_uid)
        (int, master_uid)
        (std::string, nick_name) // the master's, like the icon
        (int, guild_level, Key("player_level"), OrKey("guild_level"))
        (int, char_icon)
        (int, gender)
        (std::string, guild_name)
        (std::string, damage)    // whole number of any size
        (std::string, remainHp)  // likewise
        (int, server)
        (int, round_no))
};

/// One player in the ranking of the raid.
struct b_guild_raid_ranking_user {
    COLUMNS(b_guild_raid_ranking_user,
        (int, rank)
        (int, player_uid)
        (std::string, nick_name)
        (int, player_level)
        (int, char_icon)
        (int, gender)
        (std::string, guild_name)
        (std::string, damage) // whole number of any size
        (int, server))
};

/// The player's guild.
struct p_guild {
    COLUMNS(p_guild,
        (int, guild_uid)
        (std::string, guild_name)
        (int, guild_master_uid)
        (int, guild_level)
        (int, guild_exp)
        (int, guild_flag)            // flags held, which pay for treasures
        (int, current_member_count)
        (int, max_member_count)      // before the treasure that raises it
        (int, vice_guild_master_count)
        (VICE_GUILD_MASTER_PERMISSION, vice_guild_master_permission)
        (int, join_level_type)       // lowest account level, 0 for any
        (JOIN_TYPE, join_type)
        (int, mission_clear_count)   // this week
        (int, box_product_bonus)     // products a member may start, less one
        (int, support_product_bonus) // products a member may support, less one
        (int, guild_coin_ratio_bonus)
        (DateTime, guild_create_time)
        (std::string, guild_comment)
        (std::string, guild_notice)
        (bool, live_flag)
        (int, server_state))
};

/// One member of the player's guild.
struct p_guild_member {
    COLUMNS(p_guild_member,
        (int, member_uid)
        (int, guild_uid)
        (int, player_uid)
        (std::string, player_name)
        (int, unit_id)
        (GUILD_TIER, tier)
        (bool, attendance_normal)
        (bool, attendance_special)
        (DateTime, join_time)
        (bool, live_flag)
        (int, get_flag_count)
        (int, expedition_count)         // products started since the last reset
        (int, expedition_support_count) // products supported since the last reset
        (DateTime, expedition_reset_time)
        (DateTime, expedition_support_reset_time)
        (bool, attendance_ad)
        (int, server_state))

    std::shared_ptr<p_account> memberAccount; // shared with the reply's list of accounts; may be none

    /// Sets memberAccount to the member's account in the list; none if it isn't there.
    void FindAccount(const List<p_account>& accounts);
};

/// One request to join the guild.
struct p_guild_request {
    COLUMNS(p_guild_request,
        (int, request_id)
        (int, guild_uid)
        (int, player_uid)
        (DateTime, request_time)
        (int, server_state))
};

/// One treasure of the player's guild.
struct p_guild_treasure {
    COLUMNS(p_guild_treasure,
        (int, treasure_uid)
        (int, guild_uid)
        (int, treasure_id)
        (int, treasure_level)
        (int, treasure_value)
        (int, next_level_cost)
        (int, server_state))
};

/// One guild mission of the player.
struct p_guild_mission {
    COLUMNS(p_guild_mission,
        (int, mission_uid)
        (int, player_uid)
        (int, guild_uid)
        (int, mission_rid)
        (int, mission_id)
        (int, target_count)
        (int, current_count)
        (int, item_id)
        (int, item_count)
        (int, get_reward) // a REWARD_STATE
        (DateTime, get_date)
        (int, live_flag)
        (int, server_state))
};

/// One product of the food gathering, which a member starts and another may support.
struct p_guild_product {
    COLUMNS(p_guild_product,
        (int, product_uid)
        (int, guild_uid)
        (int, player_uid)
        (bool, get_reward)
        (int, support_player_uid) // 0: nobody yet
        (bool, supprot_get_reward)
        (int, product_id)
        (int, product_rank)
        (int, product_time)       // minutes
        (DateTime, product_start_time)
        (int, reward1_item_id)
        (int, reward1_count)
        (int, reward2_item_id)
        (int, reward2_count)
        (int, product_state)      // 0: not started
        (int, unit_id)            // shown on the card, 0 for none
        (int, link)               // 0: the unit's first look
        (int, server_state))
};

/// One line of the guild's history.
struct p_guild_history {
    COLUMNS(p_guild_history,
        (int, history_uid)
        (int, guild_uid)
        (int, member_uid)
        (int, player_uid)
        (GUILD_HISTORY_EVENT, event_type)
        (int, event_value1) // treasure, mission or product
        (int, event_value2) // new level of a treasure
        (int, event_value3)
        (DateTime, time)
        (int, server_state)
        (std::string, nick_name))
};

/// The raid boss that the player's guild fights.
struct p_guild_raid_boss {
    COLUMNS(p_guild_raid_boss,
        (int, raid_boss_uid)
        (int, guild_uid)
        (int, raid_boss_id)
        (int, number)    // the round
        (BigInteger, attack)
        (BigInteger, defense)
        (BigInteger, hp) // left
        (BigInteger, maxHp)
        (int, season))
};

/// One raid battle of the player.
struct p_guild_raid_attack {
    COLUMNS(p_guild_raid_attack,
        (int, battle_uid)
        (int, player_uid)
        (int, guild_uid)
        (int, attack_unit_id)
        (int, defender_unit_id))
};

/// What one member has done in the raid.
struct p_guild_raid_attack_all {
    COLUMNS(p_guild_raid_attack_all,
        (int, player_uid)
        (int, guild_uid)
        (std::string, damage) // whole number of any size
        (int, attack_count))
};
/// Puts the greatest damage first.
void SortByDamage(List<p_guild_raid_attack_all>& members);

/// One player whose chat messages are hidden.
struct p_chat_blacklist {
    COLUMNS(p_chat_blacklist,
        (int, player_uid)
        (int, ban_user_uid)
        (std::string, ban_user_nickname))
};

/// One chat message with its sender.
struct p_chat_data {
    COLUMNS(p_chat_data,
        (int, player_uid)
        (std::string, player_name)
        (std::string, guild_name)
        (std::string, intro_txt, Optional())
        (int, char_icon)
        (std::string, chat_text)               // or the name of an emoticon
        (DateTime, chat_time)
        (int, ranking, Optional("0"))          // the sender's place in the stage ranking
        (std::string, country, Optional())     // language of the text
        (int, channel_num)                     // 1 to 99, or 1000 for the guild's channel
        (int, isSystemMessage, Optional("1"))) // 1 text, 2 emoticon

    static constexpr int guildChannelNum = 1000;
    static constexpr int text = 1, emoticon = 2; // values of isSystemMessage
    static constexpr int longestText = 100;      // in UTF-16 units
    static constexpr int emoticonCount = 18;
    /// The name of an emoticon, which is also that of its picture.
    static std::string Emoticon(int index) { return std::to_string(670001 + index); }

    /// The message as the text that the chat service carries.
    std::string Message() const;
    /// Reads a text of the chat service. Without a country in it, the message counts as one from
    /// `ownCountry`.
    static std::shared_ptr<p_chat_data> FromMessage(std::string text, const std::string& ownCountry);
};

} // namespace Model
