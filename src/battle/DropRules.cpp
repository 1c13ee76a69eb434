#include "battle/DropRules.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"

std::shared_ptr<Model::r_offline_reward> RollDrop(int luck, int which) {
    constexpr int battleKill = 1; // a drop_type
    const DataManager& data = Data();
    const auto rate = FindFirst(data.r_drop_rate_list, &Model::r_drop_rate::drop_type, battleKill);
    if (!rate || float(luck) * 0.1f > rate->drop_rate) return {};
    float sum = 0;
    return FindFirst(data.r_offline_reward_list, [&](const Model::r_offline_reward& each) {
        sum += each.percentage;
        return sum >= float(which) * 0.01f;
    });
}
