#pragma once

#include "boot/PF_PermissionCtr.h"
#include "boot/PF_TermPopupCtr.h"
#include "core/Json.h"
#include "core/model/Record.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <string>

/// The start scene, which leads from the program's start to the main scene. It makes the game ready, waits
/// for a tap, asks for what it needs to know (terms, server, account) and logs the player in. Every return to
/// the start begins all of it anew.
class StartSceneManager : public Component {
public:
    void OnCreate() override;
    void OnStart() override;

private:
    struct b_client_service_state {
        COLUMNS(b_client_service_state,
            (int, state)       // 2: this build is to use the addresses below
            (std::string, url)
            (std::string, cdn))
    };
    struct bl_client_version {
        COLUMNS(bl_client_version,
            (int, major_no)
            (int, minor_no)
            (int, sqlite_ver)
            (int, emergency_refdata_load)) // other than 0: don't use the reference database
    };

    // ---- set-up and the way to the tap: StartSceneManager.cpp
    void SetSettings();
    void BindWidgets();
    void FitToScreen();
    Routine Prepare();
    void WaitForTap(bool waits);
    void ShowReturnNotice();
    Routine GetClientState();
    void SwitchAddresses();
    Task<bool> CheckVersion();
    void ReadStartPayload(const Document& reply);
    bool ShowNotice();
    Routine ServerComunication();
    Routine UpdateInitData();
    /// Tells the player that the connection has failed, and goes on once the popup is closed.
    Routine ConnectionError();
    void ShowMaintenance();
    void ClickPopUpClose(Object* button);

    // ---- terms and server: ServerSelect.cpp
    void UserLogin();
    void AskPermission();
    void OnConsented();
    void ServerSelect();
    void LoginStartCheck();
    void ClickServer(Object* row);

    // ---- account: SignIn.cpp
    void ClickLoginBtn(Object* button);
    void LoginProcess();
    void GuestLogin();
    void OnClickLoginBtn();
    Routine StartLogin();
    void LoginEnd();
    void SetButtonsTouchable(bool touchable);

    // ---- Login.cpp
    Routine Login();
    Task<std::shared_ptr<Document>> PostLogin();
    void ChooseAgain();
    void ConnectChat();
    Routine CoCheckChatState();

    std::optional<b_client_service_state> clientServiceState;
    bl_client_version version_;

    std::string account_id;
    std::string loginType;
    int loginServer = 0;
    bool isLogin = false; // a sign-in is under way

    WeakRef<Object> background; // receives the tap that starts the game
    WeakRef<Object> touchToPlay;
    WeakRef<Label> gameDataLoading;
    WeakRef<Object> progressBar;
    WeakRef<Label> labelVersion;
    WeakRef<Object> serverSelect;
    WeakRef<Object> loginAndroid;
    WeakRef<Object> popUpGameCheck;
    WeakRef<Object> popUpUpdate;
    WeakRef<PF_TermPopupCtr> termPopup;
    WeakRef<PF_PermissionCtr> permission;
};
