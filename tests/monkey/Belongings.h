#pragma once

#include "server/Accounts.h"

/// The player's records, each row under a name such as "p_unit 111001".
using Belongings = std::map<std::string, Server::Json>;

/// What the game shows, with or without the tables that a new day changes.
Belongings ShownByTheGame(bool withDaily);

/// The names of the rows that differ, or that only one of the two has.
std::set<std::string> Differences(const Belongings& some, const Belongings& others);
