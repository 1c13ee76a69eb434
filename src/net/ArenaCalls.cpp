/*
 * Loads the arena's tabs and reports the start and the end of a duel. The three tab requests go
 * through LoadArenaTab, which differs from the duel calls in that its callback gets no code and
 * doesn't run at all without an answer. Replies are written into the lists in Data(), so a
 * callback finds there what it needs to show.
 */
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"

/// Requests what a tab shows, and blocks clicks until it comes. Without an answer the tab doesn't open, and a
/// popup says so.
static void LoadArenaTab(ServerCall& call, Callback<> end, std::function<void(Reply&)> read) {
    // Runs in place of `end`. The hook may be unset, and then the failure passes without a
    // message.
    const auto lost = [] {
        if (hooks.showMessage) hooks.showMessage(Message::GetMessage("COMMON_REQUEST_FAILED"), {});
    };
    // `end` runs for whatever answer comes, since its code is dropped.
    call.BlockClicks().WithoutCode().OnReply(std::move(read)).Send([end](int) { end(); }, lost);
}

void DataUpdateManager::GetArenaData(Callback<> end) {
    LoadArenaTab(Request("api/Arena/GetArenaDataEX").Player(), end, [](Reply& reply) {
        reply.Replace(Data().b_arena_season);
        reply.Replace(Data().p_arena_ranking_list);
        reply.Replace(Data().p_arena_account_list, "p_account");
        reply.Replace(Data().p_arena_costume_list);
        reply.Replace(Data().arenaAllRanking, "ALL_RANKING");
    });
}

void DataUpdateManager::GetArenaRankingData(Callback<> end) {
    LoadArenaTab(Request("api/Arena/GetArenaRankingDataEX")
                     .Add("login_server", Preferences::GetInt("loginServer"))
                     .Concurrent(),
                 end, [](Reply& reply) {
                     reply.Replace(Data().p_arenaranking_raking_list);
                     reply.Replace(Data().p_arenaranking_account_list, "p_account");
                 });
}

static void NewestDuelFirst() {
    // Descending by battle_time. The sort is stable, so duels of the same time keep the order in
    // which they came.
    std::ranges::stable_sort(Data().p_arena_record_list, std::greater(),
                             [](const auto& duel) { return duel->battle_time; });
}

void DataUpdateManager::GetArenaRecordData(Callback<> end) {
    LoadArenaTab(Request("api/Arena/GetArenaRecordDataEX").Player().Concurrent(), end, [](Reply& reply) {
        reply.Replace(Data().p_arena_record_list);
        // Waits for the commit, since the sort works on the list in Data() and not on the reply.
        reply.OnCommit(NewestDuelFirst);
        reply.Replace(Data().p_arenarecord_account_list, "p_account");
    });
}

void DataUpdateManager::ArenaJoin(int defender, Callback<int> end) {
    Request("api/Arena/ArenaJoinEX")
        .Player()
        .Add("deffender_uid", defender)
        .OnReply([](Reply& reply) {
            // Required only with a positive code, so that a refusal without the row still reaches
            // `end` with its own code.
            if (reply.Code() > 0) reply.document.NeedRow("p_orvan"); // there is nobody to fight without it
            reply.ItemSetting();
            reply.Replace(Data().p_arena_orvan);
            reply.Replace(Data().p_arena_option_list);
            reply.Replace(Data().p_arena_unit_list);
            reply.Replace(Data().p_arena_orvan_skill_list);
            reply.Replace(Data().p_arena_buff_list);
        })
        .Send(end, 0);
}

void DataUpdateManager::ArenaResult(int defender, int result, const BigInteger& reward1,
                                    const BigInteger& reward2, const BigInteger& reward3, Callback<int> end) {
    // The ids of the reward items come from the first row, and at() throws if the table is empty.
    // reward1 to reward3 are matched to battle_reward1 to battle_reward3 by position, so their
    // order matters.
    const Model::r_arena_reward& rewards = *Data().r_arena_reward_list.at(0);
    Request("api/Arena/ArenaResultEX")
        .Player()
        .Add("deffender_uid", defender)
        .Add("battle_uid", Data().arena_battle_uid)
        .Add("battle_result", result)
        .Add("battle_reward1", rewards.battle_reward1)
        .Add("battle_reward2", rewards.battle_reward2)
        .Add("battle_reward3", rewards.battle_reward3)
        .Balances({{"battle_reward1_amount", {rewards.battle_reward1, reward1}},
                   {"battle_reward2_amount", {rewards.battle_reward2, reward2}},
                   {"battle_reward3_amount", {rewards.battle_reward3, reward3}}})
        .OnReply([](Reply& reply) {
            reply.ItemSetting();
            // On success `end` gets the player's rank instead of the code: a ranking of 57 arrives
            // as 57. Without a ranking row, a code of 2 or more becomes 0, while 1, 0 and negative
            // codes pass unchanged. No answer gives 0 as well, so callers can't tell it from such
            // a failure.
            if (const auto own = reply.document.Single<Model::p_arena_ranking>())
                reply.SetCode(own->ranking);
            else if (reply.Code() > 1)
                reply.SetCode(0); // a failure: its code would be read as a rank
        })
        .Send(end, 0);
}
