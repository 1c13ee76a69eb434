#pragma once

#include "core/state/ClickBlock.h"
#include "engine/ui/TextInput.h"
#include "shell/popups/PopupCtr.h"

#include <optional>

/// Asks before the player leaves the account. The popup stays open when its button is tapped.
class AccountConfirmCtr : public PopupCtr {
public:
    /// Title and text are keys. The action gets the button.
    void Ask(const char* title, const char* text, Call<Object*> confirmed);

    void OnCreate() override;
};

/// Redeems a code, whose reward comes by mail.
class CouponPopupCtr : public PopupCtr {
public:
    void Open() override;

    void OnCreate() override;

private:
    void UseCoupon(Object* button);
    void CouponUsed(int result);

    Ref<TextInput> input;
};

/// Ties a guest's account to a Google account, with which the player signs in from then on.
class AccountLinkCtr : public PopupCtr {
public:
    void OnLinked(Call<> call) { onLinked = std::move(call); }
    void ClickClose(Object*) override { Close(); }

    void OnCreate() override;

private:
    void ClickGoogleLoginBtn();
    void SignedIn();
    void Answered(int result, const std::string& id);
    void End();

    Call<> onLinked;
    std::optional<ClickBlock> linking;
};
