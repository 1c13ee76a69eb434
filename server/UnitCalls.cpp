#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "server/Calls.h"

// The unit cards.
namespace Server {

using enum Model::UnitDuty;

static const Json& UnitReference(const Account& account, int id) {
    return GetRow(account.content["r_unit"], "unit_id", id);
}

/// Sends a unit into the battle. Each class has one there, so the one before leaves.
static void UnitJoin(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "unit_id");
    if (Int(GetRow(account["p_unit"], "unit_id", id), "is_join") == UnitExploring)
        return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    for (Json& unit : account["p_unit"]) {
        const int other = Int(unit, "unit_id");
        if (UnitReference(account, other).at("unit_class") != UnitReference(account, id).at("unit_class"))
            continue;
        if (Int(unit, "is_join") != UnitExploring) unit["is_join"] = other == id ? UnitJoined : UnitFree;
        reply.Add("p_unit", unit);
    }
}

static void AddUnitRow(Account& account, bool isDone, const Json& unit, Reply& reply) {
    reply.Add("rt_type", int(isDone));
    reply.Add("p_unit", unit);
    reply.Add("p_item", account.ChangedItems());
}

static void UnitEnhance(Account& account, const Json& form, Reply& reply) {
    Json& unit = GetRow(account["p_unit"], "unit_id", Int(form, "unit_id"));
    const int limit = Int(unit, "link") ? highestUnitLevel : unitLinkLevel;
    const bool isRaised = RaiseLevel(unit, "enhance_lv", Int(form, "cur_level"), 1, limit);
    if (isRaised) {
        const Json& reference = UnitReference(account, Int(unit, "unit_id"));
        account.SetItem(Int(reference, "cost_num"), Big(form, "cost"));
        account.SetItem(Int(reference, "exceed_num"), Big(form, "cost_exceed"));
    }
    AddUnitRow(account, isRaised, unit, reply);
}

static void UnitLink(Account& account, const Json& form, Reply& reply) {
    Json& unit = GetRow(account["p_unit"], "unit_id", Int(form, "unit_id"));
    const bool canLink = Int(unit, "enhance_lv") == unitLinkLevel && Int(unit, "link") == 0;
    if (canLink) {
        unit["link"] = 1;
        const Json& reference = UnitReference(account, Int(unit, "unit_id"));
        account.SetItem(Int(reference, "link_num1"), Big(form, "cost1"));
        account.SetItem(Int(reference, "link_num2"), Big(form, "cost2"));
    }
    AddUnitRow(account, canLink, unit, reply);
}

/// Uses up copies of a unit. False, without a change, when there are too few.
static bool TakeCopies(Json& unit, int count) {
    const int amount = Int(unit, "amount");
    if (count < 1 || count > amount) return false;
    unit["amount"] = amount - count;
    return true;
}

/// The unit that copies of this one turn into: one grade up, or else the lowest grade of the next rarity.
static const Json* Next(const Account& account, const Json& unit) {
    const Json* next = nullptr;
    for (const Json& other : account.content["r_unit"]) {
        if (other.at("unit_class") != unit.at("unit_class")) continue;
        const int rarity = Int(other, "rare_type") - Int(unit, "rare_type");
        if (rarity == 0 && Int(other, "grade") == Int(unit, "grade") + 1) return &other;
        if (rarity == 1 && Int(other, "grade") == 1) next = &other;
    }
    return next;
}

static void UnitChange(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "unit_id"), count = Int(form, "change_count");
    const Json& reference = UnitReference(account, id);
    const Json* next = Next(account, reference);
    const int copies = Model::r_unit{.rare_type = Int(reference, "rare_type")}.CopiesPerChange();
    Json& unit = GetRow(account["p_unit"], "unit_id", id);
    if (!next || count < 1 || !TakeCopies(unit, count * copies)) return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    reply.Add("p_unit", unit);
    reply.Add("p_unit", AddUnit(account, Int(*next, "unit_id"), count));
    reply.Add("p_item", account.SetItem(Item::MemoryStone, Big(form, "cost")));
}

static void UnitGoodbye(Account& account, const Json& form, Reply& reply) {
    Json& unit = GetRow(account["p_unit"], "unit_id", Int(form, "unit_id"));
    if (!TakeCopies(unit, Int(form, "amount"))) return reply.Add("rt_type", 0);

    const int reward = Int(UnitReference(account, Int(unit, "unit_id")), "sell_num");
    reply.Add("rt_type", 1);
    reply.Add("p_unit", unit);
    reply.Add("p_item", account.SetItem(reward, Big(form, "reward_amount")));
}

static const Endpoints unitCalls = {
    {"api/Unit/UnitJoinEX", UnitJoin},       {"api/Unit/UnitEnhanceEX", UnitEnhance},
    {"api/Unit/UnitLinkEX", UnitLink},       {"api/Unit/UnitChangeEX", UnitChange},
    {"api/Unit/UnitGoodbyeEX", UnitGoodbye},
};

} // namespace Server
