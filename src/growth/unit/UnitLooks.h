#pragma once

#include "engine/motion/Skeleton.h"
#include "engine/ui/Table.h"

#include <string>

// How a unit looks, for the screens that show one.

/// Shows a unit at full size. A unit without such art borrows the first one's.
void ShowFullUnit(Skeleton& figure, int unit_id, bool isLinked);
/// What the names of a rarity's sprites end in, from "r" to "ss"; empty for an unknown one.
std::string RarityName(int rare_type);
/// Shows the first `grade` of the table's five stars.
void ShowStars(Table& stars, int grade);
