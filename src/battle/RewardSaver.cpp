#include "battle/RewardSaver.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"

COMPONENT(RewardSaver);

RewardSaver& RewardSaver::Ins() { return Single<RewardSaver>(); }

static BigInteger NewBalance(const Model::reward_item& reward) {
    return DataManager::Ins().GetMarkItemAmount(reward.item_id) + reward.item_count;
}

static Model::ADD_MAIL_LIST_TABLE Line(const Model::reward_item& reward) {
    if (CheckDBItem(reward.item_id)) return {reward.item_id, "0", "0", int(reward.item_count)};
    const BigInteger balance = NewBalance(reward);
    return {reward.item_id, balance.Text(), Num::MarkNum(balance), 0};
}

Call<int> RewardSaver::WhetherSaved(Call<bool> end) {
    return {this, [end](int result) { end(result == 1); }};
}

void RewardSaver::SaveItems(const Model::List<Model::reward_item>& rewards, bool isForAdvert,
                            Call<bool> end) {
    std::vector<Model::ADD_MAIL_LIST_TABLE> lines;
    for (const auto& reward : rewards) lines.push_back(Line(*reward));
    DataUpdateManager::Ins().SaveItem(lines, isForAdvert, WhetherSaved(end));
}

void RewardSaver::SaveGift(std::shared_ptr<Model::reward_item> reward, int gift_id, bool isJackpot,
                           bool isAdvertFree, Call<bool> end, bool isTapped) {
    DataUpdateManager::Ins().RewardGift(reward->item_id, NewBalance(*reward), gift_id, isJackpot,
                                        isAdvertFree, WhetherSaved(end), isTapped);
}
