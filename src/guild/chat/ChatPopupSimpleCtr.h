#pragma once

#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"

/// Asks before a player is blocked or unblocked.
class ChatPopupSimpleCtr : public PopupCtr {
public:
    /// Shows a question. The confirm button runs `btnFunc` and leaves the popup open; `btnFunc` has to close
    /// it when the server has answered.
    void OpenPopup(const std::string& txt, Callback<Object*> btnFunc);

    void OnCreate() override;

private:
    WeakRef<Label> txtLabel;
    WeakRef<Object> btn;
};
