#pragma once

#include "core/model/ReferenceWorld.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Table.h"

// How a unit looks and sounds, for the screens that present one.

/// Lets it stand there at full size. One that has no such art borrows the first unit's.
void ShowFullUnit(Skeleton& figure, int unit_id, bool isLinked);
/// What the names of a rarity's sprites end in, from "r" to "ss"; empty for an unknown one.
std::string RarityName(int rare_type);
/// Shows so many of the table's first five children.
void ShowStars(Table& stars, int grade);

/// When a unit speaks: the values of r_voice's type.
enum class Occasion { Get = 1, General = 11, Greet = 15, Link = 16, Growth = 17, Equip = 20, Etc = 25 };
/// One of its lines for that, by chance; none if it has none.
std::shared_ptr<Model::r_voice> PickVoice(int unit_id, Occasion occasion);
/// Lets it say such a line, unless somebody is speaking.
void PlayVoice(int unit_id, Occasion occasion);
