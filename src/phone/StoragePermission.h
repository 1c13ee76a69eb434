#pragma once

#include "engine/Object.h"

/// The system's permission to read the device's storage, and the dialog that asks for it.
///
/// Here nothing needs it, so it counts as granted. Other answers of "permission": "allow" and "refuse" ask
/// first, and "asking" leaves the dialog open until the answer changes.
class StoragePermission : public Component {
public:
    static StoragePermission& Ins();
    void OnCreate() override;

    bool Granted() const;
    /// Opens the dialog. When it closes the game has the focus again, which `focus` is told.
    void Ask(Call<> focus);

private:
    Routine Answer(Call<> focus);

    bool granted_ = false;
};
