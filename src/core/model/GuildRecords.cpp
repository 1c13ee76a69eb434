#include "core/model/GuildRecords.h"

#include "core/Lookup.h"
#include "core/model/RaidBossIds.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace Model {

std::vector<reward_item> b_guild_system::AttendanceRewards(int type) const {
    if (type == NormalCheckIn)
        return {{attendance_normal_item_id_1, attendance_normal_item_id_1_count},
                {attendance_normal_item_id_2, attendance_normal_item_id_2_count}};
    if (type == SpecialCheckIn)
        return {{attendance_special_item_id_1, attendance_special_item_id_1_count},
                {attendance_special_item_id_2, attendance_special_item_id_2_count}};
    return {{attendance_ad_item_id_1, attendance_ad_item_id_1_count},
            {attendance_ad_item_id_2, attendance_ad_item_id_2_count}};
}

b_guild_raid b_guild_raid::Ended() {
    b_guild_raid season;
    season.season = 1;
    season.raid_boss_id = RaidBoss::Newt;
    season.open_time = DateTime(2021, 3, 1, 12);
    season.close_time = DateTime(2021, 3, 2);
    return season;
}

void p_guild_member::FindAccount(const List<p_account>& accounts) {
    memberAccount = FindFirst(accounts, &p_account::player_uid, player_uid);
}

void SortByDamage(List<p_guild_raid_attack_all>& members) {
    std::ranges::stable_sort(members, std::greater(), [](const auto& member) {
        return BigInteger::Parse(member->damage).value_or(0);
    });
}

std::string p_chat_data::Message() const {
    nlohmann::ordered_json row = ToJson(*this);
    row["chat_time"] = chat_time.Text("MM/dd/yyyy HH:mm:ss");
    // Members type these texts; a broken character must not stop the message.
    return R"({"chatSend":[)" + row.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace) + "]}";
}

std::shared_ptr<p_chat_data> p_chat_data::FromMessage(std::string text, const std::string& ownCountry) {
    const Document content(std::move(text));
    std::shared_ptr<p_chat_data> message;
    for (const Row row : content.Table("chatSend")) {
        message = row.Make<p_chat_data>();
        if (!row.Has("country")) message->country = ownCountry;
    }
    return message;
}

} // namespace Model
