#pragma once

#include "server/Calls.h"

// Rankings that run for a week. They live in account 0: "arena" and "frog_draws" hold the players, best
// first, and each guild has its own raid.
namespace Server {

/// Ends what is over: rankings pay by mail and begin anew. Whoever shows or changes one calls it before. Days
/// on which nobody did end one after the other.
void KeepSeasons(Account& account);
/// Takes a player out of the arena, its records and the frog shop's ranking.
void LeaveRankings(Account& player);
/// The weeks since the first season.
int SeasonNumber(DateTime now);

/// A guild's raid begins with the first boss. The samples among the members fight at once.
void StartRaid(Account& guild);
/// The boss takes this much damage from a member, and a new one follows the dead. A finishing blow hurts it
/// too, but doesn't count for the member.
void HitRaidBoss(Account& guild, int player_uid, const BigInteger& damage,
                 const BigInteger& finishingBlow = 0);
/// All guilds by the damage they have done, as rows of the raid's ranking.
Json RaidGuilds(Account& account);
/// The same for all players.
Json RaidPlayers(Account& account);

/// Where a place among all is in its tier. The best third of all are in the first.
struct ArenaPlace {
    int tier, place, count;
};
ArenaPlace PlaceInTier(int place, int count);

} // namespace Server
