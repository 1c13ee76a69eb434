#pragma once

#include "server/Accounts.h"

// What players see of each other, and the sample players that a new server starts with.
namespace Server {

/// Creates the sample players and guilds that aren't there yet: a single player needs rivals and companions.
void Populate(Account& shared);
bool IsSample(Account& player);

/// The account as others may see it.
Json Profile(Account& player);
/// The costume that the player wears, in the cut of the player's gender.
Json WornCostume(Account& player);

} // namespace Server
