#pragma once

// Ids that the game's rules name, of missions, events and others. Those of items are in ItemIds.h.

/// Values of r_mission::mission_id.
namespace Mission {
// daily
inline constexpr int AllDaily = 810101; // to finish the other daily missions
inline constexpr int DailySummons = 810102;
inline constexpr int DailyDungeons = 810103;
inline constexpr int DailyWaffles = 810104;
inline constexpr int DailyMemoryChests = 810106;
inline constexpr int DailyKills = 810107;
// achievements
inline constexpr int Community = 810201; // to visit the community's page
inline constexpr int GoldGained = 810206, DiaGained = 810207, ElixirGained = 810208;
inline constexpr int GolemsKilled = 810211;
inline constexpr int AttackerSummons = 810215, DefenderSummons = 810216, AncientSummons = 810217;
inline constexpr int AttackerTicketsUsed = 810220, DefenderTicketsUsed = 810224;
inline constexpr int AttackerTicketsFound = 810221, DefenderTicketsFound = 810225;
inline constexpr int AttackersRecruited = 810222, DefendersRecruited = 810226; // by summons or tickets
} // namespace Mission

/// Values of r_guild_mission::mission_id.
namespace GuildMission {
inline constexpr int GiftBoxes = 7302, Waffles = 7303, ItemBoxes = 7304, Kills = 7306;
}

/// Values of r_guild_treasure::treasure_id.
namespace GuildTreasure {
inline constexpr int MemberCount = 7103; // makes room for more members
inline constexpr int Experience = 7105;  // lowers the experience needed for each account level
} // namespace GuildTreasure

/// Values of r_event::event_id.
namespace GameEvent {
inline constexpr int Guild = 860001;
inline constexpr int Days = 860101;
inline constexpr int Level = 860102;
inline constexpr int Points = 860103;
inline constexpr int Cards = 860104;
} // namespace GameEvent

/// Values of r_event::event_quest_id.
namespace EventQuest {
inline constexpr int KillsOfFirstDay = 86010101, KillsForPoints = 86010302;
inline constexpr int ItemBoxes = 86010107, Waffles = 86010113;
inline constexpr int FirstPair = 86010401, FirstBoard = 86010410; // of the cards
} // namespace EventQuest

/// Values of r_gacha::gacha_origin_id: what is drawn.
namespace GachaOrigin {
inline constexpr int Attacker = 9000, Defender = 9100, Ancient = 9200;
}

/// The highest r_unit::unit_id of an attacker. Those of defenders are higher.
inline constexpr int lastAttacker = 119'999;

/// The piece of equipment that gathers memory stones, a value of r_equip::equip_id.
inline constexpr int stoneGatherer = 753101;
