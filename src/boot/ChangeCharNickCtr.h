#pragma once

#include "engine/motion/Skeleton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "shell/ScreenCtr.h"

#include <array>
#include <string>

/// Choice of the player's character and nickname. A new player makes both for free and can't go on without;
/// later each change is paid with diamonds. Two panels, each with one that asks for confirmation.
class ChangeCharNickCtr : public ScreenCtr {
public:
    /// Lets a new player choose. The battle waits until there is a nickname.
    void Init() override;
    void CharPopUpSetting(bool first);
    void NickPopUpSetting(bool first);

private:
    enum Character { Left, Right, None }; // as the account's gender

    void UISetting();

    // ---- character
    void ClickUnitChar(Object* character);
    void Select(Character character);
    void ClickChangeCharBtn(Object* button);
    void GenderChanged(int result);

    // ---- nickname
    void InputClick();
    void InputChange();
    void InputSubmit();
    void NicknameChecked(int result);
    void ShowError(const char* key, Color color);
    void HideError();
    void ShowNickButtons();
    void ClickChangeNickBtn(Object* button);
    void NickConfirmPopUpSetting();
    void Created(int result);
    void NicknameChanged(int result);

    // ---- closing
    void ClickCloseBtn(Object* button);
    void CloseAll();
    void CloseCharPopup();
    void CloseCharConfirmPopup();
    void CloseNickPopup();
    void CloseNickConfirmPopup();

    bool first_ = false; // the free choice
    Character selectedGender = None;
    bool usable_ = false; // the server has found the name as it stands free
    std::string nicknameBefore_;

    Ref<Object> charPopup;
    Ref<Object> charConfirm;
    Ref<Object> nickPopup;
    Ref<Object> nickConfirm;
    std::array<Ref<Object>, 2> characters;
    Ref<TextInput> input;
    Ref<Label> labelError;
    float keyboardLift_ = 0;
};
