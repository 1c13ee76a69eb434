#pragma once

#include "core/model/Model.h"

#include <optional>

/// What a mission of the tutorial asks for. One without a kind is never counted.
std::optional<State::TUTORIAL> QuestType(int tutorial_mission_id);

/// How far the player has come in what this kind asks for; none for the kinds that add up events instead.
std::optional<int> CumulativeCount(State::TUTORIAL kind);

/// The mission that waits to be claimed, or else the first open one; none at the end of the tutorial.
std::shared_ptr<Model::p_tutorial_mission> CurrentTutorialMission();
