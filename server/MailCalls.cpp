#include "core/state/ItemRules.h"
#include "server/Calls.h"

// The mailbox.
namespace Server {

/// A mail's title in the language of the player's last login, or as it is if it isn't the key of a text.
static std::string TitleOf(Account& account, const Json& mail) {
    static const std::map<std::string, const char*> columns = {
        {"ko", "kr"}, {"ja", "jp"}, {"zh-CN", "cn"}, {"zh-TW", "tw"}};
    const auto column = columns.find(account.SingleRow("device").value("language", "en"));
    std::string title = Text(mail, "mail_title");
    for (const Json& text : account.content["r_translation"]) {
        if (text.at("keyword") != mail.at("mail_title")) continue;
        title = Text(text, column == columns.end() ? "en" : column->second);
        break;
    }
    constexpr std::string_view placeholder = "#value1";
    if (const size_t place = title.find(placeholder); place != std::string::npos)
        title.replace(place, placeholder.size(), std::to_string(mail.value("title_value", 0)));
    return title;
}

static void AddMailbox(Account& account, Reply& reply) {
    Json& mails = Mailbox(account);
    for (Json& mail : mails) mail["is_shown"] = 1;
    Json sent = mails;
    for (Json& mail : sent) mail["mail_title"] = TitleOf(account, mail);
    reply.Add("p_mail", sent);
}

static void LoadMail(Account& account, const Json&, Reply& reply) { AddMailbox(account, reply); }

/// Gives one mail's items. The form holds their new balances.
static void ReceiveMail(Account& account, const Json& form, Reply& reply) {
    Json& mails = account["p_mail"];
    const Json* mail = FindRow(mails, "mail_uid", Int(form, "mail_uid"));
    if (!mail) return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    for (const std::string slot : {"reward1", "reward2", "reward3", "reward4", "reward5"}) {
        const int item = Int(*mail, slot + "_id");
        if (item) reply.Add("p_item", account.SetItem(item, Big(form, slot + "_amount")));
    }
    mails.erase(mails.begin() + (mail - &mails[0]));
    AddMailbox(account, reply);
}

/// Adds the items of a mail to `gains`. False, without a change, when the client hasn't seen the mail or the
/// form lacks a line for one of its items.
static bool AddGains(const Json& mail, const Json& lines, std::map<int, BigInteger>& gains) {
    std::map<int, BigInteger> held;
    for (const auto& [item, amount] : ItemsIn(mail, "reward#_id", "reward#_amount", 5)) held[item] += amount;
    const auto hasLine = [&](const auto& item) { return FindRow(lines, "reward_id", item.first) != nullptr; };
    if (Int(mail, "is_shown") != 1 || !std::ranges::all_of(held, hasLine)) return false;
    for (const auto& [item, amount] : held) gains[item] += amount;
    return true;
}

/// Gives the items of all mail that the client has seen. Mail that has come since then stays. The form holds
/// the totals of the client's mailbox, but only what is in the mail received now is booked. The reply has no
/// other balances: the client has earned gold since the last sync.
static void ReceiveAllMail(Account& account, const Json& form, Reply& reply) {
    Json lines = form.at("mail");
    std::map<int, BigInteger> gains;
    std::erase_if(account["p_mail"].get_ref<Json::array_t&>(),
                  [&](const Json& mail) { return AddGains(mail, lines, gains); });
    std::erase_if(lines.get_ref<Json::array_t&>(),
                  [&](const Json& line) { return !gains.contains(Int(line, "reward_id")); });
    for (Json& line : lines) {
        const int item = Int(line, "reward_id");
        if (CheckDBItem(item)) line["reward_amount_dia"] = int(gains[item]);
    }
    reply.Add("RT", 1);
    reply.Add("p_item", Json::array());
    BookRewards(account, lines, reply);
    AddMailbox(account, reply);
}

static const Endpoints mailCalls = {
    {"api/Mail/LoadMailEX", LoadMail},
    {"api/Mail/ReceiveMailEX", ReceiveMail},
    {"api/Mail/ReceiveAllMailEX", ReceiveAllMail},
};

} // namespace Server
