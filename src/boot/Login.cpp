// The start scene's last step: the game server's login, which brings the player's whole state.

#include "boot/LoginReply.h"
#include "boot/NeedRecord.h"
#include "boot/StartSceneManager.h"
#include "core/state/DataManager.h"
#include "engine/Device.h"
#include "engine/Preferences.h"
#include "engine/RandomText.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "phone/ChatClient.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/ChatManager.h"

#include <nlohmann/json.hpp>

static const std::string mainSceneName(SceneManager::S_MAIN_SCENE);

// Results of the login. Those from 0 to 3 let the player in.
constexpr int unreadable = -1;
constexpr int underMaintenance = -2;
constexpr int passDuringMaintenance = 3;

static bool LetsIn(int result) { return result >= 0 && result <= 3; }

/// Reads the player's state from the reply, and returns the result of the login. A result that doesn't let
/// the player in changes nothing.
static int Accept(const Document& reply, const std::string& account_id) {
    try {
        const int result = reply.First<int>("rt_type");
        if (!LetsIn(result)) return result;
        ApplyLoginReply(reply, account_id);
        Data().isPass = result == passDuringMaintenance;
        return result;
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return unreadable;
    }
}

/// Adds only the offline time: nothing else in the answer to an earlier login still counts.
static void ApplyOfflineTime(const Document& reply) {
    Preferences::Delete(unsavedLoginKey); // saved in one write with the offline time
    RunGuarded([&] {
        if (!LetsIn(reply.First<int>("rt_type"))) return;
        Data().p_account = NeedRecord<Model::p_account>(reply);
        Data().LoadOfflineTime();
        Data().AddOfflineTime(reply.First<int>("OFFLINE_TIME"));
    });
}

Routine StartSceneManager::Login() {
    const int tables = version_.sqlite_ver;
    while (!(co_await CheckVersion()).value_or(false)) co_await RealSeconds(1);
    if (version_.sqlite_ver != tables) { // the scene has waited for the tap through a maintenance
        AdsManager::Ins().EndLoadingEffect();
        co_return DataUpdateManager::Ins().MoveStart();
    }
    const bool hasUnsavedLogin = Preferences::Has(unsavedLoginKey); // its offline time isn't saved yet
    const auto reply = (co_await PostLogin()).value_or(nullptr);
    if (reply && hasUnsavedLogin) {
        ApplyOfflineTime(*reply);
        Start(Login());
        co_return;
    }
    const int result = reply ? Accept(*reply, account_id) : unreadable;
    if (LetsIn(result)) {
        co_await DataUpdateManager::Ins().RecoverOfflineTime();
        DataUpdateManager::Ins().GuildDataGet({this, &StartSceneManager::ConnectChat});
        co_return;
    }
    if (result != underMaintenance) co_return ChooseAgain();
    AdsManager::Ins().EndLoadingEffect();
    ShowMaintenance();
}

/// Tells the player that the login has failed, and offers the servers again: another tap on the scene would
/// only repeat the saved sign-in.
void StartSceneManager::ChooseAgain() {
    AdsManager::Ins().EndLoadingEffect();
    ShowMessage("COMMON_REQUEST_FAILED");
    LoginEnd();
    serverSelect->SetActive(true);
}

/// Repeats the request until there is an answer. None: the answer can't be read.
Task<std::shared_ptr<Document>> StartSceneManager::PostLogin() {
    DataUpdateManager& server = DataUpdateManager::Ins();
    const Form form{{"account_id", account_id},
                    {"pw", Device::ShortId()},
                    {"store_type", std::string(State::Name(Define::Ins().store_type))},
                    {"login_server", loginServer},
                    {"deviceModel", Device::Model()},
                    {"language", Preferences::GetText("GameLang", "en")}};
    // All tries are one login, even those after the next start: the first may have ended the offline time
    // that is to be paid for.
    if (!Preferences::Has(unsavedLoginKey)) {
        Preferences::SetText(unsavedLoginKey, RandomText(32));
        Preferences::Save();
    }
    Data().EndLogin();
    while (true) {
        co_await server.GetNetworkState(true);
        AdsManager::Ins().LoadEffect();
        Scenes::Prepare(mainSceneName); // it is built while the server works
        const auto reply = co_await server.Post("api/Start/CheckPlayerLoginEX", form, 0,
                                                Preferences::GetText(unsavedLoginKey));
        if (!server.IsLost(reply)) co_return reply.value_or(nullptr);
        co_await RealSeconds(1);
    }
}

void StartSceneManager::ConnectChat() {
    Data().addAttackInfo = {};
    ChatManager::Ins().Init();
    Start(CoCheckChatState());
}

Routine StartSceneManager::CoCheckChatState() {
    while (!ChatClient::Ins().Initialized()) co_await RealSeconds(1);
    ChatManager::Ins().Connect({this, [] { Scenes::Load(mainSceneName); }});
}
