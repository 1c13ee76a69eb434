#pragma once

#include "core/state/DataManager.h"

#include <map>

/// What the guild's screens calculate from the records. Every reply replaces the records, so fetch them anew
/// each time they are needed.
namespace Guilds {

/// A member's record; none for somebody who isn't in the player's guild.
std::shared_ptr<Model::p_guild_member> FindMember(int player_uid);
std::shared_ptr<Model::p_guild_member> OwnMember();
Model::GUILD_TIER OwnTier();
/// Whether the player has a permission: masters have all, vice masters those that they were granted.
bool HasPermission(Model::VICE_GUILD_MASTER_PERMISSION permission);
/// Whether the master has been away long enough that the server should look for another one.
bool IsMasterOverdue();

/// `treasures` may be those of several guilds.
int GetGuildMaxMemberCount(const Model::p_guild& guild,
                           const Model::List<Model::p_guild_treasure>& treasures);

std::shared_ptr<Model::r_guild_level> Level(int guild_level);
int LowestLevel();
int HighestLevel();
/// How much of the way to the next level is done, from 0 to 1.
float LevelProgress(const Model::p_guild& guild);

std::shared_ptr<Model::r_guild_treasure> TreasureRow(const Model::p_guild_treasure& treasure);
/// The unit of a treasure's value: "%", or nothing for a plain number.
const char* TreasureUnit(const Model::r_guild_treasure& row);
/// What the treasures give the player, by effect; all 0 without a guild.
using Bonuses = std::map<State::OPTION, BigInteger>;
Bonuses TreasureBonuses();

// ---- texts
std::string LevelText(int level);
/// The text of a key, with the number of members that the player's guild has and may have filled in.
std::string MemberCountText(std::string_view key);
/// The caption of the button with which a player joins the guild, or asks it to approve.
std::string JoinButtonText(const Model::p_guild& guild);
/// Two lines: the level that the guild asks for, and whether it approves of those who join.
std::string JoinConditionText(const Model::p_guild& guild);

} // namespace Guilds
