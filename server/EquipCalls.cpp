#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "core/state/State.h"
#include "server/Calls.h"

// Equipment, and the memory stones that one piece gathers.
namespace Server {

static const Json& EquipReference(const Account& account, int id) {
    return GetRow(account.content["r_equip"], "equip_id", id);
}

/// How long the stones can gather, with what the storage effect adds at its level.
static int GatheringSeconds(Account& account) {
    int seconds = memoryStoneStorage;
    for (const Json& equip : account["p_equip"]) {
        const Json& reference = EquipReference(account, Int(equip, "equip_id"));
        for (const std::string slot : {"equip_effect1", "equip_effect2", "equip_effect3"}) {
            if (Int(equip, slot) != State::OPTION::MEMORYSTONE_STORAGE_UP) continue;
            const float level = Float(equip, slot + "_level");
            seconds += int(Float(reference, slot + "_value") + Float(reference, slot + "_glowth") * level);
        }
    }
    return seconds;
}

/// Lets the stones gather for this many seconds more, in a storage that has grown. Those that are in it stay.
static void ExtendGathering(Account& account, int seconds) {
    if (seconds == 0) return;
    Json& stones = account.SingleRow("p_equip_memorystone");
    stones["max_time"] = std::max(Time(stones, "max_time"), account.now).AddSeconds(seconds).Text();
}

/// The level of the equipment's effect on this stat; 0 without one.
static int EffectLevel(const Json& equip, int effect) {
    for (const std::string slot : {"equip_effect1", "equip_effect2", "equip_effect3"})
        if (Int(equip, slot) == effect) return Int(equip, slot + "_level");
    return 0;
}

static void StartGathering(Account& account) {
    account.SingleRow("p_equip_memorystone")["max_time"] =
        account.now.AddSeconds(GatheringSeconds(account)).Text();
}

void GiveEquip(Account& account, int id, Reply& reply) {
    if (!FindRow(account["p_equip"], "equip_id", id)) {
        const Json& equip = EquipReference(account, id);
        account.FindOrAddRow("p_equip", {{"equip_id", id},
                                         {"rare", 3},
                                         {"equip_effect1", equip.at("equip_effect1")},
                                         {"equip_effect2", equip.at("equip_effect2")},
                                         {"equip_effect3", equip.at("equip_effect3")},
                                         {"equip_effect1_level", 1},
                                         {"equip_effect2_level", 1},
                                         {"equip_effect3_level", 1}});
        if (id == stoneGatherer) StartGathering(account);
    }
    reply.Add("p_equip", GetRow(account["p_equip"], "equip_id", id));
}

static void BuyEquip(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_id");
    if (FindRow(account["p_equip"], "equip_id", id)) return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    GiveEquip(account, id, reply);
    reply.Add("p_item", account.SetItem(Int(EquipReference(account, id), "item_id"), Big(form, "cost")));
    reply.Add("p_equip_memorystone", account["p_equip_memorystone"]);
    reply.Add("serverTime", account.now.Text());
}

static void EquipEffectLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_id"), effect = Int(form, "effect_id");
    Json& equip = GetRow(account["p_equip"], "equip_id", id);
    const Json& reference = EquipReference(account, id);
    const int storage = GatheringSeconds(account);
    for (const std::string number : {"1", "2", "3"}) {
        const std::string slot = "equip_effect" + number;
        if (Int(equip, slot) != effect) continue;
        if (!RaiseLevel(equip, slot + "_level", Int(form, "cur_level"), 1,
                        Int(reference, slot + "_max_level")))
            break;
        ExtendGathering(account, GatheringSeconds(account) - storage);
        reply.Add("rt_type", 1);
        reply.Add("p_equip", equip);
        const int item = Int(reference, "cost" + number + "_num");
        reply.Add("p_item", account.SetItem(item, Big(form, "cost")));
        reply.Add("p_equip_memorystone", account["p_equip_memorystone"]);
        return;
    }
    reply.Add("rt_type", 0);
}

/// Breaks a limit: that raises the rarity, which begins at 3, and needs a certain level of one effect.
static void EquipLimitBreak(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_id");
    Json& equip = GetRow(account["p_equip"], "equip_id", id);
    const Json steps = RowsWith(account.content["r_equip_limitbreak"], "equip_id", id);
    const Json* step = FindRow(steps, "upgrade_level", Int(equip, "rare") - 2);
    if (!step || EffectLevel(equip, Int(*step, "equip_limitbreak_need_effect")) <
                     Int(*step, "limitbreak_effect_level"))
        return reply.Add("rt_type", 0);

    Raise(equip, "rare", 1);
    reply.Add("rt_type", 1);
    reply.Add("p_equip", equip);
    reply.Add("p_item", account.SetItem(Int(*step, "cost_num"), Big(form, "cost")));
}

static void BuyEquipRemodeling(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_remodeling_id");
    const Json& reference = GetRow(account.content["r_equip_remodeling"], "equip_remodeling_id", id);
    if (!FindRow(account["p_equip"], "equip_id", Int(reference, "equip_id")) ||
        FindRow(account["p_equip_remodeling"], "equip_remodeling_id", id))
        return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    reply.Add("p_equip_remodeling",
              account.FindOrAddRow("p_equip_remodeling",
                                   {{"equip_remodeling_id", id}, {"equip_remodeling_level", 1}}));
    reply.Add("p_item", account.SetItem(Int(reference, "item_id"), Big(form, "cost")));
}

static void EquipRemodelingLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "equip_remodeling_id");
    const Json& reference = GetRow(account.content["r_equip_remodeling"], "equip_remodeling_id", id);
    Json& own = GetRow(account["p_equip_remodeling"], "equip_remodeling_id", id);
    if (!RaiseLevel(own, "equip_remodeling_level", Int(form, "cur_level"), 1, Int(reference, "max_level")))
        return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    reply.Add("p_equip_remodeling", own);
    reply.Add("p_item", account.SetItem(Int(reference, "cost_num"), Big(form, "cost")));
}

static void GetMemoryStone(Account& account, const Json& form, Reply& reply) {
    if (!FindRow(account["p_equip"], "equip_id", stoneGatherer)) return reply.Add("rt_type", 0);
    StartGathering(account);
    reply.Add("rt_type", 1);
    reply.Add("p_equip_memorystone", account["p_equip_memorystone"]);
    reply.Add("p_item", account.SetItem(Item::MemoryStone, Big(form, "cost")));
    reply.Add("serverTime", account.now.Text());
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
