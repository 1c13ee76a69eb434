#pragma once

#include "core/model/ReferenceWorld.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Table.h"

// How a unit looks and speaks, for the screens that show one.

/// Shows a unit at full size. A unit without such art borrows the first one's.
void ShowFullUnit(Skeleton& figure, int unit_id, bool isLinked);
/// What the names of a rarity's sprites end in, from "r" to "ss"; empty for an unknown one.
std::string RarityName(int rare_type);
/// Shows the first `grade` of the table's five stars.
void ShowStars(Table& stars, int grade);

/// When a unit speaks: the values of r_voice's type.
enum class Occasion { Get = 1, General = 11, Greet = 15, Link = 16, Growth = 17, Equip = 20, Etc = 25 };
/// A random one of the unit's spoken lines for an occasion; none if it has none.
std::shared_ptr<Model::r_voice> PickVoice(int unit_id, Occasion occasion);
/// Lets a unit say one of its lines for an occasion, unless somebody is speaking.
void PlayVoice(int unit_id, Occasion occasion);
