#pragma once

#include "engine/ui/TextInput.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/LitButton.h"
#include "shell/widgets/Waiting.h"

/// Edits the text with which the player's profile greets others.
class IntroPopupCtr : public PopupCtr {
public:
    /// `saved` runs when the server has saved a new text.
    void OpenPopup(Call<> saved);
    /// Closes the popup, unless the text is being saved.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void introOnChange();
    void SwitchButton(bool on);
    void ClickIntroBtn();
    void Saved(int result);

    Ref<TextInput> input;
    Ref<Label> badTxt;
    Ref<LitButton> confirmButton;

    bool isOk = false; // the text typed last may be shown
    UnderWay commu;
    Call<> endAction;
};
