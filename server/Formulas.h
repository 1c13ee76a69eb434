#pragma once

#include "engine/DateTime.h"
#include "server/Content.h"

#include <random>

// What only the server works out: rows of tables that are not in the reference document, and the game's
// calendar.
namespace Server {

/// A number that tables write as a few digits and a power of 1000: 1.5 and 2 are 1,500,000. Six decimals
/// count, rounded, while `Num::FromDigits`, for what the game works out itself, cuts after three.
BigInteger Scaled(float digits, int power);

/// Far beyond any level that can be paid for. The functions below throw for a higher one.
inline constexpr int highestLevel = 100'000;

Json OrvanLevelCost(const Content& content, int level);
Json OrvanStat(const Content& content, int level);
Json StageHp(const Content& content, int continent, int chapter, int stage);
Json QuestCost(const Content& content, int questId, int level);
Json TreasureCost(const Content& content, int treasureId, int level);

/// A row of "p_special_gift" for the next gift, due in one or three hours.
Json NewSpecialGift(const Content& content, DateTime now);

/// The random numbers for all that the server leaves to chance. Tests seed them to get the same each time.
std::mt19937& RandomGenerator();
/// Draws one of the rows, with the weights under this key; all are equally likely without a key.
const Json& PickRandomRow(const Json& rows, const char* weight = nullptr);

/// The next 05:00, when a game day ends.
DateTime NextDay(DateTime now);
/// The next Monday at 05:00.
DateTime NextWeek(DateTime now);
/// The next first of a month at 05:00.
DateTime NextMonth(DateTime now);

} // namespace Server
