#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "net/DataUpdateManager.h"

// ---- golem dungeon

void DataUpdateManager::GolemDungeonJoin(int dungeon, const BigInteger& tickets, Callback<int> end) {
    Request("api/Dungeon/GolemDungeonJoinEX")
        .Player()
        .Add("dungeon_id", dungeon)
        .Balance("amount", {Item::DungeonTicket, tickets})
        .OnPositive(&Reply::ItemSetting)
        .Send(end, 0);
}

void DataUpdateManager::GolemDungeonResult(int battle, int dungeon, int golems, int crystalGolems,
                                           const BigInteger& amount1, const BigInteger& amount2,
                                           const BigInteger& amount3, Callback<int> end) {
    Request("api/Dungeon/GolemDungeonResultEX")
        .Player()
        .Add("dungeon_battle_uid", battle)
        .Add("dungeon_id", dungeon)
        .Add("golem_kill", golems)
        .Add("cristalgolem_kill", crystalGolems)
        .Balances({{"amount1", {Item::SoulStone, amount1}},
                   {"amount2", {Item::MemoryStone, amount2}},
                   {"amount3", {Item::Essence, amount3}}})
        .OnSuccess([](Reply& reply) {
            reply.ReplaceRows(Data().p_dungeon_list, &Model::p_dungeon::dungeon_id);
            reply.ItemSetting();
        })
        .RefusedAsLost()
        .Send(end, 0);
}

void DataUpdateManager::GolemDungeonSweep(int dungeon, int count, const BigInteger& tickets,
                                          const BigInteger& amount1, const BigInteger& amount2,
                                          const BigInteger& amount3, Callback<int> end) {
    const auto& reference = *FindOne(Data().r_dungeon_list, &Model::r_dungeon::dungeon_id, dungeon);
    Request("api/Dungeon/GolemDungeonSweepEX")
        .Player()
        .Add("dungeon_id", dungeon)
        .Add("count", count)
        .Balances({{"cost", {Item::DungeonTicket, tickets}},
                   {"amount1", {reference.get_reward_1, amount1}},
                   {"amount2", {reference.get_reward_2, amount2}},
                   {"amount3", {reference.get_reward_3, amount3}}})
        .OnPositive(&Reply::ItemSetting)
        .Send([end](int code) { end(std::max(code, 0)); }, [end] { end(0); });
}

// ---- expedition

void DataUpdateManager::JoinExpedition(int expedition, int ticket, const BigInteger& tickets,
                                       Callback<int> end) {
    Request("api/Expedition/JoinExpeditionEX")
        .Player()
        .Add("expedition_id", expedition)
        .Add("cost_id", ticket)
        .Balance("cost_amount", {ticket, tickets})
        .OnSuccess(&Reply::ItemSetting)
        .Send(end, 0);
}

void DataUpdateManager::ExpeditionResult(int expedition, const Model::reward& reward, int isWin,
                                         Callback<int> end) {
    Request("api/Expedition/ExpeditionResultEX")
        .Player()
        .Add("expedition_id", expedition)
        .Add("reward_id", reward.item_id)
        .Balance("reward_amount", TotalWith(reward))
        .Add("isWin", isWin)
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            reply.Replace(Data().p_expedition);
        })
        .Send(end, 0);
}

void DataUpdateManager::SweepExpedition(int expedition, int ticket, const BigInteger& tickets,
                                        const Model::Rewards& rewards, Callback<int> end) {
    Request("api/Expedition/SweepExpeditionEX")
        .Player()
        .Add("expedition_id", expedition)
        .Add("cost_id", ticket)
        .Balance("cost_amount", {ticket, tickets})
        .Add("reward1_id", rewards.at(0).item_id)
        .Balance("reward1_amount", TotalWith(rewards.at(0)))
        .Add("reward2_id", rewards.at(1).item_id)
        .Balance("reward2_amount", TotalWith(rewards.at(1)))
        .Add("reward3_id", rewards.at(2).item_id)
        .Balance("reward3_amount", TotalWith(rewards.at(2)))
        .OnSuccess(&Reply::ItemSetting)
        .Send(end, 0);
}
