#pragma once

#include "core/state/ClickBlock.h"
#include "engine/ui/TextInput.h"
#include "shell/popups/PopupCtr.h"

#include <optional>

/// Asks before the player leaves the account. The popup stays open when its button is tapped.
class AccountConfirmCtr : public PopupCtr {
public:
    /// Title and text are keys. The action gets the button.
    void Ask(const char* title, const char* text, Callback<Object*> confirmed);

    void OnCreate() override;
};

/// Redeems a code, whose reward comes by mail.
class CouponPopupCtr : public PopupCtr {
public:
    void Open() override;

    void OnCreate() override;

private:
    void UseCoupon(Object* button);
    void OnCouponUsed(int result);

    WeakRef<TextInput> input;
};

/// Ties a guest's account to a Google account, with which the player signs in from then on.
class AccountLinkCtr : public PopupCtr {
public:
    void OnLinked(Callback<> callback) { onLinked = std::move(callback); }
    void ClickClose(Object*) override { Close(); }

    void OnCreate() override;

private:
    void ClickGoogleLoginBtn();
    void OnSignedIn();
    void OnAnswered(int result, const std::string& id);
    void End();

    Callback<> onLinked;
    std::optional<ClickBlock> linking;
};
