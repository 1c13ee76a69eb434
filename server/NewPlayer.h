#pragma once

#include "server/Accounts.h"

namespace Server {

/// Gives a new player what the game starts with, and an old one the tables that have come since.
void GiveFirstRecords(Account& account, const Start& start);

} // namespace Server
