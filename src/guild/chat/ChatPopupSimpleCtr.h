#pragma once

#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"

/// Asks before a player is blocked or unblocked.
class ChatPopupSimpleCtr : public PopupCtr {
public:
    /// The confirm button leaves it open: `btnFunc` closes it when the server has answered.
    void OpenPopup(const std::string& txt, Call<Object*> btnFunc);

    void OnCreate() override;

private:
    Ref<Label> txtLabel;
    Ref<Object> btn;
};
