#include "GameTest.h"

#include "core/state/EventManager.h"
#include "core/state/Hooks.h"
#include "core/state/ItemRules.h"
#include "engine/Device.h"
#include "engine/File.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/Script.h"
#include "engine/sound/SoundSource.h"
#include "net/DataUpdateManager.h"
#include "phone/ChatClient.h"
#include "server/Formulas.h"
#include "shell/SceneManager.h"
#include "shell/services/SoundManager.h"

static double SecondsSince1970(DateTime time) { return (time - DateTime::Since1970(0)).TotalSeconds(); }

GameTest::GameTest(const std::string& start, DateTime now)
    : serverClock(SecondsSince1970(now))
    , server([this] { return DateTime::Since1970(serverClock); }, start) {
    playsTheGame = true;
    SeedRandom(1);
    Server::RandomGenerator().seed(1);
    SetClocks(serverClock);
    Scenes::SetReader(SceneFile::Read);
    Begin();
    Preferences::SetInt("STORE_POPUP", 1); // else the request for a review comes in the middle of a test
    SignIn();
}

GameTest::~GameTest() {
    EXPECT_EQ(LoggedErrors(), errors) << "errors were logged";
    server.host->StartOver();
    while (PendingHttpRequests() > 0) std::this_thread::yield();
}

// ---- the start

void GameTest::Begin() {
    World::Reset();
    hooks = {};
    Define::Ins().ReadSettings(server.host->SettingsFile());
    Device::Open(device.path);
    Preferences::Open(device.path, {{"GameLang", desktopLanguage}});
    Scenes::Load("StartScene");
    Step();
}

void GameTest::SignIn(const std::string& signInButton) {
    Enter(signInButton);
    Play(1.5); // the curtain
}

void GameTest::Enter(const std::string& signInButton) {
    const std::string login = "LoginAndroid/" + signInButton;
    const auto answer = [&](std::initializer_list<const char*> buttons) {
        if (!IsShown(*buttons.begin()) || !CanTap(*buttons.begin())) return false;
        for (const char* button : buttons) {
            PlayUntil([&] { return IsShown(button) && CanTap(button); }, 10);
            At(button).Get<TouchArea>()->Click();
        }
        return true;
    };
    const auto isIn = [&] {
        const auto account = Data().p_account;
        if (account && account->nickname == account->player_id) { // else the main scene asks for a name
            account->nickname = "Mira";
            ChangeAccount(
                [](Server::Account& stored) { stored.SingleRow("p_account")["nickname"] = "Mira"; });
        }
        if (Scenes::Current() == "MainScene") return true;
        answer({"PF_CommonMsg/Panel/CloseButton"}) ||
            answer({"PF_TermPopup/BG/All_Agree/Box", "PF_TermPopup/BG/OKBtn"}) ||
            answer({"PF_CommonYesNo/Panel/YesButton"}) || answer({"ServerSelect/Table/1", login.c_str()}) ||
            answer({"BoxCollider"});
        return false;
    };
    PlayUntil(isIn, 600);
}

void GameTest::Pause(TimeSpan away) {
    App::NotifyPause(true);
    SetClocks(Clock::DeviceTime() + away.TotalSeconds());
    App::NotifyPause(false);
}

void GameTest::Relaunch(TimeSpan away) {
    Preferences::Save();
    SetClocks(Clock::DeviceTime() + away.TotalSeconds());
    Begin();
}

void GameTest::Restart(TimeSpan away, const std::string& signInButton) {
    Relaunch(away);
    SignIn(signInButton);
}

// ---- time

void GameTest::SetClocks(double secondsSince1970) {
    Clock::SetDeviceTime(secondsSince1970);
    serverClock = secondsSince1970;
}

void GameTest::Step() {
    while (PendingHttpRequests() > 0 && PendingHttpRequests() > server.host->HeldAnswerCount())
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    serverClock = Clock::DeviceTime() + 1.0 / frameRate;
    Frame(1.0 / frameRate);
}

void GameTest::Play(double seconds) {
    for (int frame = 0; frame < int(seconds * frameRate); ++frame) Step();
}

void GameTest::PlayUntil(const std::function<bool()>& condition, double maxSeconds) {
    for (const double end = Clock::RealTime() + maxSeconds; !condition(); Step())
        if (Clock::RealTime() > end) {
            Screenshot("Stuck");
            throw std::runtime_error("timed out");
        }
}

void GameTest::Skip(TimeSpan time) {
    Settle(); // an answer from before the jump would set the game's clock back
    SetClocks(Clock::DeviceTime() + time.TotalSeconds());
    Data().serverTime->reset_time = ServerNow() + time;
    Data().p_info->play_time += int(time.TotalSeconds());
    Play(1.2);
    Settle();
}

void GameTest::Settle() {
    for (int frame = 0, idleFrames = 0; frame < 300 && idleFrames < 8; ++frame) {
        const int calls = server.host->RequestCount(); // a quick call is over before the frame is
        Step();
        const int held = server.host->HeldAnswerCount(), endless = held + ChatClient::Ins().IsPolling();
        const bool isPausing = !held && !DataUpdateManager::Ins().IsIdle(); // waits for the next try
        const bool isBusy =
            PendingHttpRequests() > endless || server.host->RequestCount() != calls || isPausing;
        idleFrames = isBusy ? 0 : idleFrames + 1;
    }
    CheckForMissingContent();
}

// ---- the finger

bool GameTest::CanTap(Object& object) { return Script::ScrollToTouchPoint(object).has_value(); }

void GameTest::Tap(Object& object) {
    const WeakRef<Object> target = &object;
    const std::string path = object.Path();
    std::optional<Vec2> point;
    for (const double end = Clock::RealTime() + 10;
         !target || !(point = Script::ScrollToTouchPoint(*target)) || !Input::TapTargetAt(*point); Step())
        if (Clock::RealTime() > end) {
            Screenshot("Stuck");
            throw std::runtime_error("no finger reaches " + path);
        }
    Touch(*point + tapOptions.offset, tapOptions.seconds);
    Settle();
}

void GameTest::Touch(Vec2 point, double seconds) {
    Input::Press(point);
    Step();
    Play(seconds);
    Input::Release(point);
}

void GameTest::Type(std::string_view path, std::string_view text) {
    Tap(path);
    Input::Type(text);
    Input::Key(TextInput::Key::Return);
    Settle();
}

void GameTest::PressBack() {
    Input::Back();
    Settle();
}

bool GameTest::MakesSound(const std::function<void()>& action) {
    constexpr float untouched = 3; // each effect sets its own pitch
    SoundSource& effects = *SoundManager::Instance().Find<SoundSource>("SFX");
    effects.SetPitch(untouched);
    action();
    return effects.Pitch() != untouched;
}

std::string GameTest::TakeMessage() {
    if (!IsShown("PF_CommonMsg")) return "";
    const std::string text = TextOf("PF_CommonMsg/Panel/Label");
    Tap(IsShown("PF_CommonMsg/Panel/CloseButton") ? "PF_CommonMsg/Panel/CloseButton" : "PF_CommonMsg/BG");
    return text;
}

// ---- what shows

Object& GameTest::At(std::string_view path) {
    const WeakRef<Object> object = World::Find(path);
    if (!object) throw std::runtime_error("there is no " + std::string(path));
    return *object;
}

static std::vector<Object*> ActiveChildren(const Object& parent) {
    std::vector<Object*> children;
    for (int i = 0; i < parent.ChildCount(); ++i)
        if (parent.Child(i)->Active()) children.push_back(parent.Child(i).Get());
    return children;
}

Object& GameTest::Row(std::string_view table, int index) { return *ActiveChildren(At(table)).at(index); }
int GameTest::RowCount(std::string_view table) { return int(ActiveChildren(At(table)).size()); }

Object& GameTest::RowWith(std::string_view table, std::string_view path, std::string_view text) {
    for (Object* row : ActiveChildren(At(table)))
        if (TextIn(*row, path) == text) return *row;
    throw std::runtime_error("no row says " + std::string(text));
}

bool GameTest::IsShown(std::string_view path) {
    const WeakRef<Object> object = World::Find(path);
    return object && object->Showing();
}

bool GameTest::IsAllClosed() {
    return SceneManager::Ins().BackButtonList.empty() && !IsShown("SceneManager/ClickPrevention");
}

void GameTest::Screenshot(const std::string& name) {
    if (const char* folder = std::getenv("SHOTS"))
        UiTest::Screenshot(std::string(folder) + "/" + name + ".png");
}

// ---- the server and the phone

void GameTest::SetFault(const std::string& endpoint, const Server::Fault& fault) {
    const int held = server.host->HeldAnswerCount();
    server.host->SetFault(endpoint, fault);
    if (server.host->HeldAnswerCount() < held) Settle();
}

void GameTest::ChangeAccount(const std::function<void(Server::Account&)>& change) {
    server.host->Change(Data().p_account->player_uid, change);
}

void GameTest::SetBalance(int item_id, const BigInteger& amount) {
    Server::Json row;
    ChangeAccount([&](Server::Account& account) { row = account.SetItem(item_id, amount); });
    const Document document(Server::Json{{"p_item", Server::Json::array({row})}}.dump());
    const auto item = document.Single<Model::p_item>();
    if (const auto old = Data().item_list.Find(item_id))
        *old = *item;
    else
        Data().item_list.Set(item_id, item);
    PostBalanceChange(item_id);
}

void GameTest::Sync() {
    Data().RefreshPlayerData({});
    Settle();
}

void GameTest::SetPhoneAnswers(const std::string& json) { WriteFile(device.path / "phone.json", json); }
