#include "core/model/PlayerShops.h"

#include "core/state/Num.h"

namespace Model {

void p_mission::ClearCount() {
    current_count = std::to_string(target_count);
    if (get_reward == REWARD_STATE::INCOMPLETE) get_reward = REWARD_STATE::COMPLETE;
}

float p_mission::GetProgressRatio() const {
    if (target_count == 0) return 1;
    const BigInteger target = Num::TimesThousand(target_count, target_count_unit);
    const BigInteger percent = BigInteger::FromText(current_count + "00") / target;
    return float(percent) * 0.01f;
}

p_mail p_mail::RequestCopy() const {
    p_mail copy;
    copy.mail_uid = mail_uid;
    return copy;
}

} // namespace Model
