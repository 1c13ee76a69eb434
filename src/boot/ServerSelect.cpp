// The start scene's way from the tap to the sign-in: terms, permission, choice of the server.

#include "boot/StartSceneManager.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "net/Define.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

void StartSceneManager::UserLogin() {
    SoundManager::Click();
    if (Preferences::GetInt("PrivacyTerm") != 0) return ServerSelect();
    termPopup->OpenPopup({this, &StartSceneManager::AskPermission});
}

void StartSceneManager::AskPermission() { permission->init({this, &StartSceneManager::OnConsented}); }

void StartSceneManager::OnConsented() {
    Preferences::SetInt("PrivacyTerm", 1);
    ServerSelect();
}

/// The servers of this edition that are open, by their numbers.
static std::vector<int> OpenServers() {
    const int open = Define::Ins().CheckGlobal() ? 2 : 1;
    std::vector<int> numbers;
    const auto& active = Data().server_state->server_active;
    for (size_t i = 0; i < active.size(); ++i)
        if (active[i] == open) numbers.push_back(int(i) + 1);
    return numbers;
}

void StartSceneManager::ServerSelect() {
    WaitForTap(false);
    const std::vector<int> servers = OpenServers();
    const auto rows = ShowRows<Widget>(*serverSelect->Find("Table")->Get<Table>(), servers.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        Object& row = rows[i]->object();
        char key[32];
        std::snprintf(key, sizeof key, "SERVER_NAME_%02d", servers[i]);
        row.Find("Label")->Get<Label>()->SetText(Message::GetMessage(key));
        row.name = std::to_string(servers[i]);
        SetClick(row, {this, &StartSceneManager::ClickServer});
    }
    serverSelect->Get<Sprite>()->SetHeight(float(servers.size()) * 150 + 100);
    LoginStartCheck();
}

/// Asks for the server, unless a sign-in is saved.
void StartSceneManager::LoginStartCheck() {
    account_id = Preferences::GetText("account_id");
    loginType = Preferences::GetText("loginType");
    loginServer = Preferences::GetInt("loginServer");
    if (account_id.empty() || loginType.empty() || loginServer == 0) return serverSelect->SetActive(true);
    if (loginType != Message::loginGuest) return OnClickLoginBtn();
    const auto caution = PopupManager::Ins().PopupCommonMsg(Message::GetMessage("GUEST_LOGIN_CAUTON"),
                                                            {this, &StartSceneManager::OnClickLoginBtn});
    if (!caution) WaitForTap(true); // another popup is open
}

void StartSceneManager::ClickServer(Object* row) {
    SoundManager::Click();
    loginServer = std::atoi(row->name.c_str());
    serverSelect->SetActive(false);
    loginAndroid->SetActive(true);
}
