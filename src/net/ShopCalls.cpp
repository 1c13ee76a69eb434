#include "net/DataUpdateManager.h"

static DataManager& Data() { return DataManager::Ins(); }

void DataUpdateManager::FirstDefeat(Call<int> end) {
    Request("api/Shop/FirstDefeatEX")
        .Player()
        .BlockClicksUntilReceiver(end)
        .OnSuccess([](Reply& reply) { reply.ReplaceRows(Data().p_shop_list, &Model::p_shop::shop_id); })
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .Report(end, 0);
}
