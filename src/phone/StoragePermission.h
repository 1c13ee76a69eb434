#pragma once

#include "engine/Object.h"

/// The system's permission to read the device's storage, and the dialog that asks for it.
///
/// Here nothing needs it, so it counts as granted. "permission" in "phone.json" makes the game ask for it. It
/// may be "allow", "refuse" or "asking" (the player leaves the dialog open).
class StoragePermission : public Component {
public:
    static StoragePermission& Ins();
    void OnCreate() override;

    bool Granted() const;
    /// Opens the dialog. `focus` is called when it closes and the game has the focus again.
    void Ask(Callback<> focus);

private:
    Routine Answer(Callback<> focus);

    bool granted_ = false;
};
