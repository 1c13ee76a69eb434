#include "server/Seasons.h"

#include "core/model/ItemIds.h"
#include "server/Formulas.h"
#include "server/Guild.h"
#include "server/SamplePlayers.h"

namespace Server {

int SeasonNumber(DateTime now) {
    const auto weeks = (NextWeek(now) - DateTime(2021, 3, 1)).Days() / 7;
    return std::max(1, int(weeks)); // a machine's clock may show any year
}

ArenaRank RankInTier(int rank, int count) {
    const int tier = (rank - 1) * 3 / count;
    const auto ahead = [=](int tier) { return (tier * count + 2) / 3; }; // players in better tiers
    return {tier + 1, rank - ahead(tier), ahead(tier + 1) - ahead(tier)};
}

void LeaveRankings(Account& player) {
    Account& shared = player.accounts.Get(0);
    for (const char* ranking : {"arena", "frog_draws"}) EraseRows(shared[ranking], "player_uid", player.uid);
    for (const Json& row : shared["arena"]) {
        Json& records = player.accounts.Get(Int(row, "player_uid"))["p_arena_record"];
        for (const char* side : {"attacker_player_uid", "deffender_player_uid"})
            EraseRows(records, side, player.uid);
    }
}

// ---- prizes

static void Pay(Account& account, int player_uid, const MailTitle& title, const Model::Rewards& rewards) {
    Account& player = account.accounts.Get(player_uid);
    if (!IsSample(player)) SendMail(player, title, rewards);
}

/// The prize for a rank: the first three ranks have their own, the others one for each range of percent.
static const Json* Prize(const Json& prizes, const char* rankKey, int rank, int count) {
    const double percent = 100.0 * rank / count;
    for (const Json& prize : prizes) {
        const int exact = Int(prize, rankKey);
        const bool isBand = exact < 1 || exact > 3;
        const bool isInBand = percent > Int(prize, "min_value") && percent <= Int(prize, "max_value");
        if (isBand ? rank > 3 && isInBand : exact == rank) return &prize;
    }
    return nullptr;
}

static void PayFrogShop(Account& shared) {
    const Json& ranking = shared["frog_draws"];
    int rank = 0;
    for (const Json& row : ranking) {
        const Json* prize = Prize(shared.content["r_frog_shop_rank"], "rank", ++rank, int(ranking.size()));
        if (prize) {
            Pay(shared, Int(row, "player_uid"), {"MAIL_TITLE_FROG_SHOP", rank},
                {{Int(*prize, "season_reward_id"), Int(*prize, "season_reward_amount")}});
        }
    }
}

/// `period` is "day" or "season".
static void PayArena(Account& shared, const std::string& period) {
    const Json& ranking = shared["arena"];
    for (size_t i = 0; i < ranking.size(); ++i) {
        const auto [tier, rank, count] = RankInTier(int(i) + 1, int(ranking.size()));
        const Json prizes = RowsWith(shared.content["r_arena_reward"], "tier", tier);
        const Json* prize = Prize(prizes, "arena_rank", rank, count);
        if (!prize) continue;
        Pay(shared, Int(ranking[i], "player_uid"), {"MAIL_TITLE_ARENA", rank},
            ItemsIn(*prize, period + "_reward#_id", period + "_reward#_value", 2));
    }
}

// ---- the guild raid

enum RaidPrize { Kill, MemberRank, GuildRank, MemberPercent };

/// Mails a prize. False if there is none for this round, rank or percentage.
static bool PayRaid(Account& account, int player_uid, RaidPrize type, int value) {
    for (const Json& prize : RowsWith(account.content["r_guild_raid_reward"], "reward_type", type)) {
        if (value < Int(prize, "min_value") || value > Int(prize, "max_value")) continue;
        Pay(account, player_uid, {"MAIL_TITLE_RAID"}, ItemsIn(prize, "reward#_id", "reward#_count", 2));
        return true;
    }
    return false;
}

/// Sorts by damage and gives each row its rank.
static Json Ranked(Json rows) {
    std::ranges::stable_sort(rows.get_ref<Json::array_t&>(), std::greater(),
                             [](const Json& row) { return Big(row, "damage"); });
    int rank = 0;
    for (Json& row : rows) row["rank"] = ++rank;
    return rows;
}

/// Pays all members by their guild's rank, and those who have fought also by their own rank in the guild.
static void PayRaid(Account& shared, const Json& guilds) {
    for (const Json& row : guilds) {
        Account& guild = shared.accounts.Get(-Int(row, "guild_uid"));
        for (const Json& member : guild["p_guild_member"])
            PayRaid(shared, Int(member, "player_uid"), GuildRank, Int(row, "rank"));
        const Json fighters = Ranked(guild["p_guild_raid_attack_all"]);
        for (const Json& fighter : fighters) {
            const int uid = Int(fighter, "player_uid"), rank = Int(fighter, "rank");
            if (!PayRaid(shared, uid, MemberRank, rank))
                PayRaid(shared, uid, MemberPercent, rank * 100 / int(fighters.size()));
        }
    }
}

/// The boss of this week. They take turns in the order of r_guild_raid, whose changes count from the next
/// week on.
static int RaidBossId(Account& account) {
    const Json& raids = account.content["r_guild_raid"];
    const int season = SeasonNumber(account.now);
    Json& week = account.accounts.Get(0).FindOrAddSingleRow("raid_week");
    if (week.value("season", 0) != season)
        week = {{"season", season}, {"raid_boss", raids.at(season % raids.size()).at("raid_boss")}};
    return Int(week, "raid_boss");
}

void ReturnBattle(Account& player) {
    Json& open = player["raid_open_battle"];
    for (const Json& battle : open) {
        EraseRows(player["p_guild_raid_attack"], "battle_uid", Int(battle, "battle_uid"));
        SendMail(player, {"MAIL_TITLE_RAID"}, {{Item::RaidTicket, 1}});
    }
    open.clear();
}

/// Sets the boss of a round, in place of the one before. After the last round in the tables, its boss comes
/// again.
static void SetRaidBoss(Account& guild, int round) {
    for (const Json& member : guild["p_guild_member"])
        ReturnBattle(guild.accounts.Get(Int(member, "player_uid")));
    const Json all = RowsWith(guild.content["r_guild_raid_boss"], "raid_boss_id", RaidBossId(guild));
    const Json* rule = FindRow(all, "number", round);
    if (!rule) rule = &all.back();
    const auto stat = [&](const char* value, const char* power) {
        return Scaled(Float(*rule, value), Int(*rule, power)).Text();
    };
    const std::string hp = stat("hp", "hp_mark");
    guild.FindOrAddSingleRow("p_guild_raid_boss") = {{"raid_boss_uid", NewUid(guild)},
                                                     {"guild_uid", -guild.uid},
                                                     {"raid_boss_id", rule->at("raid_boss_id")},
                                                     {"number", round},
                                                     {"attack", stat("attack", "attack_mark")},
                                                     {"defense", stat("defense", "defense_mark")},
                                                     {"hp", hp},
                                                     {"maxHp", hp},
                                                     {"season", SeasonNumber(guild.now)}};
}

/// Lets a sample fight its battles. Stronger heroes fight more often and hit harder.
static void LetSampleRaid(Account& guild, Account& sample) {
    const int level = Int(sample.SingleRow("p_orvan"), "orvan_level");
    const BigInteger damage = BigInteger(30) * level * level;
    for (int battles = 1 + level / 700; battles > 0; --battles) HitRaidBoss(guild, sample.uid, damage);
}

void StartRaid(Account& guild) {
    guild["p_guild_raid_attack_all"].clear();
    guild["raid_left"].clear();
    // A guild goes on near the round that it has reached: the first bosses would fall at one blow.
    const Json& last = guild["p_guild_raid_boss"];
    SetRaidBoss(guild, last.empty() ? 1 : std::max(Int(last[0], "number") - 1, 1));
    // The weakest members, who have joined last, fight first: the early rounds are easier.
    const Json& members = guild["p_guild_member"];
    for (auto member = members.rbegin(); member != members.rend(); ++member) {
        Account& player = guild.accounts.Get(Int(*member, "player_uid"));
        if (IsSample(player)) LetSampleRaid(guild, player);
    }
}

void HitRaidBoss(Account& guild, int player_uid, const BigInteger& damage, const BigInteger& finishingBlow) {
    Json& all = guild["p_guild_raid_attack_all"];
    Json* own = FindRow(all, "player_uid", player_uid);
    if (!own) {
        own = &all.emplace_back(Json{
            {"player_uid", player_uid}, {"guild_uid", -guild.uid}, {"damage", "0"}, {"attack_count", 0}});
    }
    Json& boss = guild.SingleRow("p_guild_raid_boss");
    const BigInteger hp = Big(boss, "hp"), left = hp - damage - finishingBlow;
    (*own)["damage"] = (Big(*own, "damage") + std::min(damage, hp)).Text();
    Raise(*own, "attack_count", 1);

    boss["hp"] = left.Text();
    if (left > 0) return;
    const int round = Int(boss, "number");
    for (const Json& member : guild["p_guild_member"]) PayRaid(guild, Int(member, "player_uid"), Kill, round);
    SetRaidBoss(guild, round + 1);
}

/// The columns that the raid's rankings show of a player.
static Json RaidRow(Account& player) {
    const Json profile = Profile(player);
    Json row = {{"player_uid", player.uid}, {"nick_name", profile.at("nickname")}, {"server", 1}};
    for (const char* key : {"player_level", "char_icon", "gender", "guild_name"}) row[key] = profile.at(key);
    return row;
}

Json RaidGuilds(Account& account) {
    Json rows = Json::array();
    for (Account* guild : AllGuilds(account)) {
        BigInteger damage;
        for (const char* fighters : {"p_guild_raid_attack_all", "raid_left"})
            for (const Json& fighter : (*guild)[fighters]) damage += Big(fighter, "damage");
        if (damage == 0) continue; // not ranked
        const Json guildRow = GuildRow(*guild);
        const Json& boss = guild->SingleRow("p_guild_raid_boss");
        const int master = Int(guildRow, "guild_master_uid");
        Json row = RaidRow(account.accounts.Get(master));
        row.update({{"guild_uid", guildRow.at("guild_uid")},
                    {"master_uid", master},
                    {"player_level", guildRow.at("guild_level")}, // the guild's level, under this name
                    {"damage", damage.Text()},
                    {"remainHp", boss.at("hp")},
                    {"round_no", boss.at("number")}});
        rows.push_back(std::move(row));
    }
    return Ranked(std::move(rows));
}

Json RaidPlayers(Account& account) {
    Json rows = Json::array();
    for (Account* guild : AllGuilds(account)) {
        for (const Json& member : (*guild)["p_guild_raid_attack_all"]) {
            Json row = RaidRow(account.accounts.Get(Int(member, "player_uid")));
            row["damage"] = member.at("damage");
            rows.push_back(std::move(row));
        }
    }
    return Ranked(std::move(rows));
}

// ---- the calendar

static void EndDay(Account& shared) {
    PayArena(shared, "day");
    if (!BeginIfDue(shared, "week", NextWeek(shared.now))) return;
    PayArena(shared, "season");
    PayFrogShop(shared);
    Json& draws = shared["frog_draws"] = Json::array();
    for (const Json& sample : shared.content["s_player"]) {
        draws.push_back({{"player_uid", sample.at("player_uid")},
                         {"current_count", 1 + Int(sample, "orvan_level") / 42}});
    }

    const std::vector<Account*> guilds = AllGuilds(shared);
    const Json ranking = RaidGuilds(shared);
    PayRaid(shared, ranking);
    shared["raid_before"] = ranking;
    for (Account* guild : guilds) StartRaid(*guild);
}

void EndDueSeasons(Account& account) {
    Account& shared = account.accounts.Get(0);
    const DateTime now = account.now;
    // Goes back 30 days at most, however long the server was off.
    DateTime end =
        std::max(Time(shared.FindOrAddRow("periods", {{"name", "day"}, {"next", now.Text()}}), "next"),
                 now.AddDays(-30));
    for (; end <= now; end = NextDay(end)) {
        account.accounts.SetClock(end);
        EndDay(shared);
    }
    account.accounts.SetClock(now);
    shared.FindOrAddRow("periods", {{"name", "day"}})["next"] = end.Text();
}

void AddSeason(Account& account, Reply& reply) {
    EndDueSeasons(account);
    const DateTime end = NextWeek(account.now);
    reply.Add("b_guild_raid", {{"season", SeasonNumber(account.now)},
                               {"raid_boss_id", RaidBossId(account)},
                               {"open_time", end.AddDays(-7).Text()},
                               {"close_time", end.AddHours(-12).Text()}});
    reply.Add("b_contents_open", account.content["b_contents_open"]);
}

} // namespace Server
