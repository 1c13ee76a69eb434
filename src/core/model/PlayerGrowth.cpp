#include "core/model/PlayerGrowth.h"

#include "engine/Clock.h"

namespace Model {

void p_info::Complete(const Row& row) {
    if (!row.Has("frog_ad_time")) frog_ad_time = DateTime::Since1970(Clock::DeviceTime());
}

p_info_save::p_info_save(const p_info& info, int player_uid)
    : play_time(info.play_time)
    , monster_kill(info.monster_kill.Text())
    , last_chapter_id(info.last_chapter_id)
    , stage(info.stage)
    , my_report_count(info.my_report_count)
    , report_cool_time(info.report_cool_time)
    , report_chat_count(info.report_chat_count)
    , ban_end_time(info.ban_end_time)
    , guild_raid_ticket(info.guild_raid_ticket)
    , frog_shop_ad(info.frog_shop_ad)
    , player_uid(player_uid)
    , frog_ad_time(info.frog_ad_time) {}

p_option::p_option(State::OPTION option_id, BigInteger valueList, int option_value, int option_battle) {
    SetOption(option_id, std::move(valueList), option_value, option_battle);
}

void p_option::SetOption(State::OPTION option_id, BigInteger valueList, int option_value, int option_battle) {
    this->option_id = option_id;
    this->valueList = std::move(valueList);
    this->option_value = option_value;
    this->option_battle = option_battle;
}

} // namespace Model
