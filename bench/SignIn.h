#pragma once

#include "core/state/DataManager.h"
#include "engine/Preferences.h"
#include "tests/PostLogin.h"

/// Signs a new player in on a device of its own, as the start scene does.
inline void SignIn(const LocalServer& server) {
    Device::Open(server.folder.path);
    Preferences::Open(server.folder.path);
    static_cast<ReferenceData&>(Data()) = ReadReferenceDocument(
        Document(LocalServer::Post("api/Start/UpdateInitDataEX", Form::object())), false);
    PostLogin("player");
}
