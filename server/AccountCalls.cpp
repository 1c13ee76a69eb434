#include "server/Guild.h"
#include "server/Seasons.h"

// Coupons, the deletion of an account, and a change of its sign-in.
namespace Server {

/// The player whose public id this is.
static Account& ByPlayerId(Account& shared, const Json& playerId) {
    for (const Json& row : shared.accounts.All("p_account")) {
        if (row.at("player_id") == playerId) return shared.accounts.Get(Int(row, "player_uid"));
    }
    throw std::runtime_error("no such player");
}

static void UseCoupon(Account& shared, const Json& form, Reply& reply) {
    constexpr int unknown = -1, used = -2, expired = -3;
    Account& account = ByPlayerId(shared, form.at("player_id"));
    for (const Json& coupon : account.content["b_coupon"]) {
        if (Text(coupon, "coupon") != Text(form, "coupon")) continue;
        if (Time(coupon, "close_time") <= account.now) return reply.Add("rt_type", expired);
        Json& own = account.FindOrAddRow("used_coupons", {{"coupon", form.at("coupon")}});
        if (own.contains("time")) return reply.Add("rt_type", used);
        own["time"] = account.now.Text();
        SendMail(account, {"MAIL_TITLE_COUPON"}, {{Int(coupon, "reward_id"), Int(coupon, "reward_amount")}});
        return reply.Add("rt_type", 1);
    }
    reply.Add("rt_type", unknown);
}

static void AccountSecession(Account& account, const Json&, Reply& reply) {
    LeaveAllGuilds(account);
    LeaveRankings(account);
    account.accounts.Remove(account.uid);
    reply.Add("RT", 1);
}

static void AccountLink(Account& account, const Json& form, Reply& reply) {
    const std::string id = Text(form, "userId");
    const bool isLinked = !id.empty() && account.accounts.Link(account.uid, id);
    if (isLinked) account.SingleRow("sign_in") = {{"account_id", id}, {"pw", Text(form, "userPw")}};
    reply.Add("rt_type", isLinked ? 1 : -1);
    reply.Add("serverTime", account.now.Text());
}

static void ConfirmAttendance(Account& account, const Json&, Reply& reply) {
    account.SingleRow("p_attendance")["isNew"] = 0;
    reply.Add("rt_type", 1);
}

static const Endpoints accountCalls = {
    {"api/User/UseCouponEX", UseCoupon},
    {"api/User/AccountSecessionEX", AccountSecession},
    {"api/Login/Account_LinkEX", AccountLink},
    {"api/User/ConfirmAttendanceEX", ConfirmAttendance},
};

} // namespace Server
