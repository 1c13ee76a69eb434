#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

static void ApplyCostume(Reply& reply) {
    reply.CostumeSetting();
    reply.ItemSetting();
}

void DataUpdateManager::BuyCostume(int costume, const BigInteger& cost, Callback<int> end) {
    const int item = FindOne(Data().r_costume_list, &Model::r_costume::costume_id, costume)->item_id;
    Request("api/Costume/BuyCostumeEX")
        .Player()
        .Add("costume_id", costume)
        .Balance("cost", {item, cost})
        .FailsIfBusy(isBuyCostumeWeb)
        .OnSuccess(ApplyCostume)
        .Send(end, -1);
}

void DataUpdateManager::CostumeEnhance(int costume, int level, int levelUp, int costItem,
                                       const BigInteger& cost, Callback<int> end) {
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
        .OnSuccess(ApplyCostume)
        .Send(end, -1);
}

void DataUpdateManager::CostumeWear(int costume, Callback<int> end) {
    Request("api/Costume/CostumeWearEX")
        .Player()
        .Add("costume_id", costume)
        .OnSuccess([](Reply& reply) { reply.CostumeSetting(); })
        .Send(end, -1);
}
