#pragma once

#include "engine/ui/TextInput.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TwoStateButton.h"
#include "shell/widgets/Waiting.h"

/// Edits the text with which the player's profile greets others.
class IntroPopupCtr : public PopupCtr {
public:
    /// `saved` runs when the server has saved a new text.
    void OpenPopup(Callback<> saved);
    /// Closes the popup, unless the text is being saved.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void introOnChange();
    void SwitchButton(bool on);
    void ClickIntroBtn();
    void OnSaved(int result);

    WeakRef<TextInput> input;
    WeakRef<Label> badTxt;
    WeakRef<TwoStateButton> confirmButton;

    bool isOk = false; // the text typed last may be shown
    Pending commu;
    Callback<> endAction;
};
