#include "commerce/mail/MailRules.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "shell/popups/Rewards.h"

#include <cmath>
#include <map>

Model::List<Model::reward_item> MailRewards(const Model::p_mail& mail) {
    Model::List<Model::reward_item> rewards;
    for (size_t slot = 0; slot < mail.arr_reward_id.size(); ++slot) {
        if (const int item = mail.arr_reward_id[slot])
            rewards.push_back(Reward(item, BigInteger::FromText(mail.arr_reward_amount[slot])));
    }
    return rewards;
}

std::shared_ptr<Model::p_mail> MailRequest(const Model::p_mail& mail) {
    const auto request = std::make_shared<Model::p_mail>(mail.RequestCopy());
    request->arr_reward_id = mail.arr_reward_id;
    request->arr_reward_amount = mail.arr_reward_amount;
    std::map<int, BigInteger> gains;
    for (size_t slot = 0; slot < mail.arr_reward_id.size(); ++slot) {
        const int item = mail.arr_reward_id[slot];
        if (item == 0) continue;
        gains[item] += BigInteger::FromText(mail.arr_reward_amount[slot]);
        request->arr_reward_amount[slot] = BalanceWith({item, gains[item]}).Text();
    }
    return request;
}

std::string MailRemainText(TimeSpan left) {
    const TimeSpan rounded = TimeSpan::FromSeconds(std::llround(left.TotalSeconds()));
    if (rounded.Days() > 0) return Message::GetMessage("MAIL_REMAIN_DAY", {std::to_string(rounded.Days())});
    if (rounded.Hours() > 0)
        return Message::GetMessage("MAIL_REMAIN_HOUR", {std::to_string(rounded.Hours())});
    return Message::GetMessage("MAIL_REMAIN_UNDER_HOUR");
}
