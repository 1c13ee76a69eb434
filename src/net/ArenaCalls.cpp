#include "core/state/Hooks.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"

// The arena's tabs block clicks until they are filled.

void DataUpdateManager::GetArenaData(Call<> end) {
    Request("api/Arena/GetArenaDataEX")
        .Player()
        .BlockClicksUntilSuccess(end)
        .BlockedByCaller()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.Replace(Data().b_arena_season);
            reply.Replace(Data().p_arena_ranking_list);
            reply.Replace(Data().p_arena_account_list, "p_account");
            reply.Replace(Data().p_arena_costume_list);
            reply.Replace(Data().arenaAllRanking, "ALL_RANKING");
        })
        .ReportAnswer(end);
}

void DataUpdateManager::GetArenaRankingData(Call<> end) {
    Request("api/Arena/GetArenaRankingDataEX")
        .Add("login_server", Preferences::GetInt("loginServer"))
        .BlockClicksUntilSuccess(end)
        .BlockedByCaller()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.Replace(Data().p_arenaranking_raking_list);
            reply.Replace(Data().p_arenaranking_account_list, "p_account");
        })
        .ReportAnswer(end);
}

static void NewestDuelFirst() {
    std::ranges::stable_sort(Data().p_arena_record_list, std::greater(),
                             [](const auto& duel) { return duel->battle_time; });
}

void DataUpdateManager::GetArenaRecordData(Call<> end) {
    Request("api/Arena/GetArenaRecordDataEX")
        .Player()
        .BlockClicksUntilSuccess(end)
        .BlockedByCaller()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.Replace(Data().p_arena_record_list);
            reply.Note(NewestDuelFirst);
            reply.Replace(Data().p_arenarecord_account_list, "p_account");
        })
        .ReportAnswer(end);
}

void DataUpdateManager::ArenaJoin(int defender, Call<int> end) {
    Request("api/Arena/ArenaJoinEX")
        .Player()
        .Add("deffender_uid", defender)
        .InTurn()
        .OnReply([](Reply& reply) {
            reply.ItemSetting();
            reply.Replace(Data().p_arena_orvan);
            reply.Replace(Data().p_arena_option_list);
            reply.Replace(Data().p_arena_unit_list);
            reply.Replace(Data().p_arena_orvan_skill_list);
            reply.Replace(Data().p_arena_buff_list);
        })
        .Report(end, 0);
}

void DataUpdateManager::ArenaResult(int defender, int result, const BigInteger& reward1,
                                    const BigInteger& reward2, const BigInteger& reward3, Call<int> end) {
    const Model::r_arena_reward& rewards = *Data().r_arena_reward_list.at(0);
    Request("api/Arena/ArenaResultEX")
        .Player()
        .Add("deffender_uid", defender)
        .Add("battle_uid", hooks.arena_battle_uid)
        .Add("battle_result", result)
        .Add("battle_reward1", rewards.battle_reward1)
        .Add("battle_reward2", rewards.battle_reward2)
        .Add("battle_reward3", rewards.battle_reward3)
        .Balances({{"battle_reward1_amount", {rewards.battle_reward1, reward1}},
                   {"battle_reward2_amount", {rewards.battle_reward2, reward2}},
                   {"battle_reward3_amount", {rewards.battle_reward3, reward3}}})
        .OnReply([](Reply& reply) {
            reply.ItemSetting();
            if (const auto own = reply.document.Single<Model::p_arena_ranking>()) reply.SetCode(own->ranking);
        })
        .Report(end, 0);
}
