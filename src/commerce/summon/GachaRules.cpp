#include "commerce/summon/GachaRules.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "engine/Random.h"

#include <algorithm>

Model::List<Model::r_gacha> GachasOf(int origin) {
    Model::List<Model::r_gacha> gachas = Data().r_gacha_list;
    std::erase_if(gachas, [=](const auto& each) { return each->gacha_origin_id != origin; });
    return gachas;
}

std::shared_ptr<Model::p_gacha> DrawsOf(const Model::r_gacha& gacha) {
    return FindFirst(Data().p_gacha_list, &Model::p_gacha::gacha_id, gacha.gacha_id);
}

int BuyCountOf(const Model::r_gacha& gacha) {
    const auto draws = DrawsOf(gacha);
    return draws ? draws->buy_count : 0;
}

BigInteger ElixirPriceOf(const Model::r_gacha& gacha) {
    BigInteger price = gacha.item_amount;
    for (int draws = BuyCountOf(gacha); draws > 0; --draws) price *= gacha.item_amount_glowth;
    return price;
}

DateTime NextFreeGacha(const Model::r_gacha& gacha) {
    const auto draws = DrawsOf(gacha);
    return draws ? draws->last_buy_time.AddHours(3) : DateTime();
}

BigInteger RewardMemoryStone(const Model::r_gacha& gacha) {
    return RandomSum(gacha.gacha_count, gacha.memory_min, gacha.memory_max);
}

Mileage MileageOf(int origin) {
    const auto isOfOrigin = [=](const auto& each) { return each.gacha_origin_id == origin; };
    const auto draws = FindFirst(Data().p_mileage_list, isOfOrigin);
    Model::List<Model::r_mileage> tiers = Data().r_mileage_list;
    std::ranges::sort(tiers, {}, [](const auto& tier) { return tier->mileage_id; });

    Mileage mileage{.count = draws ? draws->gacha_count : 0};
    for (const auto& tier : tiers) {
        if (!isOfOrigin(*tier)) continue;
        mileage.goal = tier->gacha_count;
        mileage.reward = tier->reward;
        if (FindFirst(Data().p_mileage_reward_list, &Model::p_mileage_reward::mileage_id, tier->mileage_id))
            continue;
        mileage.isClaimable = mileage.count >= mileage.goal;
        break;
    }
    return mileage;
}

float RateOfUnit(const Model::r_unit& unit, const Model::r_gacha& gacha) {
    const auto grades = FindFirst(Data().r_gacha_appear_list, &Model::r_gacha_appear::rare, unit.rare_type);
    if (!grades) return 0;
    return gacha.rare_appear[unit.rare_type - 1] * float(grades->rate[unit.grade - 1]) / 100;
}
