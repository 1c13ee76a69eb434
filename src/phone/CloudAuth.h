#pragma once

#include "engine/Object.h"

#include <optional>
#include <string>

/// Signs the player in with a Google account. The cloud service gives each account a lasting user id.
///
/// Here each data folder has one made-up account. "signIn" in "phone.json" may be
/// "ok", "cancelled" or "failed".
class CloudAuth : public Component {
public:
    struct User {
        std::string id; // a secret: whoever has it can sign in to the game server
        std::string email;
    };

    static CloudAuth& Ins();
    void OnCreate() override;

    /// Names the cloud project that this build belongs to. Does nothing here.
    void Configure(std::string_view /*webClientId*/) {}
    /// Calls back with whether there is a signed-in user now.
    void SignIn(Callback<bool> end);
    void SignOut();
    /// The signed-in user, also from an earlier run of the program; none after SignOut.
    std::optional<User> CurrentUser() const;

private:
    Routine Answer(Callback<bool> end);
};
