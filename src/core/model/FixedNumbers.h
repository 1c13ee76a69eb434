#pragma once

// Numbers of the rules that no table holds. The game and its local server both take them from here, so that
// the player pays the price that is shown.

// ---- prices, in diamonds

inline constexpr int artifactPrice = 900;
inline constexpr int raidTicketPrice = 500;
inline constexpr int exploreSlotPrice = 3000;
inline constexpr int jewelPrice = 300;
inline constexpr int profileChangePrice = 300; // for another name or character

// ---- levels of the player

inline constexpr int hideOutLevel = 150; // opens the hideout

// ---- last levels

inline constexpr int highestEnhance = 100; // of the hero
inline constexpr int highestEvolution = 9;
inline constexpr int unitLinkLevel = 100; // a unit needs the link to go on from there
inline constexpr int highestUnitLevel = 150;
inline constexpr int costumeMaxLevel = 1000;

// ---- exchanges and summons

inline constexpr int artifactsForOne = 3;    // copies that are exchanged for one of another artifact
inline constexpr int maxSummonTickets = 100; // used at once

// ---- times

inline constexpr int dayBegins = 5;                  // o'clock
inline constexpr int longestUnpaidOfflineTime = 120; // seconds; only a longer time brings a reward
/// Seconds until the memory stones are full, for a player without any effect on them.
inline constexpr int memoryStoneStorage = 3 * 3600;
/// The hours until the next special gift, by its gift_type.
inline constexpr int SpecialGiftHours(int gift_type) { return gift_type == 0 ? 1 : 3; }

// ---- arena and guild raid

inline constexpr int opponentsAbove = 200, opponentsBelow = 25; // places from the player's own
inline constexpr int arenaRanksListed = 150;                    // of each tier
inline constexpr int raidBattlesADay = 4;
inline constexpr int raidRewardStones = 1000, raidRewardCoins = 20; // for each battle

// ---- events

inline constexpr int dayEventQuests = 5; // of each day; the last one counts the others
inline constexpr int cardPairs = 9, cardBoards = 8;
