#pragma once

/// Currencies and other items that the rules name.
namespace Item {
inline constexpr int Dia = 710101;
inline constexpr int Elixir = 710102;
inline constexpr int Gold = 710103;
inline constexpr int SoulStone = 710104;
inline constexpr int Essence = 710105;
inline constexpr int HighElixir = 710106;
inline constexpr int MemoryStone = 710107;
inline constexpr int GuildFlag = 710112; // held by the guild
inline constexpr int FrogCoin = 710118;
inline constexpr int RaidCoin = 710129;
} // namespace Item
