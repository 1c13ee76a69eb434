#pragma once

#include "engine/motion/Skeleton.h"

/// Shows the hero in the present costume, at the size that fits the card of a tab.
void ShowOrvan(Skeleton& figure);

/// The sprite of an evolution's rank, from "rare_n" to "rare_sss"; beyond the last, "rare_n" again.
std::string RankSprite(int evolution);
