#include "server/Calls.h"

#include "core/state/ItemRules.h"
#include "server/Values.h"

namespace Server {

std::map<std::string, Handler>& Endpoints::All() {
    static std::map<std::string, Handler> all;
    return all;
}

Handler Endpoints::Find(const std::string& endpoint) {
    const auto found = All().find(endpoint);
    return found == All().end() ? nullptr : found->second;
}

void Reply::Send(const std::string& name, const Json& value) {
    Json& list = lists[name];
    if (!list.is_array()) list = Json::array();
    if (value.is_array())
        list.insert(list.end(), value.begin(), value.end());
    else
        list.push_back(value);
}

Json OwnAccount(Account& account) {
    Json row = account.One("p_account");
    row.update(account.One("sign_in"));
    return row;
}

void SendGuild(Account& account, Reply& reply) {
    Json system = account.content["b_guild_system"].at(0);
    system["group_mission_reset_time"] = NextWeek(account.now).Text();
    for (const char* daily : {"expedition_count_daliy_reset_time", "expedition_list_init_time",
                              "expedition_support_cool_time", "attendance_reset_time"}) {
        system[daily] = NextDay(account.now).Text();
    }
    reply.Send("b_guild_system", system);
    for (const char* table : {"p_guild", "p_member_account", "p_guild_member", "p_guild_request",
                              "p_guild_treasure", "p_guild_mission", "p_member_costume"}) {
        reply.Send(table, Json::array());
    }
}

bool RaiseLevel(Json& row, const char* key, int from, int steps, int limit) {
    const int level = Int(row, key);
    if (from != level || steps < 1 || level + steps > limit) return false;
    row[key] = level + steps;
    return true;
}

const Json& AddUnit(Account& account, int id, int copies) {
    Json& unit = account.Row(
        "p_unit", {{"unit_id", id}, {"enhance_lv", 1}, {"link", 0}, {"is_join", 0}, {"amount", 0}});
    unit["amount"] = Int(unit, "amount") + copies;
    return unit;
}

void TakeRewards(Account& account, const Json& lines, Reply& reply) {
    for (const Json& line : lines) {
        const int id = Int(line, "reward_id");
        const BigInteger balance =
            CheckDBItem(id) ? account.Item(id) + Int(line, "reward_amount_dia") : Big(line, "reward_amount");
        reply.Send("p_item", account.SetItem(id, balance));
    }
}

void SendMail(Account& account, const std::string& title, const std::vector<std::pair<int, int>>& rewards) {
    Json& mails = account["p_mail"];
    const int last = mails.empty() ? 0 : Int(mails.back(), "mail_uid");
    Json& mail = mails.emplace_back(Json{{"mail_uid", last + 1}, {"mail_title", title}});
    for (size_t i = 0; i < 5; ++i) {
        const auto [item, amount] = i < rewards.size() ? rewards[i] : std::pair(0, 0);
        const std::string slot = "reward" + std::to_string(i + 1);
        mail[slot + "_id"] = item;
        mail[slot + "_amount"] = std::to_string(amount);
    }
    mail["send_time"] = account.now.Text();
    mail["expire_time"] = account.now.AddDays(7).Text();
}

void SendAttendanceReward(Account& account) {
    const int day = Int(account.One("p_attendance"), "attendance_day");
    const Json& reward = GetRow(account.content["r_attendance"], "attendance_day", day);
    SendMail(account, "Attendance, day " + std::to_string(day),
             {{Int(reward, "reward_id"), Int(reward, "reward_amount")}});
}

int TakeOfflineTime(Account& account) {
    Json& lastSeen = account.One("p_account").at("connect_datetime");
    const auto before = DateTime::Parse(lastSeen.get<std::string>());
    lastSeen = account.now.Text();
    return before ? std::max(0, int((account.now - *before).TotalSeconds())) : 0;
}

int StageRank(Account& account) {
    const auto reached = [](const Json& info) {
        return std::pair(Int(info, "last_chapter_id"), Int(info, "stage"));
    };
    const auto own = reached(account.One("p_info"));
    const Json all = account.accounts.All("p_info");
    return 1 + int(std::ranges::count_if(all, [&](const Json& info) { return reached(info) > own; }));
}

void SendSeason(Account& account, Reply& reply) {
    const DateTime end = NextWeek(account.now);
    const int season = int((end - DateTime(2021, 3, 1)).Days() / 7);
    const int bosses[] = {181211, 181221, 181231, 181241};
    reply.Send("b_guild_raid", {{"season", season},
                                {"raid_boss_id", bosses[season % 4]},
                                {"open_time", end.AddDays(-7).Text()},
                                {"close_time", end.AddHours(-12).Text()}});
    reply.Send("b_contents_open", account.content["b_contents_open"]);
}

} // namespace Server
