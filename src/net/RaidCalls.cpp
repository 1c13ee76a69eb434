#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/GameDay.h"
#include "net/DataUpdateManager.h"

#include <set>

/// 0 for a player who has just been expelled, which the server's answer will say.
static int GuildUid() { return Data().Guild ? Data().Guild->guild_uid : 0; }

/// Replaces the number of participants with the last number in a list; with 1 if the list is empty.
static void ReplaceCount(Reply& reply, int& count, const char* list) {
    if (!reply.document.Has(list)) return;
    int last = 1;
    const RowList numbers = reply.document.Table(list);
    for (const Row number : numbers) last = number.Get<int>(list);
    reply.OnCommit([&count, last] { count = last; });
}

/// Replaces the player's or the guild's own rank. An empty list means that there is none: one from the last
/// season or another guild must not stay.
template <class T> static void ReplaceOwnRank(Reply& reply, std::shared_ptr<T>& row, const char* list) {
    if (reply.document.Has(list)) reply.OnCommit([&row] { row.reset(); });
    reply.Replace(row, list);
}

/// Leaves each guild in the ranking only once, at its best rank.
static void RemoveRepeatedGuilds() {
    Model::List<Model::b_guild_raid_ranking> rows;
    std::swap(rows, Data().guild_ranking_list);
    std::set<int> seen;
    for (const auto& row : rows)
        if (seen.insert(row->guild_uid).second) Data().guild_ranking_list.push_back(row);
}

void DataUpdateManager::GetGuildRaidBossData(Callback<> end) {
    // Each guild has a boss. Without one, the player may have been expelled, so the guild is loaded, too.
    const auto hasBoss = std::make_shared<bool>(true);
    const auto answered = [this, hasBoss, end] { *hasBoss ? end() : GuildDataGet(end); };
    Request("api/GuildRaid/GetGuildRaidBossDataEX")
        .Player()
        .Add("guild_uid", GuildUid())
        .BlockClicks()
        .WithoutCode()
        .OnReply([hasBoss](Reply& reply) {
            *hasBoss = !reply.document.Table(Model::p_guild_raid_boss::TableName).empty();
            reply.Replace(Data().p_guild_raid_boss);
            reply.Replace(Data().p_guild_raid_attack_list);
            reply.Replace(Data().p_guild_raid_attack_all_list);
            reply.Replace(Data().guild_ranking_list, "rank_list");
            reply.OnCommit(RemoveRepeatedGuilds);
            ReplaceCount(reply, Data().guild_total_count, "guild_count");
            ReplaceOwnRank(reply, Data().user_guild_ranking_info, "user_rank_list");
            reply.Replace(Data().before_guild_ranking_list, "before_rank_list");
            reply.Replace(Data().guild_raid_ranking_user_list, "rank_user_list");
            ReplaceCount(reply, Data().guild_raid_user_total_count, "user_count");
            ReplaceOwnRank(reply, Data().guild_raid_ranking_user, "rank_user_user_list");
        })
        .SendForAnswer({this, answered});
}

void DataUpdateManager::GuildRaidJoin(int attacker, int defender, Callback<int> end) {
    Request("api/GuildRaid/GuildRaidJoinEX")
        .Player()
        .Add("guild_uid", GuildUid())
        .Add("attack_unit_id", attacker)
        .Add("defender_unit_id", defender)
        .Add("raid_boss_uid", Data().p_guild_raid_boss->raid_boss_uid)
        .BlockClicks()
        .OnReply([](Reply& reply) {
            reply.Append(Data().p_guild_raid_attack_list);
            reply.ItemSetting();
            reply.Replace(Data().p_guild_raid_boss);
        })
        .SendForAnswer(end);
}

/// Sorts the members by their damage. Returns the player's rank; 0 without one.
static int RankByDamage() {
    auto& members = Data().p_guild_raid_attack_all_list;
    Model::SortByDamage(members);
    const auto own = std::ranges::find(members, Data().p_account->player_uid,
                                       [](const auto& member) { return member->player_uid; });
    return own == members.end() ? 0 : int(own - members.begin()) + 1;
}

void DataUpdateManager::GuildRaidBossResult(const BigInteger& damage, const BigInteger& playerDamage,
                                            Callback<int, int, int> end) {
    const ItemTotal memoryStones = TotalWith({Item::MemoryStone, raidRewardStones});
    const ItemTotal raidCoins = TotalWith({Item::RaidCoin, raidRewardCoins});
    struct Ranks {
        int before = 0, after = 0;
    };
    const auto ranks = std::make_shared<Ranks>();
    Request("api/GuildRaid/GuildRaidBossResultEX")
        .Player()
        .Add("guild_uid", GuildUid())
        .Add("battle_uid", Data().guildRaidBattleUid)
        .Add("raidboss_uid", Data().p_guild_raid_boss->raid_boss_uid)
        .Add("damage", damage)
        .Add("playerDamage", playerDamage)
        .Add("memoryStone", memoryStones)
        .Add("guildCoin", raidCoins)
        .AddLogText("memoryStoneMark", memoryStones)
        .AddLogText("guildCoinMark", raidCoins)
        .BlockClicks()
        .OnReply([ranks](Reply& reply) {
            reply.Replace(Data().p_guild_raid_boss);
            reply.Replace(Data().p_guild_raid_attack_list);
            reply.OnCommit([ranks] { ranks->before = RankByDamage(); });
            reply.Replace(Data().p_guild_raid_attack_all_list);
            reply.OnCommit([ranks] { ranks->after = RankByDamage(); });
            reply.ItemSetting();
        })
        .Send([=](int code) { end(code, ranks->before, ranks->after); },
              [=] { end(0, 0, 0); }); // the battle's screen waits for the callback
}

void DataUpdateManager::BuyGuildRaidTicket(Callback<int> end) {
    Request("api/Guild/BuyGuildRaidTicketEX")
        .Player()
        .OnlyToday() // a new day brings a ticket by itself
        .BlockClicks()
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) {
            reply.InfoSetting(reply.document.FirstRow<Model::p_info>());
            reply.ItemSetting();
        })
        .SendForAnswer(end);
}
