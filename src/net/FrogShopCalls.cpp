#include "engine/Log.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::GachaFrogShop(int count, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards,
                                      Callback<int> end) {
    Log("frog shop: " + std::to_string(count) + " coins");
    Request("api/FrogShop/GachaFrogShopEX")
        .Player()
        .Add("count", count)
        .Add("reward_list", rewards)
        .CodeIn("RT")
        .OnReply(&Reply::ServerTime)
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            reply.InfoSetting(reply.document.Single<Model::p_info>());
        })
        .Send(end, 0);
}

void DataUpdateManager::BuyFrogShopStore(int shop, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards,
                                         Callback<int> end) {
    Request("api/FrogShop/BuyFrogShopStoreEX")
        .Add("shop_id", shop)
        .Player()
        .Add("reward_list", rewards)
        .CodeIn("RT")
        .OnSuccess(&Reply::ItemSetting)
        .Send(end, 0);
}

void DataUpdateManager::LoadFrogShopMission(Callback<int> end) {
    Request("api/FrogShop/LoadFrogShopMissionEX")
        .Player()
        .Concurrent()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            for (const char* table : {"b_frog_shop_rank", "p_mission_my_rank"}) reply.document.NeedRow(table);
            reply.ReplaceByFirst(Data().b_frog_shop_rank);
            reply.Replace(Data().p_account_frogshop_list);
            reply.ReplaceByFirst(Data().p_mission_my_rank);
        })
        .Send(end, 0);
}
