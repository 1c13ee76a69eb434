#pragma once

#include "core/model/Model.h"

/// Whether a gift box is due after this many kills. The number of boxes a day is limited, and the global
/// edition has none at all.
bool IsGiftDue(int kills);

/// The gift for a roll from 1 to 100; none if the chances of all gifts add up to less than that.
std::shared_ptr<Model::r_gift_list> RollGift(int roll);
/// How much of its item a gift gives. Gold and essence grow with the player.
BigInteger GiftCount(const Model::r_gift_list& gift);
