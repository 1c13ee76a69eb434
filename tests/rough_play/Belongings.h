#pragma once

#include "server/Accounts.h"

/// What a player has, each row under a name such as "p_unit 730101".
using Belongings = std::map<std::string, Server::Json>;

Belongings ShownByTheGame();
/// The same rows as the server keeps them, with other columns here and there.
Belongings StoredIn(Server::Account& account);

/// The names of the rows that differ, or that only one of the two has.
std::set<std::string> Differences(const Belongings& some, const Belongings& others);
