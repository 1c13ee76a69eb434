#include "server/Calls.h"

// Guilds: who is in them, and who runs them.
namespace Server {

static void GuildDataGet(Account& account, const Json&, Reply& reply) { SendGuild(account, reply); }

static const Endpoints endpoints = {{"api/Guild/GuildDataGetEX", GuildDataGet}};

} // namespace Server
