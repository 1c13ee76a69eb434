#include "battle/GiftRules.h"

#include "battle/OptionRules.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "net/Define.h"

bool IsGiftDue(int kills) {
    if (Define::Ins().CheckGlobal()) return false;
    const DataManager& data = Data();
    const int more = PointsOf(State::OPTION::AIRGIA_LIMIT_UP);
    return kills >= data.r_gift_appear->need_kill &&
           data.p_gift->amount < data.r_gift_appear->appear_limit + more;
}

std::shared_ptr<Model::r_gift_list> RollGift(int roll) {
    constexpr int battleGift = 2; // a type of gifts
    const DataManager& data = Data();
    float sum = 0;
    for (const auto& gift : data.r_gift_list) {
        if (gift->gift_type != battleGift) continue;
        sum += data.p_buff->attack_up_unlimit != 0 ? gift->buff_propability : gift->propability;
        if (float(roll) <= sum) return gift;
    }
    return {};
}

BigInteger GiftCount(const Model::r_gift_list& gift) {
    if (gift.item_id == Item::Gold) return CalcGoldShopItem(gift.amount);
    const int perLevel = gift.item_id == Item::Essence ? 10 : 0;
    return gift.amount + perLevel * Data().p_account->player_level;
}
