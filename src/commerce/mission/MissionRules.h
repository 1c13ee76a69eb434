#pragma once

#include "core/model/Model.h"
#include "core/model/RuleIds.h"

/// A mission's target: "12" without a unit, "12.0a" to "12.0o" with the units 1 to 15.
std::string GetMissionTargetCount(int target, int unit);

/// The level of a mission that its row shows: the lowest that can be claimed, else the lowest that is open,
/// else the highest. None when the player doesn't have the mission.
std::shared_ptr<Model::p_mission> ShownMissionLevel(const Model::List<Model::p_mission>& missions,
                                                    int mission_id);

bool HasMissionReward(Model::MISSION_TYPE type);
