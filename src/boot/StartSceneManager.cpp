#include "boot/StartSceneManager.h"

#include "boot/LocalDataManager.h"
#include "boot/LoginDataManager.h"
#include "boot/NeedRecord.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/App.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "engine/draw/Fonts.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Screen.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/AdjustManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"

#include <nlohmann/json.hpp>

COMPONENT(StartSceneManager);

// ---- set-up

void StartSceneManager::OnCreate() {
    Label::SetTranslator([](const std::string& key) { return Message::GetMessage(key); });
    SetSettings();
    Fonts::SetLanguage(Preferences::GetText("GameLang")); // every change of it leads through this scene
    LoginDataManager::Ins().init();
    SoundManager::Instance().InitSoundManager();
    PrefabManager::Ins().LoadTemplates();
    PopupManager::Ins(); // from here on the network check can show its messages
    BindWidgets();
    FitToScreen();
}

void StartSceneManager::SetSettings() {
    if (!Preferences::Has("SETTING_FPS")) Preferences::SetInt("SETTING_FPS", 60);
    App::SetFrameRate(Preferences::GetInt("SETTING_FPS", 60));
    if (Preferences::Has("GameLang")) return;
    const std::string language = Device::Language();
    Preferences::SetText("GameLang", language.starts_with("zh") ? language : "ja");
}

void StartSceneManager::BindWidgets() {
    Bind(background, "BoxCollider");
    Bind(touchToPlay, "AnchorBottom/TouchToPlay");
    Bind(gameDataLoading, "AnchorBottom/GameDataLoading");
    Bind(progressBar, "AnchorBottom/ProgressBar");
    Bind(labelVersion, "AnchorBottomLeft/LabelVersion");
    Bind(serverSelect, "AnchorCenter/ServerSelect");
    Bind(loginAndroid, "AnchorCenter/LoginAndroid");
    Bind(popUpGameCheck, "AnchorCenter/PopUp_GameCheck");
    Bind(popUpUpdate, "AnchorCenter/PopUp_Update");
    Bind(termPopup, "AnchorCenter/PF_TermPopup");
    Bind(permission, "AnchorCenter/Permission");
    for (const char* button : {"btnGoogle", "btnGuest"})
        SetClick(*loginAndroid->Find(button), {this, &StartSceneManager::ClickLoginBtn});
    for (const char* button : {"PopUp_GameCheck/BtnOkCommunity", "PopUp_GameCheck/BtnOkQuit",
                               "PopUp_Update/BtnMoveStore", "PopUp_Update/BtnMoveCommunity"})
        BindClickWithSound(this, "AnchorCenter/" + std::string(button), &StartSceneManager::ClickPopUpClose);
}

/// Places what depends on the screen's shape, beyond what the canvas does to fit itself to the screen.
void StartSceneManager::FitToScreen() {
    constexpr float bestRatio = 9 / 16.f;
    const float screenRatio = Screen::VisibleArea().Width() / Screen::VisibleArea().Height();
    const float scale = screenRatio < bestRatio ? (1 - screenRatio) * 1.85f : (1 - bestRatio) * 2.35f;
    Find("Panel/Travellers")->SetScale(scale);

    const WeakRef<Anchor> bottom = Find<Anchor>("AnchorBottom");
    bottom->Apply();
    touchToPlay->SetPosition({0, bottom->object().Position().y / -3});
}

// ---- from the program's start to the tap

void StartSceneManager::OnStart() { Start(Prepare()); }

Routine StartSceneManager::Prepare() {
    Define& define = Define::Ins();
    define.SetServer();
    Device::KeepAwake(true);
    WaitForTap(false);
    gameDataLoading->object().SetActive(true);
    labelVersion->SetText("v1." + std::to_string(define.client_major_version) +
                          std::to_string(define.client_minor_version));
    AdjustManager::Ins().init();
    ShowReturnNotice();

    co_await GetClientState();
    SwitchAddresses();
    while (!(co_await CheckVersion()).value_or(false)) co_await ConnectionError();

    SoundManager::Instance().PlayBGM(SoundManager::BGM_START);
    if (ShowNotice()) co_return;
    co_await LoadAssetBundle::Ins().LoadFromMemoryAsync(progressBar, gameDataLoading);
    gameDataLoading->SetText("Game Data Loading...");
    co_await ServerComunication();

    SetClick(*background, {this, &StartSceneManager::UserLogin});
    gameDataLoading->object().SetActive(false);
    WaitForTap(true);
}

void StartSceneManager::WaitForTap(bool waits) {
    SetTouchable(*background, waits);
    touchToPlay->SetActive(waits);
}

/// Shows why the server has sent the player back here, if it has.
void StartSceneManager::ShowReturnNotice() {
    static const std::map<int, const char*> notices = {
        {-1, "MULTYDEVICE_GO_START"}, {5, "BANUSER_GO_START"}, {0, "MIANTENANCE_GO_START"}};
    const auto notice = notices.find(std::exchange(Data().serviceState, 1));
    if (notice != notices.end()) ShowMessage(notice->second);
}

/// Asks whether this build is to use other addresses. Without an answer it keeps its own.
Routine StartSceneManager::GetClientState() {
    DataUpdateManager& server = DataUpdateManager::Ins();
    co_await server.GetNetworkState(true);
    const Form form{{"clientIdentity", Define::Ins().clientIdentity}};
    const auto reply = (co_await server.Post("api/ClientState/ClientServiceStateEX", form)).value_or(nullptr);
    if (reply) clientServiceState = *reply->Rows<b_client_service_state>().at(0);
}

/// Switches a build that a store is testing to the server that the reply names.
void StartSceneManager::SwitchAddresses() {
    Define& define = Define::Ins();
    if (!define.IsLive() || !clientServiceState || clientServiceState->state != 2) return;
    define.loginPath = define.serverPath = define.webServerPath = clientServiceState->url;
    define.cdnPath = clientServiceState->cdn;
    define.ChangeServerType();
}

/// Asks for the version that the server expects, and what else the start needs. Fails without a full answer.
Task<bool> StartSceneManager::CheckVersion() {
    DataUpdateManager& server = DataUpdateManager::Ins();
    co_await server.GetNetworkState(true);
    const Form form{{"account_id", Device::ShortId()},
                    {"store_type", std::string(State::Name(Define::Ins().store_type))}};
    const auto reply = (co_await server.Post("api/Start/GetClientVersionEX", form)).value_or(nullptr);
    if (!reply) co_return false;
    ReadStartPayload(*reply);
    co_return true;
}

void StartSceneManager::ReadStartPayload(const Document& reply) {
    DataManager& data = Data();
    version_ = *reply.Rows<bl_client_version>().at(0);
    data.linkUrlNew = NeedRecord<Model::bl_LinkUrlNew>(reply);
    data.maintenance_text = NeedRecord<Model::bl_maintenance_text>(reply);
    data.server_state = NeedRecord<Model::bl_server_state>(reply);
    reply.Need("isPass");
    for (const Row row : reply.Table("isPass")) data.isPass = row.Get<int>("rt");
    reply.Need("bl_assetbundle");
    data.assetbundle_list = reply.Rows<Model::bl_assetbundle>();
}

Routine StartSceneManager::ConnectionError() {
    LogError("the start has to be repeated");
    const auto popup = ShowMessage("CONECT_ERROR");
    if (popup)
        co_await Until([popup] { return !popup; });
    else
        co_await RealSeconds(1);
}

// ---- reference data

Routine StartSceneManager::ServerComunication() {
    co_await DataUpdateManager::Ins().GetNetworkState(true);
    if (version_.emergency_refdata_load != 0) {
        co_await UpdateInitData();
        co_return;
    }
    co_await LocalDataManager::Ins().InstallDB(version_.sqlite_ver);
    co_await LocalDataManager::Ins().LoadRefInitData([this] { return UpdateInitData(); });
}

static bool Load(const std::optional<std::shared_ptr<Document>>& reply) {
    if (!reply) return false;
    try {
        GetInitRefData(**reply);
        return true;
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return false;
    }
}

/// Loads the reference tables from the server, as often as it takes: nothing works without them.
Routine StartSceneManager::UpdateInitData() {
    while (Data().r_account_level_list.empty()) {
        const auto reply =
            co_await DataUpdateManager::Ins().Post("api/Start/UpdateInitDataEX", Form::object());
        if (DataUpdateManager::IsLost(reply))
            co_await RealSeconds(1);
        else if (!Load(reply))
            co_await ConnectionError();
    }
}

// ---- notices that end the start

/// Shows a notice, with the server's text if there is one. Captions that have no English text get one here.
static void Show(WeakRef<Object> notice, const std::string& text) {
    const std::string message = Message::GetMessage(text);
    if (!message.empty()) notice->Find("LabelMessage")->Get<Label>()->SetText(message);
    constexpr std::pair<const char*, const char*> captions[] = {{"BtnMoveStore/Label", "Update"},
                                                                {"BtnMoveCommunity/Label", "Community"},
                                                                {"BtnOkCommunity/Label", "Community"}};
    for (const auto& [path, english] : captions) {
        const auto caption = notice->Find(path);
        if (caption && caption->Get<Label>()->Text().empty()) caption->Get<Label>()->SetText(english);
    }
    notice->SetActive(true);
}

void StartSceneManager::ShowMaintenance() { Show(popUpGameCheck, Data().maintenance_text->maintenance); }

/// Shows a notice if the game is closed or too old. Returns whether it did.
bool StartSceneManager::ShowNotice() {
    const DataManager& data = Data();
    if (data.isPass == 2)
        ShowMaintenance();
    else if (version_.minor_no != Define::Ins().client_minor_version)
        Show(popUpUpdate, data.maintenance_text->version_up);
    else
        return false;
    return true;
}

void StartSceneManager::ClickPopUpClose(Object* button) {
    if (button->name == "BtnOkQuit") return App::Quit();
    const auto& links = *Data().linkUrlNew;
    const bool taiwan = Preferences::GetText("GameLang", "ja") == "zh-TW";
    const std::string& community = taiwan ? links.community_url_tw : links.community_url_jp;
    Device::OpenAddress(button->name == "BtnMoveStore" ? links.playstore_url : community);
}
