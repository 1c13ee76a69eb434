#pragma once

#include "core/model/Model.h"

#include <optional>

/// What a mission of the tutorial asks for. None for an unknown mission, which is never counted.
std::optional<State::TUTORIAL> QuestType(int tutorial_mission_id);

/// The player's progress in what this kind asks for, such as the hero's level; none for the kinds that count
/// events instead.
std::optional<int> CumulativeCount(State::TUTORIAL kind);

/// The mission that waits to be claimed, or else the first open one; none at the end of the tutorial.
std::shared_ptr<Model::p_tutorial_mission> CurrentTutorialMission();
