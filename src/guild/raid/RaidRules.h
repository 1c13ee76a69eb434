#pragma once

#include "core/state/DataManager.h"

/// What the raid's screens reckon from the records, and how they word it.
namespace Raid {

BigInteger TicketCount();
/// The player has had all battles of the day.
bool IsOutOfBattles();
/// A game day runs from 05:00 to 05:00.
bool IsSameGameDay(DateTime a, DateTime b);
/// The key of the message that turns the player away from a battle; none when at most a ticket is missing.
const char* WhyNoBattle();

/// Of the guild's boss, for its name and its skills; none for an unknown one.
std::shared_ptr<Model::r_guild_raid_boss> BossRow();

/// What a prize is given for: the column reward_type.
enum PrizeKind { ForRounds, ForPlayerPlace, ForGuildPlace, ForPlayerPercent };
/// The bands of one kind. Those of the players' places come with those of their percentages.
Model::List<Model::r_guild_raid_reward> Prizes(PrizeKind kind);

// ---- texts
std::string RoundText(int round);
/// "21~50", and "51~" without an upper end.
std::string BandText(const Model::r_guild_raid_reward& band);
/// "3(▲2)". Before the first battle there was place 0.
std::string RankChangeText(int before, int after);
std::string CoolTimeText(const Model::r_guild_raid_skill& skill);
std::string SkillText(const Model::r_guild_raid_skill& skill);

} // namespace Raid
