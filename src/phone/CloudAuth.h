#pragma once

#include "engine/Object.h"

#include <optional>
#include <string>

/// Signing in with a Google account, which the cloud turns into a lasting user.
///
/// Here one made-up account stands for all; it stays the same on this machine. Answers of "signIn": "ok",
/// "cancelled", "failed".
class CloudAuth : public Component {
public:
    struct User {
        std::string id; // opens the account on the game server: a secret
        std::string email;
    };

    static CloudAuth& Ins();
    void OnCreate() override;

    /// Names the cloud project that this build belongs to. The made-up account is the same for all of them.
    void Configure(std::string_view /*webClientId*/) {}
    /// Calls back with whether there is a signed-in user now.
    void SignIn(Call<bool> end);
    void SignOut();
    /// Whoever signed in last, also before the program was started.
    std::optional<User> CurrentUser() const;

private:
    Routine Answer(Call<bool> end);
};
