#pragma once

#include "server/Accounts.h"

// Who may read and write what in the chat. A player's id is public, so a login gives the game a secret pass,
// which it sends with every request to the chat service.
namespace Server {

/// The player's pass for the chat service, the same at every login.
std::string ChatPass(Account& player);

/// The player with this pass. Throws a ChatService::Refusal for a pass that no login has given.
Account& HolderOf(Accounts& accounts, const std::string& pass);

/// Throws a ChatService::Refusal for what the player may not do. From a poll, it only removes the channels
/// that are closed to the player, whose game may not know yet of an expulsion.
void CheckChatRequest(Account& player, const std::string& operation, Json& form);

} // namespace Server
