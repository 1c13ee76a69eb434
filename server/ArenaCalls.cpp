#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/PlayerGrowth.h"
#include "server/Formulas.h"
#include "server/SamplePlayers.h"
#include "server/Seasons.h"

#include <set>

// The arena: duels against what other players have saved.
namespace Server {

/// All players, the best first. Newcomers begin at the end.
static Json& Arena(Account& account) {
    EndDueSeasons(account);
    Json& arena = account.accounts.Get(0)["arena"];
    if (account.uid && !FindRow(arena, "player_uid", account.uid))
        arena.push_back({{"player_uid", account.uid}});
    return arena;
}

static int RankOf(const Json& arena, int player_uid) {
    return int(FindRow(arena, "player_uid", player_uid) - &arena[0]) + 1;
}

static Json RankingRow(const Json& arena, int rank) {
    return {{"player_uid", arena[size_t(rank - 1)].at("player_uid")},
            {"tier", RankInTier(rank, int(arena.size())).tier},
            {"ranking", rank}};
}

/// Adds a row of the ranking, and the player who has that rank.
static void AddRank(Account& account, const Json& row, Reply& reply) {
    Account& player = account.accounts.Get(Int(row, "player_uid"));
    reply.Add("p_arena_ranking", row);
    reply.Add("p_account", Profile(player));
    reply.Add("p_costume", WornCostume(player));
}

static void AddRecord(Account& player, const Json& record) {
    constexpr size_t remembered = 30;
    Json& records = player["p_arena_record"];
    if (records.size() == remembered) records.erase(0);
    records.push_back(record);
}

/// Ends a duel. A winner takes the rank of a better opponent, and all in between move down. Both get a record
/// with their own ranks.
static void EndDuel(Account& player, Account& defender, bool isWon) {
    Json& arena = Arena(player);
    const int before = RankOf(arena, player.uid), other = RankOf(arena, defender.uid);
    const int after = isWon ? std::min(before, other) : before;
    std::rotate(arena.begin() + after - 1, arena.begin() + before - 1, arena.begin() + before);
    for (const auto& [side, rank] : {std::pair(&player, before), std::pair(&defender, other)}) {
        AddRecord(*side, {{"attacker_player_uid", player.uid},
                          {"deffender_player_uid", defender.uid},
                          {"before_ranking", rank},
                          {"after_ranking", RankOf(arena, side->uid)},
                          {"battle_result", isWon ? 1 : 0},
                          {"battle_time", player.now.Text()}});
    }
}

/// Lets the sample player who was beaten last attack the player, once that is due. The greater power wins.
static void TakeRevenge(Account& player) {
    Json& revenge = player["arena_revenge"];
    if (revenge.empty() || player.now < Time(revenge[0], "due")) return;
    Account& rival = player.accounts.Get(Int(revenge[0], "rival_uid"));
    revenge.clear();
    const auto power = [](Account& each) { return Big(each.SingleRow("p_account"), "attack_power"); };
    EndDuel(rival, player, power(rival) > power(player));
}

static void GetArenaData(Account& player, const Json&, Reply& reply) {
    TakeRevenge(player);
    const Json& arena = Arena(player);
    const int own = RankOf(arena, player.uid), last = std::min(own + opponentsBelow, int(arena.size()));
    for (int rank = std::max(own - opponentsAbove, 1); rank <= last; ++rank)
        AddRank(player, RankingRow(arena, rank), reply);
    const DateTime end = NextWeek(player.now);
    reply.Add("b_arena_season", {{"season", SeasonNumber(player.now)},
                                 {"open_time", end.AddDays(-7).Text()},
                                 {"close_time", end.Text()}});
    reply.Add("ALL_RANKING", arena.size());
}

/// Sends the best players of each tier, with their ranks in it.
static void GetArenaRankingData(Account& shared, const Json&, Reply& reply) {
    const Json& arena = Arena(shared);
    for (int rank = 1; rank <= int(arena.size()); ++rank) {
        Json row = RankingRow(arena, rank);
        row["ranking"] = RankInTier(rank, int(arena.size())).rank;
        if (Int(row, "ranking") <= arenaRanksListed) AddRank(shared, row, reply);
    }
}

static void GetArenaRecordData(Account& player, const Json&, Reply& reply) {
    reply.Add("p_arena_record", player["p_arena_record"]);
    reply.Add("p_account", Profile(player));
    std::set<int> seen = {player.uid};
    for (const Json& record : player["p_arena_record"]) {
        for (const char* side : {"attacker_player_uid", "deffender_player_uid"}) {
            const int uid = Int(record, side);
            if (seen.insert(uid).second) reply.Add("p_account", Profile(player.accounts.Get(uid)));
        }
    }
}

static void ArenaJoin(Account& player, const Json& form, Reply& reply) {
    Account& defender = player.accounts.Get(Int(form, "deffender_uid"));
    const bool canFight = FindRow(Arena(player), "player_uid", defender.uid) && defender.uid != player.uid &&
                          player.Item(Item::ArenaTicket) > 0;
    const int uid = canFight ? NewUid(player) : 0;
    if (canFight) {
        player.SetItem(Item::ArenaTicket, player.Item(Item::ArenaTicket) - 1);
        player.FindOrAddSingleRow("arena_duel") = {{"battle_uid", uid}, {"deffender_uid", defender.uid}};
        CountEvent(player, "r_event_point_arena", 1);
    }
    reply.Add("rt_type", uid);
    reply.Add("p_item", player.ChangedItems());
    reply.Add("p_orvan", defender["p_orvan"]);
    for (Account* side : {&player, &defender}) {
        reply.Add("p_unit", RowsWith((*side)["p_unit"], "is_join", Model::UnitJoined));
        for (const char* table : {"p_option", "p_orvan_skill", "p_buff"}) reply.Add(table, (*side)[table]);
    }
}

static void ArenaResult(Account& player, const Json& form, Reply& reply) {
    Json& duel = player["arena_duel"];
    const bool isOpen = !duel.empty() && Int(duel[0], "battle_uid") == Int(form, "battle_uid") &&
                        Int(duel[0], "deffender_uid") == Int(form, "deffender_uid");
    reply.Add("rt_type", isOpen ? 1 : 0);
    reply.Add("p_arena_ranking", Json::array());
    reply.Add("p_item", Json::array());
    if (!isOpen) return;
    duel.clear();
    Account& defender = player.accounts.Get(Int(form, "deffender_uid"));
    const bool isWon = Int(form, "battle_result") == 1;
    const Json& arena = Arena(player);
    if (FindRow(arena, "player_uid", defender.uid)) { // the opponent may have left the game meanwhile
        EndDuel(player, defender, isWon);
        if (isWon && IsSample(defender))
            player.FindOrAddSingleRow("arena_revenge") = {{"rival_uid", defender.uid},
                                                          {"due", player.now.AddMinutes(10).Text()}};
    }
    reply.Add("p_arena_ranking", RankingRow(arena, RankOf(arena, player.uid)));
    for (const auto& [item, balance] : ItemsIn(form, "battle_reward#", "battle_reward#_amount", 3))
        reply.Add("p_item", player.SetItem(item, balance));
}

static const Endpoints arenaCalls = {
    {"api/Arena/GetArenaDataEX", GetArenaData},
    {"api/Arena/GetArenaRankingDataEX", GetArenaRankingData},
    {"api/Arena/GetArenaRecordDataEX", GetArenaRecordData},
    {"api/Arena/ArenaJoinEX", ArenaJoin},
    {"api/Arena/ArenaResultEX", ArenaResult},
};

} // namespace Server
