#pragma once

#include "core/state/State.h"
#include "server/Calls.h"

// Guilds. Each has its records in an account of its own, like a player.
namespace Server {

/// Founds a guild without members, with the columns in `wishes` in place of the usual ones. Its first member
/// will be its master.
Account& FoundGuild(Account& account, const Json& wishes);
void Join(Account& guild, Account& player);
/// Ends a membership. What the player could have collected from food jobs comes by mail, and so does the
/// ticket of a raid battle without a result.
void Leave(Account& guild, Account& player);
void AskToJoin(Account& guild, Account& player);
void MakeMaster(Account& guild, Json& member);
/// Ends a guild whose master leaves as the last member.
void Dismantle(Account& guild, Account& master);
/// For a player who leaves the game: withdraws all requests and ends the membership. A master's guild goes to
/// the player who has been in it longest.
void LeaveAllGuilds(Account& player);

std::vector<Account*> AllGuilds(Account& account);
/// The player's guild; none for a player without one.
Account* GuildOf(Account& player);
Json& MemberOf(Account& guild, int player_uid);
/// Whether a member has this right. Masters may do everything, vice masters what they are allowed to.
bool HasPermission(Account& guild, int player_uid, Model::VICE_GUILD_MASTER_PERMISSION right);
/// The treasure that lets the guild have more members.
const Json& MemberCountTreasure(Account& guild);
bool HasRoom(Account& guild);

/// The guild's row, with the columns that depend on its level.
Json GuildRow(Account& guild);
/// The player's missions of this week.
Json MissionsOf(Account& guild, int player_uid);
/// Adds the eight tables that every reply about guilds has.
void AddGuild(Account& account, Reply& reply);

/// Whether a food job was started and has ended.
bool IsJobOver(const Json& job, DateTime now);
/// Books a member's attendance of one kind: "normal", "special" or "ad". The guild gains from it.
void CheckIn(Account& guild, Json& member, const std::string& kind);
/// Raises a treasure by a level, as a member's form asks for it. Returns the reply's result code.
int RaiseTreasure(Account& player, const Json& form);
/// Counts a mission that a member has finished. All members' missions together bring the guild experience in
/// three steps a week.
void CountGroupMission(Account& guild, int player_uid);
/// Adds a line to the guild's history.
void AddHistory(Account& guild, int player_uid, Model::GUILD_HISTORY_EVENT event, int value1 = 0,
                int value2 = 0);

} // namespace Server
