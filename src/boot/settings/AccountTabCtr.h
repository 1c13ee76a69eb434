#pragma once

#include "boot/settings/AccountPopups.h"
#include "core/state/State.h"

class SettingCtr;

/// Who is signed in, what can be done with the account, and which notifications the player wants.
class AccountTabCtr : public Component {
public:
    void OnCreate() override;
    void OnShow() override { ShowLoginState(); }

private:
    void ShowLoginState();
    void OpenTerms(State::TERM_STATE which);
    void ClickUseCoupon();

    void ClickLogout();
    static void Logout();
    void ClickSecession();
    void Secession(Object* button);
    void OnDeleted(int result);

    WeakRef<SettingCtr> settings;
    WeakRef<Label> labelLoginState;
    WeakRef<Object> linkButton;
    WeakRef<AccountConfirmCtr> confirmPopup;
    WeakRef<CouponPopupCtr> couponPopup;
    WeakRef<AccountLinkCtr> linkPopup;
};
