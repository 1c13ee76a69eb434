#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// Draws of units and ancient equipment.
namespace Server {

/// Draws one of a row's columns "PREFIX1SUFFIX", "PREFIX2SUFFIX" and so on by the chances in them, and
/// returns its number.
static int DrawColumn(const Json& row, const std::string& prefix, const std::string& suffix, int count) {
    Json chances = Json::array();
    for (int i = 1; i <= count; ++i)
        chances.push_back({{"place", i}, {"chance", row.at(prefix + std::to_string(i) + suffix)}});
    return Int(PickRandomRow(chances, "chance"), "place");
}

/// Draws a unit: first the rarity, then the grade. The closest ones stand in for those that were dropped.
static int DrawUnit(const Content& content, const Json& gacha, int unitClass) {
    const int rarity = DrawColumn(gacha, "rare", "_appear", 7);
    const int grade = DrawColumn(GetRow(content["r_gacha_appear"], "rare", rarity), "r", "_appear", 5);
    const auto distance = [=](const Json& unit) {
        return std::pair(std::abs(Int(unit, "rare_type") - rarity), std::abs(Int(unit, "grade") - grade));
    };
    const Json* drawn = nullptr;
    for (const Json& unit : content["r_unit"]) {
        if (Int(unit, "unit_class") == unitClass && (!drawn || distance(unit) < distance(*drawn)))
            drawn = &unit;
    }
    return Int(*drawn, "unit_id"); // each class has a unit (CheckNeeds)
}

/// Draws a piece of ancient equipment. The rarer it is, the later its set stands in the table.
static int DrawAncientEquip(const Content& content, const Json& gacha) {
    const Json& sets = content["r_ancient_equip_set"];
    const int rarity = std::min(DrawColumn(gacha, "rare", "_appear", 7), int(sets.size()));
    const Json& set = sets.at(rarity - 1);
    Json pieces = Json::array();
    for (const Json& equip : content["r_ancient_equip"]) {
        if (equip.at("ancient_equip_set_id") == set.at("ancient_equip_set_id")) pieces.push_back(equip);
    }
    return Int(PickRandomRow(pieces), "ancient_equip_id");
}

static const Json& AddAncientEquip(Account& account, int id, int copies) {
    Json& equip =
        account.FindOrAddRow("p_ancient_equip", {{"ancient_equip_id", id}, {"amount", 0}, {"enhance_lv", 1}});
    Raise(equip, "amount", copies);
    return equip;
}

/// Draws `count` times, and adds each result and what the player has of it now.
static void AddDraw(Account& account, const Json& gacha, int count, Reply& reply) {
    const int origin = Int(gacha, "gacha_origin_id");
    const bool isEquip = origin == GachaOrigin::Ancient;
    const int unitClass = origin == GachaOrigin::Defender || origin / 100 == 82 ? 2 : 1;
    std::map<int, int> copies;
    for (int i = 0; i < count; ++i) {
        const int id =
            isEquip ? DrawAncientEquip(account.content, gacha) : DrawUnit(account.content, gacha, unitClass);
        ++copies[id];
        reply.Add("gacha_unit_result", {{"unit_id", id}});
    }
    if (!isEquip) {
        CountEvent(account, "r_event_day_summon", count);
        CountEvent(account, "r_event_point_summon", count);
    }
    reply.Add("p_unit", Json::array());
    reply.Add("p_ancient_equip", Json::array());
    for (const auto& [id, drawn] : copies) {
        if (isEquip)
            reply.Add("p_ancient_equip", AddAncientEquip(account, id, drawn));
        else
            reply.Add("p_unit", AddUnit(account, id, drawn));
    }
}

static void Gacha(Account& account, const Json& form, Reply& reply) {
    const Json& gacha = GetRow(account.content["r_gacha"], "gacha_id", Int(form, "gacha_id"));
    const int draws = Int(gacha, "gacha_count");
    // The price in elixir grows with each draw of the day.
    if (Int(form, "cost_item") == Item::Elixir && IsDayOver(account)) return reply.Add("rt_type", 0);
    reply.Add("rt_type", 1);
    AddDraw(account, gacha, draws, reply);
    reply.Add("p_item", account.SetItem(Int(form, "cost_item"), Big(form, "cost_amount")));
    reply.Add("p_item", account.SetItem(Item::MemoryStone, Big(form, "reward_amount")));

    Json& offer = account.FindOrAddRow("p_gacha", {{"gacha_id", gacha.at("gacha_id")}, {"buy_count", 0}});
    Raise(offer, "buy_count", 1);
    offer["last_buy_time"] = account.now.Text();
    reply.Add("p_gacha", offer);

    Json& mileage = account.FindOrAddRow(
        "p_mileage", {{"gacha_origin_id", gacha.at("gacha_origin_id")}, {"gacha_count", 0}});
    Raise(mileage, "gacha_count", draws);
    reply.Add("p_mileage", mileage);
}

/// Opens boxes from the inventory. Each kind of box has its own kind of draw.
static void GachaSummons(Account& account, const Json& form, Reply& reply) {
    const int item = Int(form, "item_id"), count = Int(form, "count");
    const int gachaId = Int(GetRow(account.content["r_item"], "item_id", item), "box_reward_id");
    const BigInteger left = account.Item(item) - count;
    if (count < 1 || count > maxSummonTickets || left < 0) return reply.Add("rt_type", 0);

    const Json& gacha = GetRow(account.content["r_gacha"], "gacha_id", gachaId);
    reply.Add("rt_type", 1);
    AddDraw(account, gacha, count * Int(gacha, "gacha_count"), reply);
    reply.Add("p_item", account.SetItem(item, left));
    reply.Add("p_item", account.SetItem(Item::MemoryStone, Big(form, "reward_amount")));
}

/// Gives the lowest reward that the player hasn't taken, if there were enough draws for it.
static void GachaMileage(Account& account, const Json& form, Reply& reply) {
    const int origin = Int(form, "gacha_origin_id");
    const Json* mileage = FindRow(account["p_mileage"], "gacha_origin_id", origin);
    for (const Json& tier : account.content["r_mileage"]) {
        const int id = Int(tier, "mileage_id");
        if (Int(tier, "gacha_origin_id") != origin || FindRow(account["p_mileage_reward"], "mileage_id", id))
            continue;
        if (!mileage || Int(*mileage, "gacha_count") < Int(tier, "gacha_count")) break;
        const int item = Int(tier, "reward"), amount = Int(tier, "reward_amount");
        reply.Add("rt_type", 1);
        reply.Add("reward_list", {{"reward_id", item}, {"reward_amount", amount}});
        reply.Add("p_item", account.SetItem(item, account.Item(item) + amount));
        reply.Add("p_mileage", *mileage);
        reply.Add("p_mileage_reward", account.FindOrAddRow("p_mileage_reward", {{"mileage_id", id}}));
        return;
    }
    reply.Add("rt_type", 0);
}

static const Endpoints gachaCalls = {
    {"api/Gacha/GachaEX", Gacha},
    {"api/Gacha/GachaSummonsEX", GachaSummons},
    {"api/Gacha/GachaMileageEX", GachaMileage},
};

} // namespace Server
