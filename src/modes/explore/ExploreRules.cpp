#include "modes/explore/ExploreRules.h"

#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "engine/Random.h"

#include <algorithm>
#include <cmath>

namespace {

/// Values of r_explore::reward_type.
enum RewardType { MemoryStones = 1, FrogCoins, BonusBox, BonusCake };

const Model::r_explore& Weights(RewardType type) {
    return *FindOne(Data().r_explore_list, &Model::r_explore::reward_type, type);
}

int ExploreMinutes(int timeType) { return Weights(MemoryStones).time[timeType]; }

} // namespace

std::string ExploreTitle(int exploreType) {
    if (exploreType == AttackExplore) return Message::GetMessage("ATTACK_EXPLORE");
    return Message::GetMessage(exploreType == DefenceExplore ? "DEFFENCE_EXPLORE" : "HYBRID_EXPLORE");
}

bool IsExploreBuffOn() { return Data().p_buff->explore_buff >= ServerNow(); }

int ExploreSeconds(int timeType) {
    constexpr float buffCut = 25;
    const float cut = PercentOf(State::OPTION::EXPLORE_TIME_DOWN) + (IsExploreBuffOn() ? buffCut : 0);
    const float saved = cut * 0.01f;
    return std::max(int(std::ceil((1 - saved) * float(ExploreMinutes(timeType) * 60))), 0);
}

int ExploreTimeType(int minutes, int otherwise) {
    for (int timeType = 0; timeType < exploreTimeTypes; ++timeType)
        if (ExploreMinutes(timeType) == minutes) return timeType;
    return otherwise;
}

std::string ExploreName(int timeType) {
    return Message::GetMessage("EXPLORE_NAME" + std::to_string(timeType + 1));
}

ExploreReward ExploreBaseReward(int rare_type, int level, int timeType) {
    constexpr int minutesPerCoin = 600;
    const Model::r_explore& stones = Weights(MemoryStones);
    const int minutes = ExploreMinutes(timeType);
    const float unit = stones.rare_weight[rare_type - 1] * float(rare_type) * float(stones.lv_weight * level);
    const float time = stones.time_weight[timeType] * float(minutes / 60);
    const Num::Percent raise(Common::OptionValueSum(State::OPTION::EXPLORE_TIME_ADD_MEMORYSTONE));
    return {Num::MultiplyFloor(int64_t(std::llrint(unit * time)), raise), // a half is rounded to even
            int(Weights(FrogCoins).rare_weight[rare_type - 1] + float(minutes / minutesPerCoin))};
}

ExploreBonus ExploreBonusFor(int timeType, int chance, int kind) {
    if (float(chance) * 0.01f > PercentOf(State::OPTION::EXPLORE_TIME_ADDREWARD_APPEAR) + 1) return {};
    const bool isBox = kind <= 50;
    return {isBox ? Item::MemoryChest : Item::FrogCake,
            int(std::lrint(Weights(isBox ? BonusBox : BonusCake).time_weight[timeType]))};
}

ExploreBonus PickExploreBonus(int timeType) {
    return ExploreBonusFor(timeType, Random(1, 10'000), Random(1, 100));
}

Model::List<Model::r_unit> ExploreCandidates(int exploreType, const std::vector<int>& unitsInSlots) {
    const bool takesAnyClass = exploreType != AttackExplore && exploreType != DefenceExplore;
    Model::List<Model::r_unit> units;
    for (const auto& unit : Data().r_unit_list) {
        const auto owned = Data().p_unit_list.Find(unit->unit_id);
        if (!owned || owned->is_join != Model::UnitFree || std::ranges::count(unitsInSlots, unit->unit_id))
            continue;
        if (takesAnyClass || unit->unit_class == exploreType) units.push_back(unit);
    }
    std::ranges::stable_sort(units, std::greater(),
                             [](const auto& unit) { return std::pair(unit->rare_type, unit->grade); });
    return units;
}
