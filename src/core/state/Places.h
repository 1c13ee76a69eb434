#pragma once

#include "core/model/Model.h"

#include <string>

/// In the player's language; empty for an unknown one.
std::string ContinentName(int continent_id);
/// "Chapter 3" and "Stage 7", each with its number where the player's language puts it.
std::string ChapterName(int chapter);
std::string StageName(int stage);
/// "Stage 7 · 5/10": how far the battle is on its way to the boss. Without a boss to come the way is endless.
std::string StageLine(const Model::p_stage& position, int field, int fields);

/// By the id that counts across all continents; none for an unknown one.
std::shared_ptr<Model::r_stage> ChapterWithId(int chapter_id);
