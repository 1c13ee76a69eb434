#pragma once

#include "engine/Object.h"

#include <string>

/// The account that is signed in, and the service that signs it in. The ids open the player's account: never
/// show or log them.
class LoginDataManager : public Component {
public:
    static LoginDataManager& Ins();
    void OnCreate() override;

    /// Sets the services up, once.
    void init();
    /// Signs in with a Google account. `action` runs after a success, `endAction` after a failure.
    void OnSignIn(Callback<> action, Callback<> endAction);
    void SignOut();

    std::string deviceID;  // the current login's password
    std::string accountID; // the current login's account; the same for a guest
    std::string email;
    std::string email_sub;

private:
    bool configured = false;
};
