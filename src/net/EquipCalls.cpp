#include "net/DataUpdateManager.h"

static void TakeEquip(Reply& reply) {
    reply.ReplaceRows(Data().p_equip_list, &Model::p_equip::equip_id);
    reply.ItemSetting();
}

static void TakeRemodeling(Reply& reply) {
    reply.ReplaceRows(Data().p_equip_remodeling_list, &Model::p_equip_remodeling::equip_remodeling_id);
    reply.ItemSetting();
}

void DataUpdateManager::BuyEquip(int equip, const BigInteger& cost, Call<int> end) {
    Request("api/Equip/BuyEquipEX")
        .Player()
        .Add("equip_id", equip)
        .Balance("cost", cost)
        .OnSuccess([](Reply& reply) {
            TakeEquip(reply);
            reply.ReplaceRows(Data().p_equip_remodeling_list,
                              &Model::p_equip_remodeling::equip_remodeling_id);
            reply.Replace(Data().p_equip_memorystone);
            reply.ServerTime();
        })
        .Report(end, -1);
}

void DataUpdateManager::EquipEffectLevelUp(int equip, int effect, int level, const BigInteger& cost,
                                           Call<int> end) {
    Request("api/Equip/EquipEffectLevelUpEX")
        .Player()
        .Add("equip_id", equip)
        .Add("effect_id", effect)
        .Add("cur_level", level)
        .Balance("cost", cost)
        .OneAtATime(isEquipLevelupWeb)
        .OnSuccess([](Reply& reply) {
            TakeEquip(reply);
            reply.Replace(Data().p_equip_memorystone);
        })
        .Report(end, -1);
}

void DataUpdateManager::EquipLimitBreak(int equip, const BigInteger& cost, Call<int> end) {
    Request("api/Equip/EquipLimitBreakEX")
        .Player()
        .Add("equip_id", equip)
        .Balance("cost", cost)
        .OnSuccess(TakeEquip)
        .Report(end, -1);
}

void DataUpdateManager::BuyEquipRemodeling(int remodeling, const BigInteger& cost, Call<int> end) {
    Request("api/Equip/BuyEquipRemodelingEX")
        .Player()
        .Add("equip_remodeling_id", remodeling)
        .Balance("cost", cost)
        .OnSuccess(TakeRemodeling)
        .Report(end, -1);
}

void DataUpdateManager::EquipRemodelingLevelUp(int remodeling, const BigInteger& cost, int level,
                                               Call<int> end) {
    Request("api/Equip/EquipRemodelingLevelUpEX")
        .Player()
        .Add("equip_remodeling_id", remodeling)
        .Balance("cost", cost)
        .Add("cur_level", level)
        .BlockClicks()
        .OnSuccess(TakeRemodeling)
        .Report(end, -1);
}

void DataUpdateManager::GetMemoryStone(const BigInteger& cost, Call<int> end) {
    Request("api/Equip/GetMemoryStoneEX")
        .Player()
        .Balance("cost", cost)
        .OnSuccess([](Reply& reply) {
            reply.Replace(Data().p_equip_memorystone);
            reply.ItemSetting();
            reply.ServerTime();
        })
        .Report(end, -1);
}
