#pragma once

#include "server/Accounts.h"

// Who may say and hear what in the chat. A player's id is public, so a login gives the game a secret pass,
// which it shows with every request to the chat service.
namespace Server {

/// The same at every login.
std::string ChatPass(Account& player);

/// Throws a ChatService::Refusal for a pass that no login has given.
Account& HolderOf(Accounts& accounts, const std::string& pass);

/// Throws a ChatService::Refusal for what the player may not ask. A poll only loses the channels that are
/// closed to its sender, whose game may not know yet of an expulsion.
void CheckChatRequest(Account& player, const std::string& operation, Json& form);

} // namespace Server
