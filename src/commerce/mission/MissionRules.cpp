#include "commerce/mission/MissionRules.h"

#include "core/state/DataManager.h"

#include <algorithm>

std::string GetMissionTargetCount(int target, int unit) {
    const std::string digits = std::to_string(target);
    return unit >= 1 && unit <= 15 ? digits + ".0" + char('a' + unit - 1) : digits;
}

std::shared_ptr<Model::p_mission> ShownMissionLevel(const Model::List<Model::p_mission>& missions,
                                                    int mission_id) {
    const auto rank = [](const Model::p_mission& mission) {
        if (mission.get_reward == Model::REWARD_STATE::COMPLETE) return std::pair(0, mission.mission_level);
        if (mission.get_reward == Model::REWARD_STATE::INCOMPLETE) return std::pair(1, mission.mission_level);
        return std::pair(2, -mission.mission_level);
    };
    std::shared_ptr<Model::p_mission> shown;
    for (const auto& mission : missions)
        if (mission->mission_id == mission_id && (!shown || rank(*mission) < rank(*shown))) shown = mission;
    return shown;
}

bool HasMissionReward(Model::MISSION_TYPE type) {
    return std::ranges::any_of(Data().p_mission_list, [=](const auto& mission) {
        return mission->mission_type == type && mission->get_reward == Model::REWARD_STATE::COMPLETE;
    });
}
