#include "server/Calls.h"

// The mailbox.
namespace Server {

static void SendMailbox(Account& account, Reply& reply) {
    Json& mails = account["p_mail"];
    std::erase_if(mails.get_ref<Json::array_t&>(), [&](const Json& mail) {
        return DateTime::Parse(Text(mail, "expire_time")) <= account.now;
    });
    for (Json& mail : mails) mail["is_shown"] = 1;
    reply.Send("p_mail", mails);
}

static void LoadMail(Account& account, const Json&, Reply& reply) { SendMailbox(account, reply); }

/// The form holds the new balances of the mail's items.
static void ReceiveMail(Account& account, const Json& form, Reply& reply) {
    Json& mails = account["p_mail"];
    const Json* mail = FindRow(mails, "mail_uid", Int(form, "mail_uid"));
    if (!mail) return reply.Send("rt_type", 0);

    reply.Send("rt_type", 1);
    for (const std::string slot : {"reward1", "reward2", "reward3", "reward4", "reward5"}) {
        const int item = Int(*mail, (slot + "_id").c_str());
        if (item) reply.Send("p_item", account.SetItem(item, Big(form, (slot + "_amount").c_str())));
    }
    mails.erase(mails.begin() + (mail - &mails[0]));
    SendMailbox(account, reply);
}

/// The form holds what the client's mailbox adds up to. Mail that has come since it was loaded stays.
static void ReceiveAllMail(Account& account, const Json& form, Reply& reply) {
    reply.Send("RT", 1);
    TakeRewards(account, form.at("mail"), reply);
    EraseRows(account["p_mail"], "is_shown", 1);
    SendMailbox(account, reply);
}

static const Endpoints mailCalls = {
    {"api/Mail/LoadMailEX", LoadMail},
    {"api/Mail/ReceiveMailEX", ReceiveMail},
    {"api/Mail/ReceiveAllMailEX", ReceiveAllMail},
};

} // namespace Server
