#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "server/Formulas.h"
#include "server/Guild.h"
#include "server/Seasons.h"

// The guild raid: one boss after the other, which all members fight.
namespace Server {

/// The player's battles of today.
static Json& Battles(Account& player) {
    Json& battles = player["p_guild_raid_attack"];
    if (BeginIfDue(player, "raid_day", NextDay(player.now))) battles.clear();
    return battles;
}

/// The battle whose result is still to come, if there is one. It stays beyond the day on which it began,
/// until the player's next login.
static Json& OpenBattles(Account& player) { return player["raid_open_battle"]; }

/// Adds the whole ranking, its length, and the rows with the number `own` under the key.
static void AddRanking(const Json& ranking, const char* key, int own, const char* list, const char* count,
                       const char* ownList, Reply& reply) {
    reply.Add(list, ranking);
    reply.Add(count, ranking.size());
    reply.Add(ownList, RowsWith(ranking, key, own));
}

static void GetGuildRaidBossData(Account& player, const Json& form, Reply& reply) {
    EndDueSeasons(player);
    for (const char* table : {"p_guild_raid_boss", "p_guild_raid_attack_all"})
        reply.Add(table, Json::array());
    if (Account* guild = GuildOf(player)) {
        reply.Add("p_guild_raid_boss", (*guild)["p_guild_raid_boss"]);
        reply.Add("p_guild_raid_attack_all", (*guild)["p_guild_raid_attack_all"]);
    }
    reply.Add("p_guild_raid_attack", Battles(player));
    AddRanking(RaidGuilds(player), "guild_uid", Int(form, "guild_uid"), "rank_list", "guild_count",
               "user_rank_list", reply);
    AddRanking(RaidPlayers(player), "player_uid", player.uid, "rank_user_list", "user_count",
               "rank_user_user_list", reply);
    reply.Add("before_rank_list", player.accounts.Get(0)["raid_before"]);
}

/// Starts a battle and returns its uid, or 0 or less for the reason why it can't start.
static int StartBattle(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return -6;
    if (Int(guild->SingleRow("p_guild_raid_boss"), "raid_boss_uid") != Int(form, "raid_boss_uid")) return -5;
    if (player.Item(Item::RaidTicket) < 1) return -1;
    if (Battles(player).size() >= raidBattlesADay) return 0;
    player.SetItem(Item::RaidTicket, player.Item(Item::RaidTicket) - 1);
    const int uid = NewUid(player);
    Battles(player).push_back({{"battle_uid", uid},
                               {"player_uid", player.uid},
                               {"guild_uid", -guild->uid},
                               {"attack_unit_id", Int(form, "attack_unit_id")},
                               {"defender_unit_id", Int(form, "defender_unit_id")}});
    OpenBattles(player) = Json::array({Battles(player).back()});
    CountEvent(player, "r_event_guild_5", 1);
    return uid;
}

static void GuildRaidJoin(Account& player, const Json& form, Reply& reply) {
    EndDueSeasons(player);
    const int code = StartBattle(player, form);
    reply.Add("rt_type", code);
    reply.Add("p_guild_raid_attack", RowsWith(Battles(player), "battle_uid", code));
    reply.Add("p_item", player.ChangedItems());
    reply.Add("p_guild_raid_boss", Json::array());
    if (Account* guild = GuildOf(player)) reply.Add("p_guild_raid_boss", (*guild)["p_guild_raid_boss"]);
}

static int EndBattle(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return 0;
    // Another member has beaten this boss meanwhile. The player got the ticket back then.
    if (Int(guild->SingleRow("p_guild_raid_boss"), "raid_boss_uid") != Int(form, "raidboss_uid")) return -3;
    if (!FindRow(OpenBattles(player), "battle_uid", Int(form, "battle_uid"))) return 0;
    OpenBattles(player).clear();
    player.SetItem(Item::MemoryStone, Big(form, "memoryStone"));
    player.SetItem(Item::RaidCoin, Big(form, "guildCoin"));
    const BigInteger own = Big(form, "playerDamage");
    HitRaidBoss(*guild, player.uid, own, Big(form, "damage") - own);
    return 1;
}

static void GuildRaidBossResult(Account& player, const Json& form, Reply& reply) {
    EndDueSeasons(player);
    reply.Add("rt_type", EndBattle(player, form));
    reply.Add("p_guild_raid_attack", Battles(player));
    reply.Add("p_item", player.ChangedItems());
    for (const char* table : {"p_guild_raid_boss", "p_guild_raid_attack_all"}) {
        reply.Add(table, Json::array());
        if (Account* guild = GuildOf(player)) reply.Add(table, (*guild)[table]);
    }
}

static void BuyGuildRaidTicket(Account& player, const Json&, Reply& reply) {
    Json& info = player.SingleRow("p_info");
    const int left = Int(info, "guild_raid_ticket");
    const bool canBuy = left > 0 && player.Item(Item::Dia) >= raidTicketPrice && !IsDayOver(player);
    reply.Add("RT", canBuy ? 1 : 0);
    if (!canBuy) return;
    info["guild_raid_ticket"] = left - 1;
    reply.Add("p_info", info);
    reply.Add("p_item", player.SetItem(Item::Dia, player.Item(Item::Dia) - raidTicketPrice));
    reply.Add("p_item", player.SetItem(Item::RaidTicket, player.Item(Item::RaidTicket) + 1));
}

static const Endpoints raidCalls = {
    {"api/GuildRaid/GetGuildRaidBossDataEX", GetGuildRaidBossData},
    {"api/GuildRaid/GuildRaidJoinEX", GuildRaidJoin},
    {"api/GuildRaid/GuildRaidBossResultEX", GuildRaidBossResult},
    {"api/Guild/BuyGuildRaidTicketEX", BuyGuildRaidTicket},
};

} // namespace Server
