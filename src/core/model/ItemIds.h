#pragma once

/// Ids of the items that the game's rules name.
namespace Item {
inline constexpr int Dia = 710101;
inline constexpr int Elixir = 710102;
inline constexpr int Gold = 710103;
inline constexpr int SoulStone = 710104;
inline constexpr int Essence = 710105;
inline constexpr int HighElixir = 710106;
inline constexpr int MemoryStone = 710107;
inline constexpr int DungeonTicket = 710108;
inline constexpr int ExpeditionTicket = 710109;
inline constexpr int ArenaTicket = 710110;
inline constexpr int ArenaCoin = 710111;
inline constexpr int GuildFlag = 710112; // held by the guild
inline constexpr int GuildCoin = 710113;
inline constexpr int FrogCoin = 710118; // a waffle, which pays for the frog's draws
inline constexpr int FrogCake = 710119; // pays in the frog's store
inline constexpr int UnitTicket = 710127;
inline constexpr int AncientTicket = 710128;
inline constexpr int RaidCoin = 710129;
inline constexpr int FirstBox = 710218, LastBox = 710226; // boxes that missions count, except DiamondBox
inline constexpr int MemoryChest = 710220;
inline constexpr int DiamondBox = 710223;
inline constexpr int BuffBox = 710230;
inline constexpr int RaidTicket = 710317;
inline constexpr int EventPoint = 710318;

// Buffs, which start at once and are never in the bag. All but the endless ones last a day.
inline constexpr int AttackBuff = 710308, SpeedBuff = 710309, GoldBuff = 710310;
inline constexpr int EndlessAttackBuff = 710311, EndlessSpeedBuff = 710312, EndlessGoldBuff = 710313;
inline constexpr int AdvertPass = 710322, GiftPass = 710323, ExploreBuff = 710324;
} // namespace Item
