#include "core/model/ItemIds.h"
#include "core/state/State.h"
#include "server/Calls.h"

// Equipment, and the memory stones that one piece gathers.
namespace Server {

static const Json& EquipReference(const Account& account, int id) {
    return GetRow(account.content["r_equip"], "equip_id", id);
}

/// How long the stones can gather, by the stats that the client has reported.
static int GatheringSeconds(Account& account) {
    const Json* storage = FindRow(account["p_option"], "option_id", State::OPTION::MEMORYSTONE_STORAGE_UP);
    return 10'800 + (storage ? int(Big(*storage, "value") / 1'000'000) : 0);
}

static void StartGathering(Account& account) {
    account.One("p_equip_memorystone")["max_time"] = account.now.AddSeconds(GatheringSeconds(account)).Text();
}

void GiveEquip(Account& account, int id, Reply& reply) {
    if (!FindRow(account["p_equip"], "equip_id", id)) {
        const Json& equip = EquipReference(account, id);
        account.Row("p_equip", {{"equip_id", id},
                                {"rare", 3},
                                {"equip_effect1", equip.at("equip_effect1")},
                                {"equip_effect2", equip.at("equip_effect2")},
                                {"equip_effect3", equip.at("equip_effect3")},
                                {"equip_effect1_level", 1},
                                {"equip_effect2_level", 1},
                                {"equip_effect3_level", 1}});
        if (id == 753101) StartGathering(account);
    }
    reply.Send("p_equip", GetRow(account["p_equip"], "equip_id", id));
}

static void BuyEquip(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_id");
    if (FindRow(account["p_equip"], "equip_id", id)) return reply.Send("rt_type", 0);
    reply.Send("rt_type", 1);
    GiveEquip(account, id, reply);
    reply.Send("p_item", account.SetItem(Int(EquipReference(account, id), "item_id"), Big(form, "cost")));
    reply.Send("p_equip_memorystone", account["p_equip_memorystone"]);
    reply.Send("serverTime", account.now.Text());
}

static void EquipEffectLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_id"), effect = Int(form, "effect_id");
    Json& equip = GetRow(account["p_equip"], "equip_id", id);
    const Json& reference = EquipReference(account, id);
    for (const std::string number : {"1", "2", "3"}) {
        const std::string slot = "equip_effect" + number;
        if (Int(equip, slot.c_str()) != effect) continue;
        if (!RaiseLevel(equip, (slot + "_level").c_str(), Int(form, "cur_level"), 1,
                        Int(reference, (slot + "_max_level").c_str())))
            break;
        reply.Send("rt_type", 1);
        reply.Send("p_equip", equip);
        const int item = Int(reference, ("cost" + number + "_num").c_str());
        reply.Send("p_item", account.SetItem(item, Big(form, "cost")));
        reply.Send("p_equip_memorystone", account["p_equip_memorystone"]);
        return;
    }
    reply.Send("rt_type", 0);
}

static void EquipLimitBreak(Account& account, const Json& form, Reply& reply) {
    Json& equip = GetRow(account["p_equip"], "equip_id", Int(form, "equip_id"));
    const int step = Int(equip, "rare") - 2;
    for (const Json& next : account.content["r_equip_limitbreak"]) {
        if (next.at("equip_id") != equip.at("equip_id") || Int(next, "upgrade_level") != step) continue;
        equip["rare"] = Int(equip, "rare") + 1;
        reply.Send("rt_type", 1);
        reply.Send("p_equip", equip);
        reply.Send("p_item", account.SetItem(Int(next, "cost_num"), Big(form, "cost")));
        return;
    }
    reply.Send("rt_type", 0); // every break is done
}

static void BuyEquipRemodeling(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_remodeling_id");
    const Json& reference = GetRow(account.content["r_equip_remodeling"], "equip_remodeling_id", id);
    if (FindRow(account["p_equip_remodeling"], "equip_remodeling_id", id) ||
        !FindRow(account["p_equip"], "equip_id", Int(reference, "equip_id")))
        return reply.Send("rt_type", 0);

    reply.Send("rt_type", 1);
    reply.Send("p_equip_remodeling", account.Row("p_equip_remodeling", {{"equip_remodeling_id", id},
                                                                        {"equip_remodeling_level", 1}}));
    reply.Send("p_item", account.SetItem(Int(reference, "item_id"), Big(form, "cost")));
}

static void EquipRemodelingLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_remodeling_id");
    const Json& reference = GetRow(account.content["r_equip_remodeling"], "equip_remodeling_id", id);
    Json& own = GetRow(account["p_equip_remodeling"], "equip_remodeling_id", id);
    if (!RaiseLevel(own, "equip_remodeling_level", Int(form, "cur_level"), 1, Int(reference, "max_level")))
        return reply.Send("rt_type", 0);

    reply.Send("rt_type", 1);
    reply.Send("p_equip_remodeling", own);
    reply.Send("p_item", account.SetItem(Int(reference, "cost_num"), Big(form, "cost")));
}

static void GetMemoryStone(Account& account, const Json& form, Reply& reply) {
    if (!FindRow(account["p_equip"], "equip_id", 753101)) return reply.Send("rt_type", 0);
    StartGathering(account);
    reply.Send("rt_type", 1);
    reply.Send("p_equip_memorystone", account["p_equip_memorystone"]);
    reply.Send("p_item", account.SetItem(Item::MemoryStone, Big(form, "cost")));
    reply.Send("serverTime", account.now.Text());
}

static const Endpoints equipCalls = {
    {"api/Equip/BuyEquipEX", BuyEquip},
    {"api/Equip/EquipEffectLevelUpEX", EquipEffectLevelUp},
    {"api/Equip/EquipLimitBreakEX", EquipLimitBreak},
    {"api/Equip/BuyEquipRemodelingEX", BuyEquipRemodeling},
    {"api/Equip/EquipRemodelingLevelUpEX", EquipRemodelingLevelUp},
    {"api/Equip/GetMemoryStoneEX", GetMemoryStone},
};

} // namespace Server
