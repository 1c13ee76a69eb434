#pragma once

#include "LocalServer.h"
#include "boot/LoginReply.h"
#include "engine/Device.h"

/// Signs the player with this account id in, without the start scene.
inline void PostLogin(const std::string& id) {
    const Form form = {{"account_id", id},  {"pw", Device::ShortId()}, {"store_type", "PLAYSTORE"},
                       {"login_server", 1}, {"deviceModel", "test"},   {"language", "en"}};
    ApplyLoginReply(Document(LocalServer::Post("api/Start/CheckPlayerLoginEX", form)), id);
    Data().p_account->nickname = "Mira"; // else the main scene first asks for a name
}
