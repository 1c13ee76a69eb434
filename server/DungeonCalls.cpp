#include "core/model/ItemIds.h"
#include "server/Calls.h"

// Golem dungeon and expedition: a ticket buys a battle, and cleared levels pay without one.
namespace Server {

// ---- golem dungeon

/// Saves the balances that a form has of these items.
static void SaveBalances(Account& account, const Json& form, const std::array<int, 3>& items) {
    for (size_t i = 0; i < items.size(); ++i)
        account.SetItem(items[i], Big(form, "amount" + std::to_string(i + 1)));
}

static void GolemDungeonJoin(Account& account, const Json& form, Reply& reply) {
    const int dungeon = Int(form, "dungeon_id");
    GetRow(account.content["r_dungeon"], "dungeon_id", dungeon);
    const int uid = NewUid(account);
    account.FindOrAddSingleRow("dungeon_battle") = {{"battle_uid", uid}, {"dungeon_id", dungeon}};
    reply.Add("rt_type", uid);
    reply.Add("p_item", account.SetItem(Item::DungeonTicket, Big(form, "amount")));
}

static void GolemDungeonResult(Account& account, const Json& form, Reply& reply) {
    Json& battle = account["dungeon_battle"];
    const int dungeon = Int(form, "dungeon_id");
    const bool isOpen = !battle.empty() && Int(battle[0], "dungeon_id") == dungeon &&
                        Int(battle[0], "battle_uid") == Int(form, "dungeon_battle_uid");
    reply.Add("rt_type", isOpen ? 1 : 0);
    if (!isOpen) return;
    battle.clear();
    SaveBalances(account, form, {Item::SoulStone, Item::MemoryStone, Item::Essence});
    Json& best = account.FindOrAddRow(
        "p_dungeon", {{"dungeon_id", dungeon}, {"max_monster_kill", 0}, {"max_boss_kill", 0}});
    best["max_monster_kill"] = std::max(Int(best, "max_monster_kill"), Int(form, "golem_kill"));
    best["max_boss_kill"] = std::max(Int(best, "max_boss_kill"), Int(form, "cristalgolem_kill"));
    CountEvent(account, "r_event_day_dungeon", 1);
    reply.Add("p_dungeon", best);
    reply.Add("p_item", account.ChangedItems());
}

static void GolemDungeonSweep(Account& account, const Json& form, Reply& reply) {
    const bool isCleared = FindRow(account["p_dungeon"], "dungeon_id", Int(form, "dungeon_id"));
    reply.Add("rt_type", isCleared ? 1 : 0);
    if (!isCleared) return;
    account.SetItem(Item::DungeonTicket, Big(form, "cost"));
    const Json& level = GetRow(account.content["r_dungeon"], "dungeon_id", Int(form, "dungeon_id"));
    SaveBalances(account, form,
                 {Int(level, "get_reward_1"), Int(level, "get_reward_2"), Int(level, "get_reward_3")});
    CountEvent(account, "r_event_day_dungeon", Int(form, "count"));
    reply.Add("p_item", account.ChangedItems());
}

// ---- expedition

/// Whether the player has reached the stage that a form names. Throws for a stage that doesn't exist, such as
/// the one after the last: clearing the last sets the player's record to it.
static bool IsReached(Account& account, const Json& form) {
    GetRow(account.content["r_expedition"], "expedition_id", Int(form, "expedition_id"));
    return Int(form, "expedition_id") <= Int(account.SingleRow("p_expedition"), "expedition_id");
}

static void JoinExpedition(Account& account, const Json& form, Reply& reply) {
    const bool isReached = IsReached(account, form);
    reply.Add("rt_type", isReached ? 1 : 0);
    if (isReached) reply.Add("p_item", account.SetItem(Int(form, "cost_id"), Big(form, "cost_amount")));
}

static void ExpeditionResult(Account& account, const Json& form, Reply& reply) {
    const bool isReached = IsReached(account, form);
    reply.Add("rt_type", isReached ? 1 : 0);
    if (!isReached) return;
    Json& stage = account.SingleRow("p_expedition");
    if (Int(form, "isWin") == 1)
        stage["expedition_id"] = std::max(Int(stage, "expedition_id"), Int(form, "expedition_id") + 1);
    reply.Add("p_expedition", stage);
    reply.Add("p_item", account.SetItem(Int(form, "reward_id"), Big(form, "reward_amount")));
}

static void SweepExpedition(Account& account, const Json& form, Reply& reply) {
    const bool isCleared =
        Int(form, "expedition_id") < Int(account.SingleRow("p_expedition"), "expedition_id");
    reply.Add("rt_type", isCleared ? 1 : 0);
    if (!isCleared) return;
    account.SetItem(Int(form, "cost_id"), Big(form, "cost_amount"));
    for (const auto& [item, balance] : ItemsIn(form, "reward#_id", "reward#_amount", 3))
        account.SetItem(item, balance);
    reply.Add("p_item", account.ChangedItems());
}

static const Endpoints dungeonCalls = {
    {"api/Dungeon/GolemDungeonJoinEX", GolemDungeonJoin},
    {"api/Dungeon/GolemDungeonResultEX", GolemDungeonResult},
    {"api/Dungeon/GolemDungeonSweepEX", GolemDungeonSweep},
    {"api/Expedition/JoinExpeditionEX", JoinExpedition},
    {"api/Expedition/ExpeditionResultEX", ExpeditionResult},
    {"api/Expedition/SweepExpeditionEX", SweepExpedition},
};

} // namespace Server
