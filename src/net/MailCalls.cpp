#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::LoadMail(Callback<int> end, bool isAwaited) {
    Request("api/Mail/LoadMailEX")
        .Player()
        .InBackground(!isAwaited)
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.Replace(Data().p_mail_list); })
        .Send(end, 0);
}

static void ApplyMail(Reply& reply) {
    reply.ItemSetting();
    reply.Replace(Data().p_mail_list);
}

static BigInteger Amount(const Model::p_mail& mail, int slot) {
    return BigInteger::Parse(mail.arr_reward_amount[slot]).value_or(0); // nothing in an empty slot
}

void DataUpdateManager::ReceiveMail(std::shared_ptr<Model::p_mail> mail, Callback<int> end) {
    ServerCall call("api/Mail/ReceiveMailEX");
    call.Player().Add("mail_uid", mail->mail_uid);
    for (int slot = 0; slot < 5; ++slot) {
        const std::string key = "reward" + std::to_string(slot + 1);
        call.Add(key + "_id", mail->arr_reward_id[slot])
            .Balance(key + "_amount", {mail->arr_reward_id[slot], Amount(*mail, slot)});
    }
    call.BlockClicks().RefusedAsLost().OnSuccess(ApplyMail).Send(end, -1);
}

/// The rewards of all mail, five of each, empty slots included.
static Model::List<Model::reward_item> AllMailRewards() {
    Model::List<Model::reward_item> rewards;
    for (const auto& mail : Data().p_mail_list) {
        for (int slot = 0; slot < 5; ++slot) {
            rewards.push_back(std::make_shared<Model::reward_item>(mail->arr_reward_id[slot],
                                                                   Amount(*mail, slot), rewards.empty()));
        }
    }
    return rewards;
}

void DataUpdateManager::ReceiveAllMail(Callback<int, Model::List<Model::reward_item>> end) {
    const auto rewards = std::make_shared<Model::List<Model::reward_item>>();
    Request("api/Mail/ReceiveAllMailEX")
        .Player()
        // The server takes all mail of the last list that it has sent, which may be newer than the tap.
        .WhenSent([rewards](ServerCall& call) {
            *rewards = AllMailRewards();
            call.totals = {}; // those of an earlier try
            call.Add("mail", RewardLines(*rewards, ""));
        })
        .CodeIn("RT")
        .BlockClicks()
        .RefusedAsLost()
        .OnSuccess(ApplyMail)
        .Send([=](int code) { end(code, *rewards); }, [=] { end(0, {}); });
}
