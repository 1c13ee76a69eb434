#include "MonkeyPlayer.h"

#include "core/model/FixedNumbers.h"
#include "engine/App.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "server/Calls.h"
#include "server/Formulas.h"
#include "shell/popups/PopupCtr.h"

#include <sanitizer/common_interface_defs.h>

static std::function<std::string()> getLastSteps; // called when a sanitizer ends the program

SeededWorld::SeededWorld(unsigned seed)
    : dice(seed)
    , network(dice.generator()) {
    setenv("PATH", "/nowhere", true); // or the buttons that open a web page would find a browser
}

MonkeyPlayer::MonkeyPlayer(const std::string& start, unsigned seed)
    : SeededWorld(seed)
    , GameTest(start)
    , name_("start " + start + ", seed " + std::to_string(seed)) {
    frameRate = 16;
    // GameTest has seeded both with the same number for all tests.
    SeedRandom(seed);
    Server::RandomGenerator().seed(seed);
    network.onArrival = std::bind_front(&MonkeyPlayer::OnArrival, this);
    network.onUnanswered = [this](const std::string& endpoint) {
        if (endpoint == "api/Start/GetClientVersionEX")
            ++expectedErrors_; // logged, and the start is repeated
    };
    getLastSteps = [this] { return LastSteps(); };
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback([] { Log(getLastSteps ? getLastSteps() : ""); });
#endif
}

MonkeyPlayer::~MonkeyPlayer() {
    if (HasFailure()) Log(LastSteps());
    getLastSteps = {};
    network.onArrival = {};
    network.onUnanswered = {};
}

void MonkeyPlayer::PlayStretch(int steps) {
    if (Data().Guild && dice.Percent(50)) // random taps would hardly ever start a raid
        buttons_.Follow({"ButtonContents", "List/Guild", "Raid/Banner", "RaidMainPopup/StartBtn", "UnitCard",
                         "DefUnit", "UnitCard", "RaidUnitSelectPopup/StartBtn", "YesButton"});
    for (int step = 0; step < steps; ++step) {
        if (step % 25 == 0) ChangeFaults();
        Act();
        // Mostly the next step comes at once, or as soon as a person's would. Now and then the player just
        // watches.
        Play(dice.Percent(2) ? dice.Between(3, 20) : dice.OneOf({0.0, 0.125, 0.25, 0.25, 0.5, 1.0}));
        Step();
        TrackOfflineTime();
        CheckErrorsAndBalances();
    }
    LogStep("no more faults");
    network.faultPercent = 0;
    network.Break(0);
    SetPhoneAnswers("{}");
    CheckBattleAndBackKey();
    CheckOfflineTime();
    CheckNewLogin();
    CheckErrorsAndBalances();
    expectedErrors_ = 0;
}

// ---- the player

void MonkeyPlayer::Act() {
    if (dice.Percent(1)) return GoAway();
    if (dice.Percent(0.3)) {
        const int seconds = dice.OneOf({20, 60, 600});
        LogStep("no network for " + std::to_string(seconds) + " seconds");
        return network.Break(seconds);
    }
    if (dice.Percent(buttons_.HasLostTarget() ? 35 : 2)) return Back();
    if (dice.Percent(3)) return Scroll();
    TapOrHold(buttons_.Choose(dice));
}

void MonkeyPlayer::TapOrHold(const std::optional<Buttons::Choice>& choice) {
    if (!choice) return;
    const bool isHeld = dice.Percent(4), isTwice = dice.Percent(12);
    LogStep((isHeld ? "hold " : "tap ") + choice->path);
    Touch(choice->point, isHeld ? dice.Between(0.5, 2.5) : 0);
    if (choice->path.ends_with("PF_CommonMsg_GameQuit/Panel/OkButton")) return StartAgain({});
    if (TextInput::Focused()) return TypeSomething();
    if (!isTwice) return;
    Play(dice.OneOf({0.0, 0.0625, 0.125}));
    const WeakRef<TouchArea> area = Screen::AreaAt(choice->point);
    LogStep("and again, on " + (area ? area->object().Path() : "nothing"));
    Touch(choice->point);
}

void MonkeyPlayer::TypeSomething() {
    const std::string name = "Rook" + std::to_string(steps_ % 1000);
    const std::string text =
        dice.OneOf<std::string>({name, name, name, "7", "-1", "99999999999", " ", "WELCOMEORVAN",
                                 "ゆうしゃ😀", "[ff0000]'\"\\%s", std::string(200, 'W')});
    LogStep("type " + text);
    if (dice.Percent(80))
        for (size_t left = TextInput::Focused()->Value().size(); left > 0; --left)
            Input::Key(TextInput::Key::Backspace);
    Input::Type(text);
    if (dice.Percent(70)) Input::Key(TextInput::Key::Return);
}

void MonkeyPlayer::Scroll() {
    const auto anywhere = [&] { return Vec2(dice.Between(-540, 540), dice.Between(-960, 960)); };
    const Vec2 from = anywhere(), to = anywhere();
    const WeakRef<TouchArea> area = Screen::AreaAt(from);
    LogStep("drag from " + (area ? area->object().Path() : "nothing"));
    Input::Press(from);
    for (const float part : {0.3f, 0.6f, 1.f}) {
        Step();
        Input::Move(from + (to - from) * part);
    }
    Input::Release(to);
}

void MonkeyPlayer::Back() {
    LogStep("back key");
    Input::Back();
}

void MonkeyPlayer::GoAway() {
    const int seconds = dice.OneOf({1, 5, 60, 600, 12'000, 24 * 3600});
    const std::string way = dice.OneOf<std::string>(
        {"pause", "pause", "pause", "sign in again", "close the game", "kill the game"});
    LogStep(way + ", " + std::to_string(seconds) + " seconds");
    if (way == "sign in again") return DataUpdateManager::Ins().MoveStart();

    const bool isPaid = Scenes::Current() == "MainScene" && Data().p_account->player_exp > 0;
    if (seconds > longestUnpaidOfflineTime && isPaid) {
        // Another account may have signed in since.
        const int before = std::exchange(awayPlayer_, Data().p_account->player_uid);
        if (before != awayPlayer_) away_ = paid_ = 0;
        away_ += seconds;
    }
    if (way == "pause") return Pause(TimeSpan::FromSeconds(seconds));
    if (way == "close the game") App::Quit();
    StartAgain(TimeSpan::FromSeconds(seconds));
}

void MonkeyPlayer::StartAgain(TimeSpan away) {
    Play(2.1); // gives the game time to save
    TrackOfflineTime();
    Relaunch(away);
    owed_ = 0;
}

// ---- the offline time

void MonkeyPlayer::TrackOfflineTime() {
    const int before = std::exchange(owed_, Data().offline_time);
    paid_ += std::max(before - owed_, 0);
}

void MonkeyPlayer::CheckOfflineTime() {
    WaitUntilIdle();
    TrackOfflineTime();
    EXPECT_EQ(Data().offline_time, 0) << "offline time is never paid; " << LastSteps();
    // The time played between the last sync and a login is subtracted from the next offline time.
    if (Data().p_account->player_uid == awayPlayer_)
        EXPECT_GE(paid_, away_ * 95 / 100 - longestUnpaidOfflineTime)
            << "offline time is forgotten; " << LastSteps();
    away_ = paid_ = 0;
}

// ---- the faults

void MonkeyPlayer::ChangeFaults() {
    network.faultPercent = dice.OneOf({0, 5, 15, 30});
    const Server::Json answers = {{"advert", dice.OneOf({"earned", "earned", "earned", "closed", "none"})},
                                  {"store", dice.OneOf({"bought", "bought", "bought", "cancelled", "declined",
                                                        "unavailable", "failed"})},
                                  {"signIn", dice.OneOf({"ok", "cancelled"})}};
    SetPhoneAnswers(answers.dump());
    LogStep("phone " + answers.dump());
}

void MonkeyPlayer::OnArrival(const std::string& endpoint, Network::Fault fault,
                             const std::function<void()>& send) {
    TrackOfflineTime(); // some offline time may be added and other paid for between two steps
    const bool isLogin = endpoint == "api/Start/CheckPlayerLoginEX";
    const int refusal = isLogin ? -1 : dice.OneOf({0, -1, -2, -3}); // a login's 0 lets in, -2 ends the game
    // The game takes no notice of a refusal of these reports, so they are never refused.
    const bool isReport =
        endpoint == "api/Mission/TutorialMissionCountEX" || endpoint == "api/Story/CheckStoryOpenEX";
    if (fault == Network::Refused && isReport) fault = Network::None;
    const std::string descriptions[] = {"",           " delayed",    " lost",
                                        " timed out", " reply lost", " refused: " + std::to_string(refusal)};
    const bool isRoutine = endpoint.ends_with("verifyNetworkStateEX") || endpoint == "chat/poll";
    if (fault || !isRoutine) LogStep("  " + endpoint + descriptions[fault]);

    if (fault == Network::Lost) return;

    if (endpoint == "api/User/UserDayResetEX") dayHasBegun_ = true;
    server.host->SetFault(endpoint, fault == Network::Refused ? Refused(refusal) : works);
    send();
}

// ---- the log

void MonkeyPlayer::LogStep(const std::string& step) {
    static const bool isVerbose = std::getenv("MONKEY_VERBOSE");
    if (!step.starts_with(' ')) ++steps_;
    lastSteps_.push_back(DateTime::Since1970(Clock::DeviceTime()).Text() + " " + step);
    if (isVerbose) Log(lastSteps_.back());
    if (lastSteps_.size() > 40) lastSteps_.pop_front();
}

std::string MonkeyPlayer::LastSteps() const {
    std::string text = name_ + ", up to step " + std::to_string(steps_) + ":";
    for (const std::string& step : lastSteps_) text += "\n  " + step;
    return text;
}

static void FindScreens(const Object& object, std::set<std::string>& paths) {
    if (object.Get<ScreenCtr>() || object.Get<Overlay>() || object.name.ends_with("Popup"))
        if (!object.GetInChildren<TouchArea>().empty()) paths.insert(object.Path());
    for (int i = 0; i < object.ChildCount(); ++i) FindScreens(*object.Child(i), paths);
}

void MonkeyPlayer::Report() {
    const int minutes = int(Clock::RealTime() - begin_) / 60;
    Log(name_ + ": " + std::to_string(steps_) + " steps in " + std::to_string(minutes) + " minutes");
    std::set<std::string> screens;
    FindScreens(World::Scene(), screens);
    for (const std::string& path : screens)
        if (!buttons_.WasTappedIn(path)) Log("never reached: " + path);
    for (const auto& [endpoint, handler] : Server::Endpoints::All())
        if (RequestCount(endpoint) == 0) Log("never asked: " + endpoint);
}
