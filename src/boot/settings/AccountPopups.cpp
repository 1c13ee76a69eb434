/*
 * Runs three popups around the account: a question whose words and action come from the caller,
 * the use of a coupon, and the link to a Google account. Linking is a chain of callbacks: sign
 * out, sign in, send the new id to the server, and store it once the answer is 1. `linking` is set
 * when the chain starts, and End clears it whatever the server answers.
 */
#include "boot/settings/AccountPopups.h"

#include "boot/LoginDataManager.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"
#include "phone/CloudAuth.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

#include <map>

COMPONENT(AccountConfirmCtr);
COMPONENT(CouponPopupCtr);
COMPONENT(AccountLinkCtr);

// ---- the question

void AccountConfirmCtr::OnCreate() {
    BindClick(this, "Popup/CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "BlackBG", &PopupCtr::ClickClose);
}

void AccountConfirmCtr::Ask(const char* title, const char* text, Callback<Object*> confirmed) {
    Find<Label>("Popup/Title")->SetText(Message::GetMessage(title));
    Find<Label>("Popup/Label")->SetText(Message::GetMessage(text));
    // Set with each question, so that the button runs the action of the current caller.
    SetClick(*Find("Popup/ConfirmButton"), std::move(confirmed));
    Open();
}

// ---- coupons

void CouponPopupCtr::OnCreate() {
    Bind(input, "Popup/Input");
    BindClick(this, "Popup/ConfirmButton", &CouponPopupCtr::UseCoupon);
    BindClick(this, "Popup/CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "BlackBG", &PopupCtr::ClickClose);
}

void CouponPopupCtr::Open() {
    input->SetValue("");
    input->Find<Label>("Label")->SetText(Message::GetMessage("COUPON_ENTER_CODE2"));
    PopupCtr::Open();
}

void CouponPopupCtr::UseCoupon(Object* button) {
    SoundManager::Click();
    if (input->Value().empty()) return;
    // `opening` stands for this showing of the popup. If the player has closed it and opened it
    // again before the answer comes, the new one stays open. The result is reported in either
    // case.
    const auto used = [this, opening = ThisOpening()](int result) {
        if (opening) Close();
        OnCouponUsed(result);
    };
    DataUpdateManager::Ins().UseCoupon(input->Value(), DisableButtonUntil(*button, this, used));
}

void CouponPopupCtr::OnCouponUsed(int result) {
    static const std::map<int, const char*> messages = {
        {1, "COMMON_SEND_REWARD"}, {0, "COMMON_REQUEST_FAILED"}, {-1, "COUPON_ALERT_01"},
        {-2, "COUPON_ALERT_02"},   {-3, "COUPON_ALERT_03"},      {-4, "COUPON_ALERT_04"},
        {-5, "COUPON_ALERT_05"}};
    if (result == 1) hooks.mailArrived();
    // An answer outside 1 to -5 has no entry and shows no message.
    if (const auto message = messages.find(result); message != messages.end()) ShowMessage(message->second);
}

// ---- the link

void AccountLinkCtr::OnCreate() {
    BindClick(this, "LoginPopup/BlackBG", &AccountLinkCtr::ClickClose);
    BindClick(this, "LoginPopup/CloseButton", &AccountLinkCtr::ClickClose);
    BindClick(this, "LoginPopup/btnGoogle", &AccountLinkCtr::ClickGoogleLoginBtn);
}

void AccountLinkCtr::ClickGoogleLoginBtn() {
    linking.emplace();
    LoginDataManager::Ins().SignOut(); // so that the player is asked which account it shall be
    LoginDataManager::Ins().OnSignIn({this, &AccountLinkCtr::OnSignedIn}, {this, &AccountLinkCtr::End});
}

void AccountLinkCtr::OnSignedIn() {
    // The id is copied and handed on to the answer, so the one stored is the one the server was
    // asked about, even if the signed-in user changes meanwhile.
    const std::string id = CloudAuth::Ins().CurrentUser()->id;
    DataUpdateManager::Ins().AccountLink(id, {this, [this, id](int result) { OnAnswered(result, id); }});
}

void AccountLinkCtr::OnAnswered(int result, const std::string& id) {
    // Comes before the result is examined, so that the popup closes on failure too and ahead of
    // either message.
    End();
    if (result != 1) {
        const bool isTaken = result == -1 || result == -2;
        ShowMessage(isTaken ? "ACCOUNT_LINK_FAIL_2" : "ACCOUNT_LINK_FAIL_TITLE");
        return;
    }
    // Reached only after an answer of 1: a refused link leaves the preferences and the account in
    // memory as they were.
    Preferences::SetText("loginType", Message::loginGoogle);
    Preferences::SetText("account_id", id);
    Preferences::SetText("old_account_id", id); // the next login is the same player's: the missions count on
    Data().p_account->account_id = LoginDataManager::Ins().accountID = id;
    // Runs after the id has been stored everywhere, so the callback already finds the new one.
    onLinked();
    ShowMessage("ACCOUNT_LINK_SUCCESS");
}

void AccountLinkCtr::End() {
    linking.reset();
    Close();
}
