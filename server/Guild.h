#pragma once

#include "core/state/State.h"
#include "server/Calls.h"

// Guilds. The records of one are kept like a player's, in an account of its own.
namespace Server {

/// A new guild without members, with the columns that are wished. The first one to join is its master.
Account& FoundGuild(Account& account, const Json& wishes);
void Join(Account& guild, Account& player);
void Leave(Account& guild, Account& player);
void AskToJoin(Account& guild, Account& player);
void MakeMaster(Account& guild, Json& member);
/// The last member leaves, and the guild is no more.
void Dismantle(Account& guild, Account& master);
/// For a player who leaves the game: no guild keeps a request or a membership. A master's guild goes to its
/// oldest member.
void LeaveAllGuilds(Account& player);

std::vector<Account*> AllGuilds(Account& account);
/// The player's guild; none for a player without one.
Account* GuildOf(Account& player);
Json& MemberOf(Account& guild, int player_uid);
/// Masters may do everything, vice masters what they are allowed to.
bool MayDo(Account& guild, int player_uid, Model::VICE_GUILD_MASTER_PERMISSION right);
/// The treasure that adds places.
const Json& MemberCountTreasure(Account& guild);
bool HasRoom(Account& guild);

/// The guild's row with what its level gives.
Json GuildRow(Account& guild);
/// The player's missions of this week.
Json MissionsOf(Account& guild, int player_uid);
/// The eight tables that every reply about guilds carries.
void SendGuild(Account& account, Reply& reply);

/// Attendance of one kind: "normal", "special" or "ad". The guild gains from it.
void CheckIn(Account& guild, Json& member, const std::string& kind);
/// A mission that a member has finished. Everybody's together raise the guild in three steps a week.
void CountGroupMission(Account& guild, int player_uid);
/// A line for the guild's history.
void Tell(Account& guild, int player_uid, Model::GUILD_HISTORY_EVENT event, int value1 = 0, int value2 = 0);

} // namespace Server
