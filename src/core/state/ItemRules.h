#pragma once

#include "core/model/ItemIds.h"
#include "core/model/Model.h"
#include "engine/Random.h"

/// The row of an item; none if no item has this number.
std::shared_ptr<Model::r_item> FindItem(int item_id);

/// The gold that a gold item gives: what the quests earn in `amount` / 2 seconds, raised by the bonuses on
/// gold.
BigInteger CalcGoldShopItem(int amount);
/// An amount of gold raised by all of the player's bonuses on gold.
BigInteger CalcGoldOption(const BigInteger& amount);

bool CanPay(int item_id, const BigInteger& price);
/// The player's balance of an item, with a letter if it is large.
std::string BalanceText(int item_id);
/// What the player will have of an item after paying this much of it; 0 for an item that the player has never
/// had.
BigInteger BalanceWithout(int item_id, const BigInteger& price);
/// What the player will have of an item with this gain.
BigInteger BalanceWith(const Model::reward& gain);

/// Posts the event for a changed balance of this item.
void PostBalanceChange(int item_id);
/// Lets the resource bar show a gain of gold, elixir or diamonds; other items aren't in it.
void PostGainEffect(const Model::reward& gain);

/// Counts received rewards for the missions that ask for them.
void CountMission(const Model::List<Model::reward_item>& reward_list);

/// Draws which slot of a product with random goods a purchase gives.
int GetRandomShopItemReward(const Model::r_shop& shop, int roll = Random(0, 100'000));

/// Whether the server counts this item itself. If so, reward lines report what was gained of the item, not
/// its new balance.
bool CheckDBItem(int id);

/// Rewards as requests report them, with one line for each item. The line has the item's new balance,
/// calculated from the present one. For an item that the server counts itself, it has the gain, and `noTotal`
/// in place of the balance.
std::vector<Model::ADD_MAIL_LIST_TABLE> RewardLines(const Model::List<Model::reward_item>& rewards,
                                                    const std::string& noTotal = "0");
