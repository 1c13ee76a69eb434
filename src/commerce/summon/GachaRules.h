#pragma once

#include "core/model/Model.h"
#include "core/model/RuleIds.h"

// What draws cost and bring.

/// The offers of an origin, in the order of the table.
Model::List<Model::r_gacha> GachasOf(int origin);
/// The player's record of an offer's draws; none before the first one.
std::shared_ptr<Model::p_gacha> DrawsOf(const Model::r_gacha& gacha);
/// How many purchases of this offer have raised its price.
int BuyCountOf(const Model::r_gacha& gacha);
BigInteger ElixirPriceOf(const Model::r_gacha& gacha);
/// When the next draw for an advert is available.
DateTime NextFreeGacha(const Model::r_gacha& gacha);
/// A random number of memory stones, which come with a purchase of this offer.
BigInteger RewardMemoryStone(const Model::r_gacha& gacha);

/// The player's progress towards the next mileage reward, which a number of draws earns.
struct Mileage {
    int count = 0;
    int goal = 0;
    int reward = 0; // an item's id
    bool isClaimable = false;
};
/// The progress for draws of this origin. After the last reward, it stays at that one.
Mileage MileageOf(int origin);

/// The chance, in percent, that a draw brings this very unit.
float RateOfUnit(const Model::r_unit& unit, const Model::r_gacha& gacha);
