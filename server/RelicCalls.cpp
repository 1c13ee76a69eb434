#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// Relics and ancient equipment.
namespace Server {

static void AddTreasureRow(Account& account, const Json& own, Reply& reply) {
    reply.Add("p_treasure", own);
    reply.Add("r_treasure_cost", TreasureCost(account.content, Int(own, "treasure_id"), Int(own, "level")));
}

/// Sells a random jewel of those that the player doesn't have yet.
static void BuyTreasure(Account& account, const Json& form, Reply& reply) {
    Json missing = Json::array();
    for (const Json& treasure : account.content["r_treasure"]) {
        if (!FindRow(account["p_treasure"], "treasure_id", Int(treasure, "treasure_id")))
            missing.push_back(treasure);
    }
    if (missing.empty()) return reply.Add("rt_type", 0);

    const int id = Int(PickRandomRow(missing), "treasure_id");
    reply.Add("rt_type", 1);
    reply.Add("p_item", account.SetItem(Item::Dia, Big(form, "dia")));
    AddTreasureRow(account, account.FindOrAddRow("p_treasure", {{"treasure_id", id}, {"level", 1}}), reply);
}

static void TreasureLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "treasure_id");
    const Json& treasure = GetRow(account.content["r_treasure"], "treasure_id", id);
    Json& own = GetRow(account["p_treasure"], "treasure_id", id);
    const bool isRaised =
        RaiseLevel(own, "level", Int(form, "cur_level"), Int(form, "level_up"), Int(treasure, "max_level"));
    reply.Add("rt_type", int(isRaised));
    AddTreasureRow(account, own, reply);
    const int item = Int(form, "type") == 0 ? Int(treasure, "cost_num") : Item::HighElixir;
    if (isRaised) account.SetItem(item, Big(form, "elixir"));
    reply.Add("p_item", account.ChangedItems());
}

static void AncientEquipLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "ancient_equip_id"), levelUp = Int(form, "level_up");
    const Json& equip = GetRow(account.content["r_ancient_equip"], "ancient_equip_id", id);
    Json& own = GetRow(account["p_ancient_equip"], "ancient_equip_id", id);
    const int left = Int(own, "amount") - levelUp * Int(equip, "upgrade_count");
    const bool isRaised = left >= 0 && RaiseLevel(own, "enhance_lv", Int(form, "cur_level"), levelUp,
                                                  Int(equip, "upgrade_max"));
    if (isRaised) own["amount"] = left;
    reply.Add("rt_type", int(isRaised));
    reply.Add("p_ancient_equip", own);
    const int item = Int(equip, Int(form, "type") == 0 ? "cost_num_1" : "cost_num_2");
    if (isRaised) account.SetItem(item, Big(form, "elixir"));
    reply.Add("p_item", account.ChangedItems());
}

static const Endpoints relicCalls = {
    {"api/Relics/BuyTreasureEX", BuyTreasure},
    {"api/Relics/TreasureLevelUpEX", TreasureLevelUp},
    {"api/Relics/AncientEquipLevelUpEX", AncientEquipLevelUp},
};

} // namespace Server
