#include "net/CallRecords.h"
#include "net/DataUpdateManager.h"

static void TakeCostume(Reply& reply) {
    reply.CostumeSetting();
    reply.ItemSetting();
}

void DataUpdateManager::BuyCostume(int costume, const BigInteger& cost, Call<int> end) {
    const int item = Only(Data().r_costume_list, &Model::r_costume::costume_id, costume)->item_id;
    Request("api/Costume/BuyCostumeEX")
        .Player()
        .Add("costume_id", costume)
        .Balance("cost", {item, cost})
        .FailsIfBusy(isBuyCostumeWeb)
        .OnSuccess(TakeCostume)
        .Report(end, -1);
}

void DataUpdateManager::CostumeEnhance(int costume, int level, int levelUp, int costItem,
                                       const BigInteger& cost, Call<int> end) {
    Request("api/Costume/CostumeEnhanceEX")
        .Player()
        .Add("costume_id", costume)
        .Add("cur_level", level)
        .Add("levelUp", levelUp)
        .Add("cost_id", costItem)
        .Balance("cost", {costItem, cost})
        .RaisesFrom(
            level,
            [=] { return OwnLevel(Data().p_costume_list.Find(costume), &Model::p_costume::costume_level); })
        .FailsIfBusy(isCostumeEnhanceWeb)
        .OnSuccess(TakeCostume)
        .Report(end, -1);
}

void DataUpdateManager::CostumeWear(int costume, Call<int> end) {
    Request("api/Costume/CostumeWearEX")
        .Player()
        .Add("costume_id", costume)
        .OnSuccess([](Reply& reply) { reply.CostumeSetting(); })
        .Report(end, -1);
}
