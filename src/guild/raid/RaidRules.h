#pragma once

#include "core/state/DataManager.h"

/// What the raid's screens calculate from the records, and their texts.
namespace Raid {

BigInteger TicketCount();
/// Whether the player has had all battles of the day.
bool IsOutOfBattles();
/// A game day runs from 05:00 to 05:00.
bool IsSameGameDay(DateTime a, DateTime b);
/// The key of the message that refuses a battle; none if only a ticket may be missing.
const char* WhyNoBattle();

/// A table row of the guild's boss, for its name and its skills; none for an unknown boss.
std::shared_ptr<Model::r_guild_raid_boss> BossRow();

/// What a reward is given for: the column reward_type.
enum RewardKind { ForRounds, ForPlayerRank, ForGuildRank, ForPlayerPercent };
/// The bands of one kind, as one list shows them. Those for players' ranks include
/// those for their percentages.
Model::List<Model::r_guild_raid_reward> RewardBands(RewardKind kind);

// ---- texts
std::string RoundText(int round);
/// A time span in days, hours or minutes, such as "3 days"; never less than a minute.
std::string SpanText(TimeSpan left);
/// The time left of a running raid, such as "[Time left] 3 days".
std::string TimeLeftText(TimeSpan left);
/// A band's range, such as "21~50", or "51~" without an upper end.
std::string BandText(const Model::r_guild_raid_reward& band);
/// The new rank and its change, such as "3(▲2)". `before`: 0 before the first battle.
std::string RankChangeText(int before, int after);
std::string CoolTimeText(const Model::r_guild_raid_skill& skill);
std::string SkillText(const Model::r_guild_raid_skill& skill);

} // namespace Raid
