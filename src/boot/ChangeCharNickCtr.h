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
    void OnCreate() override;
    /// Lets a new player choose. The battle waits until there is a nickname.
    void Init() override;
    void CharPopUpSetting(bool first);
    void NickPopUpSetting(bool first);

private:
    enum Character { Left, Right, None }; // as the account's gender

    /// Whether it is the free choice. The titles and buttons of one way take the place of the other's.
    void SetFirst(bool first);
    /// One at a time, or none. The back key does what its close button does.
    void ShowPanel(const Object* shown);
    /// Leads back to the panel before.
    void ClickClose(Object* button);

    // ---- character
    void ClickUnitChar(Character character);
    void Select(Character character);
    void ClickSelect();
    void ClickChangeChar();
    void UpdateGender(Object* button);
    void GenderChanged(int result);

    // ---- nickname
    void InputClick();
    void InputChange();
    void InputSubmit();
    void NicknameChecked(int result);
    void ShowError(const char* key, Color color);
    void HideError();
    void ShowNickButtons();
    void ClickTakeName();
    void SetNicknameGender(Object* button);
    void Created(int result);
    void UpdateNickname(Object* button);
    void NicknameChanged(int result);

    bool first_ = false;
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
    Ref<Object> land;
    Ref<Skeleton> hero;
};
