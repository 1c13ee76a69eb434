#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

namespace Model {

/// What the player has bought of one product.
struct p_shop {
    COLUMNS(p_shop,
        (int, player_uid)
        (int, shop_id)
        (int, buy_amount)
        (int, shelf_life) // a package that pays out every day ends this many minutes after the next 05:00
        (int, get_reward)
        (int, remaining)  // purchases left under the limit
        (DateTime, buyTime))

    /// Whether more than this many minutes have passed since the last purchase.
    bool CheckTime(int minutes) const;
};

/// The player's state of one draw offer.
struct p_gacha {
    COLUMNS(p_gacha,
        (int, gacha_id)
        (int, buy_count)           // purchases at the growing price
        (DateTime, last_buy_time)) // of the free draw for an advert

    /// Whether the free draw is ready again, 3 hours after the last one.
    bool CheckTime() const;
};

/// One result of a draw.
struct gacha_unit_result {
    COLUMNS(gacha_unit_result,
        (int, unit_id)
        (bool, isNew, Computed)) // the first of its kind that the player owns
};

/// The draws that count towards mileage rewards.
struct p_mileage {
    COLUMNS(p_mileage,
        (int, gacha_origin_id)
        (int, gacha_count))
};

/// One mileage reward that has been taken.
struct p_mileage_reward {
    COLUMNS(p_mileage_reward,
        (int, mileage_id))
};

/// The player's progress in one quest of an event.
struct p_event {
    COLUMNS(p_event,
        (int, event_id)
        (int, event_quest_id)
        (int, target_cnt)
        (int, cur_cnt)
        (int, get_reward) // a REWARD_STATE
        (DateTime, close_time))
};

/// What the player has bought of one product of an event's shop.
struct p_event_shop {
    COLUMNS(p_event_shop,
        (int, shop_id)
        (int, event_id)
        (int, item_id)
        (int, buy_count)
        (int, sold_out))
};

struct p_event_card {
    COLUMNS(p_event_card,
        (int, event_id)
        (int, card_id)
        (int, card_type)
        (int, card_num) // position on the board, from 1
        (int, is_open))
};

/// The player's state of the card event.
struct p_event_card_data {
    COLUMNS(p_event_card_data,
        (int, event_id)
        (int, select_count)
        (int, today_count)
        (int, step))
};

/// One mission of the player.
struct p_mission {
    COLUMNS(p_mission,
        (int, mission_uid)
        (int, player_uid)
        (int, mission_rid)
        (int, mission_id)
        (MISSION_TYPE, mission_type)
        (int, mission_level)
        (int, target_count)
        (int, target_count_unit)     // as in r_mission
        (std::string, current_count) // whole number of any size
        (int, item_id)
        (int, item_count)
        (REWARD_STATE, get_reward)
        (DateTime, get_date))

    void Complete(const Row& row);
    /// Completes the mission on this device, ahead of the server.
    void ClearCount();
    /// The share of the target that is done: 0 to 1, or more past the target.
    float GetProgressRatio() const;
};

/// One tutorial mission of the player.
struct p_tutorial_mission {
    COLUMNS(p_tutorial_mission,
        (int, tutorial_mission_id)
        (int, cur_count)
        (int, complete))
};

/// The season of the frog shop's ranking.
struct b_frog_shop_rank {
    COLUMNS(b_frog_shop_rank,
        (int, season)
        (int, mission_id)
        (DateTime, open_time)
        (DateTime, close_time)
        (std::string, mission_name_tk))
};

/// One line of the frog shop's ranking.
struct p_account_frogshop {
    COLUMNS(p_account_frogshop,
        (int, rank)
        (std::string, nickname)
        (int, char_icon)
        (int, gender)
        (int, player_level)
        (std::string, guild_name)
        (int, current_count))
};

/// The player's place in the frog shop's ranking.
struct p_mission_my_rank {
    COLUMNS(p_mission_my_rank,
        (int, my_ranking_count) // the place
        (int, total_ranking_count)
        (int, my_mission_count))
};

/// One counter of the frog shop's missions.
struct p_mission_frog {
    COLUMNS(p_mission_frog,
        (int, mission_id)
        (int, current_count))
};

struct p_mail {
    COLUMNS(p_mail,
        (int, mail_uid)
        (std::string, mail_title)
        (int[5], arr_reward_id, Key("reward#_id")) // 0 for an empty slot
        (std::string[5], arr_reward_amount, Key("reward#_amount"))
        (DateTime, send_time)
        (DateTime, expire_time))

    /// The mail as the request for its rewards sends it: with empty slots for the new balances.
    p_mail RequestCopy() const;
};

/// The player's daily attendance.
struct p_attendance {
    COLUMNS(p_attendance,
        (int, attendance_day)
        (int, send_reward)
        (DateTime, send_reward_time)
        (int, isNew)) // 1: today's has not been shown yet
};

/// The number of gift boxes taken in the battle.
struct p_gift {
    COLUMNS(p_gift,
        (int, amount))
};

/// The special gift that can be claimed from time to time.
struct p_special_gift {
    COLUMNS(p_special_gift,
        (int, gift_id)
        (DateTime, reward_time)) // earliest time of the next
};

} // namespace Model
