#include "battle/RewardSaver.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"

COMPONENT(RewardSaver);

RewardSaver& RewardSaver::Ins() { return Single<RewardSaver>(); }

Callback<int> RewardSaver::ResultCallback(Callback<bool> end) {
    return {this, [end](int result) { end(result == 1); }};
}

void RewardSaver::SaveItems(const Model::List<Model::reward_item>& rewards, bool isForAdvert,
                            Callback<bool> end) {
    DataUpdateManager::Ins().SaveItem(RewardLines(rewards), isForAdvert, ResultCallback(end));
}

void RewardSaver::SaveGift(std::shared_ptr<Model::reward_item> reward, int gift_id, bool isJackpot,
                           bool isAdvertFree, Callback<bool> end, bool isTapped) {
    const BigInteger balance = BalanceWith({reward->item_id, reward->item_count});
    DataUpdateManager::Ins().RewardGift(reward->item_id, balance, gift_id, isJackpot, isAdvertFree,
                                        ResultCallback(end), isTapped);
}
