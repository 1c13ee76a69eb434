#pragma once

#include "core/model/Model.h"

#include <string>

/// The continent's name in the player's language; empty for an unknown continent.
std::string ContinentName(int continent_id);
/// "Chapter 3" and "Stage 7", each with its number where the player's language puts it.
std::string ChapterName(int chapter);
std::string StageName(int stage);
/// "Stage 7 · 5/10": the stage, and how many of its waves before the boss are done. Shows "∞" for these where
/// the stage repeats without its boss.
std::string StageLine(const Model::p_stage& position, int field, int fields);

/// The chapter with this number in its continent; none for an unknown one.
std::shared_ptr<Model::r_stage> ChapterAt(int continent_id, int chapter);
/// The chapter with this id, which counts across all continents; none for an unknown id.
std::shared_ptr<Model::r_stage> ChapterWithId(int chapter_id);
