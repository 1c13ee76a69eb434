#pragma once

#include "core/model/PlayerGrowth.h"

/// Sums of stat contributions, in millionths like the contributions themselves, and what kind of stat an
/// option is.
namespace Common {

/// All that the player has of a stat, the guild's treasures included. Needed for every hit and every price.
BigInteger OptionValueSum(State::OPTION option);
/// The sum of a stat in the contributions that a player has saved. These include the treasures of that
/// player's guild.
BigInteger OptionValueSum(State::OPTION option, const Model::List<Model::p_option>& p_option_list);
/// The value plus what the guild's treasures give to the stat.
BigInteger OptionValueSumForGuildTreasuer(State::OPTION option, BigInteger aValue);

/// A new record of something that adds this value to a stat.
std::shared_ptr<Model::p_option> Contribution(State::OPTION option, const BigInteger& value);

bool isOptionFloatMark(State::OPTION option);  // shown with decimals
bool isOptionTimeMark(State::OPTION option);   // shown as a time
bool isOptionBattleStat(State::OPTION option); // part of a unit's strength
bool isOptionGetGold(State::OPTION option);    // changes gains of gold
bool isOptionGetElixir(State::OPTION option);  // changes gains of elixir
bool isOptionHp(State::OPTION option);         // changes the monsters' hit points
// Never called by the game, but agreed on with others.
bool isOptionAnimaRiseStat(State::OPTION option); // counts while the anima rise is active

/// A unit's damage to the guild raid's boss, after its defence, which reduces high damage more than low
/// damage. `paralysis` is the strength of that buff on the unit in per cent, 0 without it.
BigInteger GuildRaidDmageCorrection(const BigInteger& damage, int paralysis);

} // namespace Common
