#pragma once

#include "boot/LoginReply.h"
#include "core/state/DataManager.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "tests/LocalServer.h"

/// Signs a new player in on a device of its own, as the start scene does.
inline void SignIn(const LocalServer& server) {
    Device::Open(server.folder.path);
    Preferences::Open(server.folder.path);
    static_cast<ReferenceData&>(Data()) = ReadReferenceDocument(
        Document(LocalServer::Post("api/Start/UpdateInitDataEX", Form::object())), false);
    const Form form = {{"account_id", "player"}, {"pw", Device::ShortId()}, {"store_type", "PLAYSTORE"},
                       {"login_server", 1},      {"deviceModel", "test"},   {"language", "en"}};
    ApplyLoginReply(Document(LocalServer::Post("api/Start/CheckPlayerLoginEX", form)), "player");
    Data().p_account->nickname = "Ember"; // else the main scene first asks for a name
}
