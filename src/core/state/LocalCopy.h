#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/PlayerItems.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

// Copies of records in the preferences, each under its name: {"p_stage":[{...}]}.

void SaveCopy(const std::string& name, const nlohmann::ordered_json& row);
/// Calls `use` with the copy, if there is one and it belongs to this player. A damaged one counts as none.
void ReadCopy(const std::string& name, int player_uid, const std::function<void(const Row&)>& use);

// Whether a copy differs from the server's record; false without a copy. Never called by the game, but agreed
// on with others.
bool StageCompare(const Model::p_stage& server, const Model::p_stage* stored);
bool AccountCompare(const Model::p_account& server, const Model::p_account* stored);
bool ItemCompare(const Model::p_item& server, const Model::p_item* stored);
bool InfoCompare(const Model::p_info& server, const Model::p_info* stored);
