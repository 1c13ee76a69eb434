#pragma once

#include "engine/motion/Skeleton.h"

/// Lets the hero stand on the card of a tab, in the costume that the player wears.
void ShowOrvan(Skeleton& figure);

/// The sprite of an evolution's rank, from "rare_n" to "rare_sss"; the first again beyond the last.
std::string RankSprite(int evolution);
