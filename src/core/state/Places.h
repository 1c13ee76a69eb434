#pragma once

#include "core/model/Model.h"

#include <string>

/// In the player's language; empty for an unknown one.
std::string ContinentName(int continent_id);
/// By the id that counts across all continents; none for an unknown one.
std::shared_ptr<Model::r_stage> ChapterWithId(int chapter_id);
