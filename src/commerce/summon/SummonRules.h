#pragma once

#include "core/model/Model.h"

// What draws cost and bring.

/// Of r_gacha::gacha_origin_id: what is drawn.
namespace GachaOrigin {
inline constexpr int Attacker = 9000, Defender = 9100, Ancient = 9200;
}

/// In the order of the table.
Model::List<Model::r_gacha> GachasOf(int origin);
/// None before the first draw of this offer.
std::shared_ptr<Model::p_gacha> DrawsOf(const Model::r_gacha& gacha);
/// The draws that the server has counted towards a growing price.
int BuyCountOf(const Model::r_gacha& gacha);
BigInteger ElixirPriceOf(const Model::r_gacha& gacha);
/// From when on the draw for an advert can be had again.
DateTime NextFreeDraw(const Model::r_gacha& gacha);
/// The memory stones that come with one draw, by chance.
BigInteger RewardMemoryStone(const Model::r_gacha& gacha);

/// The way to the next reward for the number of draws.
struct Mileage {
    int count = 0;
    int goal = 0;
    int reward = 0; // an item
    bool isClaimable = false;
};
/// When all rewards are taken, it stays at the last one.
Mileage MileageOf(int origin);

/// The chance of this very unit in percent.
float RateOfUnit(const Model::r_unit& unit, const Model::r_gacha& gacha);
