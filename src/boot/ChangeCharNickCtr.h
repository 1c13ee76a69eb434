#pragma once

#include "engine/motion/Skeleton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "shell/popups/PopupCtr.h"

#include <array>
#include <string>

/// The choice of the player's character and nickname: free for a new player, who can't go on without it;
/// later each change costs diamonds. There are two panels, each with another one for the confirmation.
class ChangeCharNickCtr : public ScreenCtr {
public:
    void OnCreate() override;
    /// Lets a new player choose. The battle waits until there is a nickname.
    void Init() override;
    void CharPopUpSetting(bool first);
    void NickPopUpSetting(bool first);

private:
    enum Character { Left, Right, None }; // as the account's gender

    /// Switches between the free first choice and a paid change, which have titles and buttons of their own.
    void SetFirst(bool first);
    /// Shows one of the panels, or none. The back key does what the panel's close button does.
    void ShowPanel(const Object* shown);
    /// Returns to the previous panel.
    void ClickClose(Object* button);

    // ---- character
    void ClickUnitChar(Character character);
    void Select(Character character);
    void ClickSelect();
    void ClickChangeChar();
    void UpdateGender(Object* button);
    void OnGenderChanged(int result);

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
    void OnCreated(int result);
    void UpdateNickname(Object* button);
    void OnNicknameChanged(int result, bool isSameOpening);

    bool first_ = false;
    Character selectedGender = None;
    bool isNameAvailable_ = false; // what the server has answered about the entered name
    std::string nicknameBefore_;
    std::unique_ptr<Opening> nickOpening;

    WeakRef<Object> charPopup;
    WeakRef<Object> charConfirm;
    WeakRef<Object> nickPopup;
    WeakRef<Object> nickConfirm;
    std::array<WeakRef<Object>, 2> characters;
    WeakRef<TextInput> input;
    WeakRef<Label> labelError;
    WeakRef<Object> land;
    WeakRef<Skeleton> hero;
};
