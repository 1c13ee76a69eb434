#pragma once

#include "engine/Object.h"

/// Explains why the game needs the device's storage, and asks for the permission. Without it the game ends.
class PF_PermissionCtr : public Component {
public:
    /// `action` runs once the permission is there.
    void init(Callback<> action);

private:
    Routine PermissionCheck();
    void OnFocus();
    Routine CoNextStep();
    void Granted();

    Callback<> action_;
    bool isOpen = false; // the system has been asked
    bool next_ = false;
};
