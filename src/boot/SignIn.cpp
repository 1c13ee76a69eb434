// The start scene's sign-in: as a guest, whose account belongs to this device, or with a Google account.

#include "boot/LoginDataManager.h"
#include "boot/StartSceneManager.h"
#include "core/state/Message.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "phone/CloudAuth.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"

void StartSceneManager::ClickLoginBtn(Object* button) {
    SoundManager::Click();
    SetButtonsTouchable(false);
    loginType = button->name == "btnGoogle" ? Message::loginGoogle : Message::loginGuest;
    LoginProcess();
}

void StartSceneManager::SetButtonsTouchable(bool touchable) {
    for (const char* button : {"btnGoogle", "btnGuest"}) SetTouchable(*loginAndroid->Find(button), touchable);
}

void StartSceneManager::LoginEnd() {
    isLogin = false;
    SetButtonsTouchable(true);
}

void StartSceneManager::LoginProcess() {
    if (std::exchange(isLogin, true)) return;
    const Callback<> end{this, &StartSceneManager::LoginEnd};
    if (loginType == Message::loginGoogle)
        return LoginDataManager::Ins().OnSignIn({this, &StartSceneManager::OnClickLoginBtn}, end);

    const std::string caution = Message::GetMessage("GUEST_LOGIN_CAUTON");
    const Callback<Object*> signIn{this, &StartSceneManager::GuestLogin};
    const Callback<Object*> refuse{this, &StartSceneManager::LoginEnd};
    PopupManager& popups = PopupManager::Ins();
    const bool known = !Preferences::GetText("account_id").empty();
    const auto popup =
        known ? popups.PopupCommonMsg(caution, signIn)
              : popups.PopupCommonYesNo(caution, Message::GetMessage("EVENT_POPUP_NANE"), signIn, refuse);
    if (!popup) LoginEnd(); // another popup is open
}

void StartSceneManager::GuestLogin() {
    account_id = Device::ShortId();
    Start(StartLogin());
}

/// Goes on with the account that is signed in.
void StartSceneManager::OnClickLoginBtn() {
    LoginDataManager& login = LoginDataManager::Ins();
    if (loginType != Message::loginGuest) {
        if (const auto user = CloudAuth::Ins().CurrentUser()) {
            const bool apple = loginType == Message::loginApple;
            login.email = apple ? Message::loginApple : user->email;
            if (apple) login.email_sub = Message::loginApple;
            account_id = user->id;
        }
    }
    if (account_id.empty()) return LoginEnd();
    Start(StartLogin());
    LoginEnd();
}

/// Saves the sign-in and logs in. A guest whose account has been linked without the game's knowledge signs in
/// with the Google account: as a guest, they would begin anew.
Routine StartSceneManager::StartLogin() {
    loginAndroid->SetActive(false); // a second sign-in would race this one
    AdsManager::Ins().LoadEffect();
    if (loginType == Message::loginGuest) {
        const auto linked = co_await DataUpdateManager::Ins().RecoverLink();
        if (!linked) co_return ChooseAgain();
        if (!linked->empty()) {
            loginType = Message::loginGoogle;
            account_id = *linked;
            Preferences::SetText("old_account_id", account_id); // the same player: the missions count on
            co_return OnClickLoginBtn();
        }
    }
    Preferences::SetText("loginType", loginType);
    Preferences::SetText("account_id", account_id);
    Preferences::SetInt("loginServer", loginServer);
    LoginDataManager& login = LoginDataManager::Ins();
    login.deviceID = Device::ShortId();
    login.accountID = account_id;
    Start(Login());
}
