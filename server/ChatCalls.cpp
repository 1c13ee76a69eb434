#include "server/Calls.h"

// Moderation of the chat by its members.
namespace Server {

/// The reported player is muted after enough reports; the number that a player may make is limited.
static void ChatUserReport(Account& account, const Json& form, Reply& reply) {
    constexpr int muteAfter = 10;
    Json& info = account.SingleRow("p_info");
    Account& target = account.accounts.Get(Int(form, "target_uid"));
    const bool canReport =
        Int(info, "my_report_count") > 0 && target.Has("p_info") && target.uid != account.uid;
    reply.Add("RT", canReport ? 1 : 0);
    if (!canReport) return;
    Raise(info, "my_report_count", -1);
    Json& reported = target.SingleRow("p_info");
    const int reports = Int(reported, "report_chat_count") + 1;
    reported["report_chat_count"] = reports % muteAfter;
    if (reports == muteAfter) reported["ban_end_time"] = account.now.AddDays(1).Text();
    reply.Add("p_info", info);
}

static void ChatUserBan(Account& account, const Json& form, Reply& reply) {
    Account& target = account.accounts.Get(Int(form, "target_uid"));
    const bool isKnown = target.Has("p_account");
    reply.Add("RT", isKnown ? 1 : 0);
    if (!isKnown) return;
    Json& banned = account.FindOrAddRow("p_chat_blacklist", {{"ban_user_uid", target.uid}});
    banned["ban_user_nickname"] = target.SingleRow("p_account").at("nickname");
    reply.Add("p_chat_blacklist", banned);
}

static void ChatUserBanCancel(Account& account, const Json& form, Reply& reply) {
    EraseRows(account["p_chat_blacklist"], "ban_user_uid", Int(form, "target_uid"));
    reply.Add("RT", 1);
}

static const Endpoints chatCalls = {
    {"api/Profile/ChatUserReportEX", ChatUserReport},
    {"api/Profile/ChatUserBanEX", ChatUserBan},
    {"api/Profile/ChatUserBanCancelEX", ChatUserBanCancel},
};

} // namespace Server
