#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

namespace Model {

/// One product of the shops.
struct r_shop {
    COLUMNS(r_shop,
        (int, shop_id)
        (int, image_id)
        (std::string, shop_name)
        (int, category)                            // 1 main, 2 event, 3 welcome, 4 frog shop
        (int, sub_category)                        // the tab
        (int, category_order)
        (int, price_type)                          // 0 store purchase, 1 advert, 2 free, else an item
        (int, price_amount)
        (int, term)                                // minutes until it can be taken again
        (int, end_term)                            // welcome shop: minutes from the account's creation
        (int, buy_limit)                           // 0: none
        (int, reset_type)
        (int[5], item_id, Key("item#_id"))
        (int[5], item_amount, Key("item#_amount"))
        (int, daily_item_id)
        (int, daily_item_amount)
        (int, random_goods_range)                  // items among which the draw chooses
        (int, random_goods_amount)                 // items drawn
        (DateTime, open_time)
        (DateTime, close_time)
        (std::string, shop_text1, Key("shop_txt1"))
        (std::string, shop_text2, Key("shop_txt2")) // badge; "-" for none
        (std::string, shop_name_tk)
        (std::string, shop_text1_tk, Key("shop_txt1_tk"))
        (std::string, shop_text2_tk, Key("shop_txt2_tk")))

    /// Whether the product opened within the last 7 days.
    bool CheckNewShopItem(DateTime now) const { return open_time > now.AddDays(-7) && open_time < now; }
    bool CheckLimitShopItem() const { return buy_limit > 0; }
    /// For a product that is a buff, the buff's number for p_buff::GetBuffTime plus 1; 0 for others.
    int CheckBuffItem() const { return shop_id >= 7814001 && shop_id <= 7814003 ? shop_id - 7814000 : 0; }
};

/// How a product's price and first item grow with each purchase.
struct r_shop_price_up {
    COLUMNS(r_shop_price_up,
        (int, goods_id)         // an r_shop.shop_id
        (std::string, goods_name)
        (float, goods_item_rate)
        (int, goods_price_type) // 0: the price grows by adding goods_price_rate, else by multiplying
        (int, goods_price_rate)
        (int, limit_level)) // above 0: purchases after which growth ends
};

/// The chance of one item of a random product.
struct r_shop_reward_rate {
    COLUMNS(r_shop_reward_rate,
        (int, shop_id)
        (int, item_id)
        (int, item_amount)
        (float, rate)) // percent
};

/// One offer of drawing units or ancient equipment.
struct r_gacha {
    COLUMNS(r_gacha,
        (int, gacha_origin_id)                     // 9000 attackers, 9100 defenders, 9200 ancient equipment
        (int, gacha_id)
        (int, gacha_count)                         // draws
        (int, item)
        (int, item_amount)
        (int, item_amount_glowth)                  // price factor per earlier purchase
        (int, ticket)                              // item that pays as well
        (int, ticket_amount)
        (float[7], rare_appear, Key("rare#_appear")) // percent for each rarity
        (int, memory_min)                          // memory stones given per draw
        (int, memory_max)
        (DateTime, open_time)
        (DateTime, close_time)
        (std::string, gacha_name_tk))
};

/// How a rarity's chance divides between the grades.
struct r_gacha_appear {
    COLUMNS(r_gacha_appear,
        (int, rare)
        (int[5], rate, Key("r#_appear"))) // percent for each grade
};

/// One reward for a number of draws.
struct r_mileage {
    COLUMNS(r_mileage,
        (int, mileage_id)
        (int, gacha_origin_id)
        (int, gacha_count)
        (int, reward)
        (int, reward_amount)
        (std::string, mileage_name_tk))
};

/// One quest of an event.
struct r_event {
    COLUMNS(r_event,
        (int, event_id)
        (int, event_quest_id)
        (std::string, event_name)
        (std::string, event_quest_name)
        (int, target_cnt)
        (int, reward1)
        (int, reward1_count)
        (int, reward2)
        (int, reward2_count)
        (int, reward3)
        (int, reward3_count)
        (int, reward4)
        (int, reward4_count)
        (int, reward5)
        (int, reward5_count)
        (DateTime, open_time)
        (DateTime, close_time)
        (int, view_order) // place in the list of events
        (int, isHide)     // 1: hidden without progress and after the last reward
        (std::string, event_name_tk)
        (std::string, event_quest_name_tk))
};

/// One product of an event's shop.
struct r_event_shop {
    COLUMNS(r_event_shop,
        (int, shop_id)
        (int, event_id)
        (int, item_id)
        (int, item_amount)
        (int, price_amount) // event points
        (int, buy_limit)
        (int, reset_type)   // 1: the purchases are counted anew each day
        (std::string, item_name_tk))
};

/// One outcome of the frog shop's draw, in the order of the draw.
struct r_frog_shop {
    COLUMNS(r_frog_shop,
        (int, item_id)
        (int, item_amount_min)
        (int, item_amount_max)
        (float, probability)) // percent
};

/// One reward of the frog shop's weekly ranking.
struct r_frog_shop_rank {
    COLUMNS(r_frog_shop_rank,
        (int, min_value) // percent of the ranking, for rank 4
        (int, max_value)
        (int, rank)      // 1 to 3, or 4 for a share of the players
        (int, season_reward_id)
        (int, season_reward_amount))
};

/// One step of a mission.
struct r_mission {
    COLUMNS(r_mission,
        (int, mission_rid)
        (int, mission_id)
        (std::string, mission_name)
        (MISSION_TYPE, mission_type)
        (int, mission_level)
        (int, target_count)
        (int, target_count_unit) // the target is target_count * 1000 ^ target_count_unit
        (int, item_id)
        (int, item_count)
        (std::string, mission_name_tk))
};

struct r_tutorial_mission {
    COLUMNS(r_tutorial_mission,
        (int, tutorial_mission_id)
        (int, target_count)
        (int, reward)
        (int, reward_count)
        (std::string, name_tk))
};

/// When gift boxes appear in the battle.
struct r_gift_appear {
    COLUMNS(r_gift_appear,
        (int, need_kill)
        (float, jack_rate)
        (int, appear_limit)) // boxes; AIRGIA_LIMIT_UP adds to it
};

/// One reward of the gift box, in the order of the draw.
struct r_gift_list {
    COLUMNS(r_gift_list,
        (int, gift_id)
        (int, item_id)
        (int, amount)
        (int, need_ad)             // 1: given for an advert
        (float, propability)       // percent
        (int, gift_type)           // 2 battle, 3 battle of the global edition
        (float, buff_propability)) // percent while the attack buff never ends
};

/// The reward of one day of attendance.
struct r_attendance {
    COLUMNS(r_attendance,
        (int, attendance_day)
        (int, reward_id)
        (int, reward_amount))
};

/// One period of raised gains.
struct r_hot_time {
    COLUMNS(r_hot_time,
        (int, hot_time_id)
        (std::string, name)
        (int, hot_time_type)
        (float, increase_value1) // gold factor
        (float, increase_value2) // elixir factor
        (DateTime, open_time)
        (DateTime, close_time)
        (std::string, name_tk))
};

} // namespace Model
