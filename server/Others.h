#pragma once

#include "server/Accounts.h"

// What players see of each other, and the company that a new server starts with.
namespace Server {

/// Sample players and their guilds, so that one player alone has rivals and companions. Only once.
void Populate(Account& everybody);
bool IsSample(Account& player);

/// The account as others may see it.
Json Profile(Account& player);
/// The costume that the player wears, in the cut of the player's gender.
Json WornCostume(Account& player);

} // namespace Server
