#pragma once

#include "server/Accounts.h"

namespace Server {

/// Gives a new player the tables that the game starts with, and an old one the tables, missions and stories
/// that are new in the game.
void GiveFirstRecords(Account& account, const Start& start);

} // namespace Server
