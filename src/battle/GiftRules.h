#pragma once

#include "core/model/Model.h"

/// Whether a gift box may come after so many kills. There are only so many a day, and none in the global
/// edition.
bool IsGiftDue(int kills);

/// The gift that a roll from 1 to 100 draws; none beyond the end of the list.
std::shared_ptr<Model::r_gift_list> DrawGift(int roll);
/// How much of its item a gift gives. Gold and some others grow with the player.
BigInteger GiftCount(const Model::r_gift_list& gift);
