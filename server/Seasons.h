#pragma once

#include "server/Calls.h"

// Rankings that pay every week, the arena's also every day. The tables "arena" and "frog_draws" of account 0
// hold the players, best first. Each guild has its own raid.
namespace Server {

/// Ends the days and weeks that are over, one after the other. To be called before a ranking is shown or
/// changed. All rankings pay by mail. A new week clears those of the frog shop and the raid, not the arena's.
void EndDueSeasons(Account& account);
/// Takes a player out of the arena, its records and the frog shop's ranking.
void LeaveRankings(Account& player);
/// The weeks since the first season.
int SeasonNumber(DateTime now);

/// Begins a guild's raid for a new season. The samples among the members fight at once.
void StartRaid(Account& guild);
/// Gives back the ticket and the day's battle of a player who is still fighting, since the result will be
/// refused: the boss is gone, or the player is no longer in the guild. One who has left the battle, but not
/// signed in since, gets them back, too.
void ReturnBattle(Account& player);
/// Takes this damage by a member off the boss's hit points, and brings the next boss when they are gone. What
/// exceeds them doesn't count for the member: others may have struck since the battle began. Nor does a
/// finishing blow, which hurts the boss, too.
void HitRaidBoss(Account& guild, int player_uid, const BigInteger& damage,
                 const BigInteger& finishingBlow = 0);
/// All guilds by the damage they have done, as rows of the raid's ranking.
Json RaidGuilds(Account& account);
/// All players by the damage they have done, as rows of the raid's ranking.
Json RaidPlayers(Account& account);

/// A rank within a tier of the arena, and the tier's number of players. The best third of all are in tier 1.
struct ArenaRank {
    int tier, rank, count;
};
/// Finds the tier and the rank within it for a rank among all `count` players.
ArenaRank RankInTier(int rank, int count);

} // namespace Server
