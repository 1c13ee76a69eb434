#include "server/Calls.h"

#include "core/model/FixedNumbers.h"
#include "core/model/PlayerGrowth.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "core/state/State.h"
#include "server/Formulas.h"

namespace Server {

std::map<std::string, Handler>& Endpoints::All() {
    static std::map<std::string, Handler> all;
    return all;
}

Handler Endpoints::Find(const std::string& endpoint) {
    const auto found = All().find(endpoint);
    return found == All().end() ? nullptr : found->second;
}

bool Endpoints::CarryOut(const std::string& endpoint, Account& account, const Json& form, Reply& reply) {
    Find(endpoint)(account, form, reply);
    return std::ranges::none_of(std::array{"rt_type", "RT"}, [&](const char* code) {
        return reply.lists.contains(code) && reply.lists[code].at(0) < 1;
    });
}

void Reply::Add(const std::string& name, const Json& value) {
    Json& list = lists[name];
    if (!list.is_array()) list = Json::array();
    if (value.is_array())
        list.insert(list.end(), value.begin(), value.end());
    else
        list.push_back(value);
}

Json OwnAccount(Account& account) {
    Json row = account.SingleRow("p_account");
    row.update(account.SingleRow("sign_in"));
    return row;
}

std::string NewName(const Json& form, std::string_view key) { return Text(form, key, 2, 16); }

int NewUid(Account& account) {
    Json& last = account.accounts.Get(0).FindOrAddSingleRow("last_uid");
    const int uid = last.value("uid", 1000) + 1;
    last["uid"] = uid;
    return uid;
}

bool BeginIfDue(Account& account, const std::string& period, DateTime next) {
    Json& row = account.FindOrAddRow("periods", {{"name", period}, {"next", DateTime().Text()}});
    if (Time(row, "next") > account.now) return false;
    row["next"] = next.Text();
    return true;
}

bool IsDayOver(Account& account) { return Time(account.SingleRow("p_reset"), "reset_time") <= account.now; }

bool RaiseLevel(Json& row, std::string_view key, int from, int steps, int limit) {
    if (from != Int(row, key) || steps < 1 || steps > limit - from) return false;
    row[key] = from + steps;
    return true;
}

Json HeroStat(Account& account) {
    BigInteger level = Int(account.SingleRow("p_orvan"), "orvan_level");
    for (const Json& option : RowsWith(account["p_option"], "option_id", int(State::OPTION::ORVAN_LEVEL_UP)))
        level += Num::OptionValueConversionBigInt(Big(option, "value"));
    return OrvanStat(account.content, int(std::clamp<BigInteger>(level, 1, highestLevel)));
}

const Json& AddUnit(Account& account, int id, int copies) {
    Json& unit = account.FindOrAddRow(
        "p_unit",
        {{"unit_id", id}, {"enhance_lv", 1}, {"link", 0}, {"is_join", Model::UnitFree}, {"amount", 0}});
    Raise(unit, "amount", copies);
    return unit;
}

void BookRewards(Account& account, const Json& lines, Reply& reply) {
    for (const Json& line : lines) {
        const int id = Int(line, "reward_id");
        const BigInteger balance =
            CheckDBItem(id) ? account.Item(id) + Int(line, "reward_amount_dia") : Big(line, "reward_amount");
        reply.Add("p_item", account.SetItem(id, balance));
    }
}

Json& Mailbox(Account& account) {
    Json& mails = account["p_mail"];
    std::erase_if(mails.get_ref<Json::array_t&>(),
                  [&](const Json& mail) { return Time(mail, "expire_time") <= account.now; });
    return mails;
}

void SendMail(Account& account, const MailTitle& title, const Model::Rewards& rewards, int days) {
    Json& mails = account["p_mail"];
    // No number is used twice: a device whose reply got lost may still ask for a mail that is gone.
    Json& last = account.FindOrAddSingleRow("last_mail");
    last["uid"] = last.value("uid", mails.empty() ? 0 : Int(mails.back(), "mail_uid")) + 1;
    Json& mail = Mailbox(account).emplace_back(Json{
        {"mail_uid", last["uid"]}, {"mail_title", title.key}, {"title_value", title.value}, {"is_shown", 0}});
    for (size_t i = 0; i < 5; ++i) {
        const auto [item, amount] = i < rewards.size() ? rewards[i] : Model::reward();
        const std::string slot = "reward" + std::to_string(i + 1);
        mail[slot + "_id"] = item;
        mail[slot + "_amount"] = amount.Text();
    }
    mail["send_time"] = account.now.Text();
    mail["expire_time"] = account.now.AddDays(days).Text();
}

void SendAttendanceReward(Account& account) {
    const int day = Int(account.SingleRow("p_attendance"), "attendance_day");
    const Json& reward = GetRow(account.content["r_attendance"], "attendance_day", day);
    SendMail(account, {"MAIL_TITLE_ATTENDANCE", day},
             {{Int(reward, "reward_id"), Int(reward, "reward_amount")}});
}

/// Sets the time at which the player was last online to now. Returns the seconds since the one before.
static int UpdateLastOnline(Account& account) {
    Json& lastOnline = account.SingleRow("p_account").at("connect_datetime");
    const auto before = DateTime::Parse(lastOnline.get<std::string>());
    lastOnline = account.now.Text();
    return before ? std::max(0, int((account.now - *before).TotalSeconds())) : 0;
}

int TakeOfflineTime(Account& account) {
    Json& saved = account.FindOrAddSingleRow("absence");
    const int seconds = saved.value("seconds", 0) + UpdateLastOnline(account);
    saved["seconds"] = 0;
    return seconds;
}

void UpdateOfflineTime(Account& account, int played) {
    const int away = UpdateLastOnline(account) - played;
    if (away <= longestUnpaidOfflineTime) return;
    Json& saved = account.FindOrAddSingleRow("absence");
    saved["seconds"] = saved.value("seconds", 0) + away;
}

Json MaintenanceSince(const Account& account, const Json& form, DateTime since) {
    for (const Json& row : account.content["bl_maintenance"]) {
        const bool isDue =
            Time(row, "maintenance_start") <= account.now && since < Time(row, "maintenance_end");
        if (isDue && Int(row, "is_finish") != 1 && row.at("store_type") == form.at("store_type"))
            return Json::array({row});
    }
    return Json::array();
}

int StageRank(Account& account) {
    const auto reached = [](const Json& info) {
        return std::pair(Int(info, "last_chapter_id"), Int(info, "stage"));
    };
    const auto own = reached(account.SingleRow("p_info"));
    const Json all = account.accounts.All("p_info");
    return 1 + int(std::ranges::count_if(all, [&](const Json& info) { return reached(info) > own; }));
}

} // namespace Server
