/*
 * Runs the account page of the settings: it shows who is signed in and wires the buttons for
 * linking, coupons, terms, logging out and deleting the account. Both ways out of the account
 * first go through confirmPopup. Logging out then hands Logout to SettingCtr::Leave, which saves
 * before it makes the change, while a deletion sends its request first and clears the device only
 * when the answer is 1. Both share ForgetPlayer and end at the start scene.
 */
#include "boot/settings/AccountTabCtr.h"

#include "boot/LoginDataManager.h"
#include "boot/settings/PreferenceSwitch.h"
#include "boot/settings/SettingCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"
#include "phone/ServiceSettings.h"
#include "shell/popups/PF_Long_Text_PopupCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

#include <nlohmann/json.hpp>

COMPONENT(AccountTabCtr);

// No flag marks a guest: an account id equal to the device id is what counts as one. The label,
// the icon, the link button and the sign-out in Logout all depend on this comparison.
static bool IsGuest() { return LoginDataManager::Ins().accountID == LoginDataManager::Ins().deviceID; }

/// Deletes everything that the device has of this player, before another one signs in. Only an offline time
/// that isn't paid for yet stays: the account that it belongs to is saved with it.
static void ForgetPlayer() {
    Data().ClearGold();
    Data().ClearElixer();
    Data().SetGuildMissionMonsterKill(0);
    Preferences::DeleteAll("absence");
    // Comes after DeleteAll, or the options held in Data() would still be those of the player who
    // left.
    Data().ReadOptions();
}

void AccountTabCtr::OnCreate() {
    settings = object().GetInParents<SettingCtr>();
    settings->Bind(linkPopup, "LoginPanel_Google");
    Bind(labelLoginState, "ManagementBG/InfoBG/Label");
    Bind(linkButton, "ManagementBG/AccountLinkBtn");
    Bind(confirmPopup, "ConfirmPopup");
    Bind(couponPopup, "CouponPopup");
    BindClick(this, "ManagementBG/QuitButton", [](Object*) { AskToQuit(); });
    BindClickWithSound(this, "ManagementBG/LogoutButton", &AccountTabCtr::ClickLogout);
    BindClickWithSound(this, "ManagementBG/SecessButton", &AccountTabCtr::ClickSecession);
    BindClickWithSound(this, "ManagementBG/CouponButton", &AccountTabCtr::ClickUseCoupon);
    SetClick(*linkButton, {linkPopup.Get(), &ScreenCtr::Open});
    linkPopup->OnLinked({this, &AccountTabCtr::ShowLoginState});
    BindSwitchReset(*this, "Support");

    // The address is looked up at the tap and not while binding, so a setting that changes later
    // still counts.
    const auto bindPage = [this](const char* path, const char* setting) {
        BindClick(this, path, [=](Object*) { Device::OpenAddress(ServiceSettings().value(setting, "")); });
    };
    bindPage("ManagementBG/CenterButton", "helpDesk");
    bindPage("ManagementBG/CommunityButton", "community");
    BindClickWithSound(this, "ManagementBG/TermsButton",
                       [this](Object*) { OpenTerms(State::TERM_STATE::TERM); });
    BindClickWithSound(this, "ManagementBG/PolicyButton",
                       [this](Object*) { OpenTerms(State::TERM_STATE::PRIVACY); });
}

void AccountTabCtr::ShowLoginState() {
    const std::string who =
        IsGuest() ? "GUEST " + Message::GetMessage("COMMON_ACCOUNT") : LoginDataManager::Ins().email;
    labelLoginState->SetText(Message::GetMessage("LINK_MAIL") + who);
    Find<Sprite>("ManagementBG/InfoBG/Icon")->SetSprite(IsGuest() ? "account_guest" : "account_google");
    linkButton->SetActive(IsGuest());
}

void AccountTabCtr::OpenTerms(State::TERM_STATE which) {
    settings->Find<PF_Long_Text_PopupCtr>("PF_Long_Text_Popup")->OpenPopup(which);
}

void AccountTabCtr::ClickUseCoupon() { couponPopup->Open(); }

// ---- leaving the account

void AccountTabCtr::ClickLogout() {
    confirmPopup->Ask("MANAGEMENT_LOGOUT", "MANAGEMENT_LOGOUT2", {this, [this](Object*) {
                                                                      SoundManager::Click();
                                                                      // Logout is handed over, not called. Leave runs it
                                                                      // once SaveAndStop is through; any earlier, gold and
                                                                      // elixir would be cleared before they are saved.
                                                                      settings->Leave(Logout);
                                                                  }});
}

void AccountTabCtr::Logout() {
    if (!IsGuest()) LoginDataManager::Ins().SignOut();
    ForgetPlayer();
    // These values are written after ForgetPlayer, whose DeleteAll would otherwise remove them
    // again.
    Preferences::SetText("loginType", "");
    Preferences::SetText("account_id", "");
    Preferences::SetInt("loginServer", 0);
    Preferences::SetInt("SETTING_FPS", 60);
    Preferences::SetInt("PrivacyTerm", 1);
}

void AccountTabCtr::ClickSecession() {
    confirmPopup->Ask("MANAGEMENT_SECESSION", "MANAGEMENT_SECESSION2", {this, &AccountTabCtr::Secession});
}

// Doesn't go through Leave as a logout does: nothing is saved for an account that is about to go,
// and the device keeps its data until OnDeleted gets the answer.
void AccountTabCtr::Secession(Object* button) {
    DataUpdateManager::Ins().AccountSecession(DisableButtonUntil(*button, this, &AccountTabCtr::OnDeleted));
}

void AccountTabCtr::OnDeleted(int result) {
    // Any other result leaves the player signed in, with the settings open and the device's data
    // untouched.
    if (result != 1) return;
    ForgetPlayer();
    settings->BackToStart();
}
