#include "core/model/ItemIds.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

static void ApplyEquip(Reply& reply) {
    reply.ReplaceRows(Data().p_equip_list, &Model::p_equip::equip_id);
    reply.ItemSetting();
}

static void ApplyRemodeling(Reply& reply) {
    reply.ReplaceRows(Data().p_equip_remodeling_list, &Model::p_equip_remodeling::equip_remodeling_id);
    reply.ItemSetting();
}

static const Model::r_equip& EquipRow(int equip) {
    return *FindOne(Data().r_equip_list, &Model::r_equip::equip_id, equip);
}

static const Model::r_equip_remodeling& RemodelingRow(int remodeling) {
    return *FindOne(Data().r_equip_remodeling_list, &Model::r_equip_remodeling::equip_remodeling_id,
                    remodeling);
}

/// The index of an effect among the three of its equipment.
static size_t EffectSlot(int equip, int effect) {
    const auto& effects = EquipRow(equip).equip_effect;
    return std::ranges::find(effects, effect) - effects.begin();
}

static int EffectLevel(int equip, size_t slot) {
    const auto own = FindFirst(Data().p_equip_list, &Model::p_equip::equip_id, equip);
    return own ? own->equip_effect_level.at(slot) : 0;
}

/// The number of the next limit break, from 1. Each one raises the rarity, which begins at 3.
static int NextLimitBreak(int equip) {
    return OwnLevel(Data().p_equip_list, &Model::p_equip::equip_id, equip, &Model::p_equip::rare) - 2;
}

static int RemodelingLevel(int remodeling) {
    return OwnLevel(Data().p_equip_remodeling_list, &Model::p_equip_remodeling::equip_remodeling_id,
                    remodeling, &Model::p_equip_remodeling::equip_remodeling_level);
}

void DataUpdateManager::BuyEquip(int equip, const BigInteger& cost, Callback<int> end) {
    Request("api/Equip/BuyEquipEX")
        .Player()
        .Add("equip_id", equip)
        .Balance("cost", {EquipRow(equip).item_id, cost})
        .OnSuccess([](Reply& reply) {
            ApplyEquip(reply);
            reply.ReplaceRows(Data().p_equip_remodeling_list,
                              &Model::p_equip_remodeling::equip_remodeling_id);
            reply.Replace(Data().p_equip_memorystone);
            reply.ServerTime();
        })
        .Send(end, -1);
}

void DataUpdateManager::EquipEffectLevelUp(int equip, int effect, int level, const BigInteger& cost,
                                           Callback<int> end) {
    const size_t slot = EffectSlot(equip, effect);
    Request("api/Equip/EquipEffectLevelUpEX")
        .Player()
        .Add("equip_id", equip)
        .Add("effect_id", effect)
        .Add("cur_level", level)
        .Balance("cost", {EquipRow(equip).cost_num.at(slot), cost})
        .RaisesFrom(level, [=] { return EffectLevel(equip, slot); })
        .FailsIfBusy(isEquipLevelupWeb)
        .OnSuccess([](Reply& reply) {
            ApplyEquip(reply);
            reply.Replace(Data().p_equip_memorystone);
        })
        .Send(end, -1);
}

void DataUpdateManager::EquipLimitBreak(int equip, const BigInteger& cost, Callback<int> end) {
    const int step = NextLimitBreak(equip);
    const auto price = FindFirst(Data().r_equip_limitbreak_list, [=](const auto& each) {
        return each.equip_id == equip && each.upgrade_level == step;
    });
    Request("api/Equip/EquipLimitBreakEX")
        .Player()
        .Add("equip_id", equip)
        .Balance("cost", {price ? price->cost_num : 0, cost})
        .RaisesFrom(step, [=] { return NextLimitBreak(equip); })
        .OnSuccess(ApplyEquip)
        .Send(end, -1);
}

void DataUpdateManager::BuyEquipRemodeling(int remodeling, const BigInteger& cost, Callback<int> end) {
    Request("api/Equip/BuyEquipRemodelingEX")
        .Player()
        .Add("equip_remodeling_id", remodeling)
        .Balance("cost", {RemodelingRow(remodeling).item_id, cost})
        .OnSuccess(ApplyRemodeling)
        .Send(end, -1);
}

void DataUpdateManager::EquipRemodelingLevelUp(int remodeling, const BigInteger& cost, int level,
                                               Callback<int> end) {
    Request("api/Equip/EquipRemodelingLevelUpEX")
        .Player()
        .Add("equip_remodeling_id", remodeling)
        .Balance("cost", {RemodelingRow(remodeling).cost_num, cost})
        .Add("cur_level", level)
        .RaisesFrom(level, [=] { return RemodelingLevel(remodeling); })
        .BlockClicks()
        .OnSuccess(ApplyRemodeling)
        .Send(end, -1);
}

void DataUpdateManager::GetMemoryStone(const BigInteger& cost, Callback<int> end) {
    Request("api/Equip/GetMemoryStoneEX")
        .Player()
        .Balance("cost", {Item::MemoryStone, cost})
        .OnSuccess([](Reply& reply) {
            reply.Replace(Data().p_equip_memorystone);
            reply.ItemSetting();
            reply.ServerTime();
        })
        .Send(end, -1);
}
