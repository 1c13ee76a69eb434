#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::LoadMail(Call<int> end) {
    Request("api/Mail/LoadMailEX")
        .Player()
        .OnlyLoads()
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.Replace(Data().p_mail_list); })
        .Report(end, 0);
}

static void TakeMail(Reply& reply) {
    reply.ItemSetting();
    reply.Replace(Data().p_mail_list);
}

static BigInteger Amount(const Model::p_mail& mail, int slot) {
    return BigInteger::Parse(mail.arr_reward_amount[slot]).value_or(0); // nothing in an empty slot
}

void DataUpdateManager::ReceiveMail(std::shared_ptr<Model::p_mail> mail, Call<int> end) {
    ServerCall call("api/Mail/ReceiveMailEX");
    call.Player().Add("mail_uid", mail->mail_uid);
    for (int slot = 0; slot < 5; ++slot) {
        const std::string key = "reward" + std::to_string(slot + 1);
        call.Add((key + "_id").c_str(), mail->arr_reward_id[slot])
            .Balance((key + "_amount").c_str(), {mail->arr_reward_id[slot], Amount(*mail, slot)});
    }
    call.BlockClicks().RefusedAsLost().OnSuccess(TakeMail).Report(end, -1);
}

/// What the whole mailbox adds up to, in the order in which its items first come.
static std::vector<Model::reward> MailTotals() {
    std::vector<Model::reward> totals;
    for (const auto& mail : Data().p_mail_list) {
        for (int slot = 0; slot < 5; ++slot) {
            const int item = mail->arr_reward_id[slot];
            if (item == 0) continue;
            auto total = std::ranges::find(totals, item, &Model::reward::item_id);
            if (total == totals.end()) total = totals.insert(total, {item, 0});
            total->item_count += Amount(*mail, slot);
        }
    }
    return totals;
}

static Model::ADD_MAIL_LIST_TABLE RewardLine(const Model::reward& gain) {
    if (CheckDBItem(gain.item_id)) return {gain.item_id, "", "", int(gain.item_count)};
    const BigInteger balance = Data().GetMarkItemAmount(gain.item_id) + gain.item_count;
    return {gain.item_id, balance.Text(), Num::MarkNum(balance), 0};
}

void DataUpdateManager::ReceiveAllMail(Call<int, Model::List<Model::reward_item>> end) {
    Model::List<Model::reward_item> rewards; // as the popup shows them, empty slots included
    for (const auto& mail : Data().p_mail_list) {
        for (int slot = 0; slot < 5; ++slot) {
            rewards.push_back(std::make_shared<Model::reward_item>(mail->arr_reward_id[slot],
                                                                   Amount(*mail, slot), rewards.empty()));
        }
    }
    std::vector<Model::ADD_MAIL_LIST_TABLE> lines;
    for (const auto& gain : MailTotals()) lines.push_back(RewardLine(gain));
    Request("api/Mail/ReceiveAllMailEX")
        .Player()
        .Add("mail", lines)
        .CodeIn("RT")
        .BlockClicks()
        .RefusedAsLost()
        .OnSuccess(TakeMail)
        .Report([=](int code) { end(code, rewards); }, [=] { end(0, {}); });
}
