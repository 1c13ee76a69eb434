#pragma once

#include "LocalServer.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "engine/UiTest.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <gmock/gmock.h>

/// The real game on a new device, against a server of the test's own, in fast time: a guest named Mira has
/// come through the start scene, and the idle battle runs. Logged errors, texts that show their keys and
/// pictures that show their names fail the test. A wait that times out ends it.
///
/// A path begins at any object, as in "OrvanInfo/Level/Name/Label"; rows that share a name are reached with
/// `Row`. An endpoint is written "api/Orvan/OrvanLevelUpEX".
struct GameTest : UiTest {
    static inline const DateTime aWednesday{2027, 3, 3, 12};
    static inline std::string desktopLanguage = "en"; // the language in which a new device begins

    /// `start` is a folder of content/start.
    explicit GameTest(const std::string& start = "new", DateTime now = aWednesday);
    ~GameTest() override;

    // ---- time
    int frameRate = 30;
    /// Waits until the server has answered all requests, and plays one frame.
    void Step();
    void Play(double seconds);
    void PlayUntil(const std::function<bool()>& condition, double maxSeconds = 300);
    /// Jumps ahead as if the game had run all that time: moves the clocks of device and server and the play
    /// time, then plays a second, so that timers notice.
    void Skip(TimeSpan time);
    /// Sends the program to the background, and brings it back after some time away.
    void Pause(TimeSpan away);
    /// Ends the program and starts it again, after some time away, up to the start scene's first frame.
    void Relaunch(TimeSpan away = {});
    /// Ends the program and starts it again, after some time away, up to the running main scene.
    void Restart(TimeSpan away = {}, const std::string& signInButton = "btnGuest");
    /// Goes from the start scene into the running main scene, answering whatever is asked.
    void SignIn(const std::string& button = "btnGuest");
    /// Goes from the start scene to the main scene's first frame, answering whatever is asked.
    void Enter(const std::string& button = "btnGuest");

    // ---- the finger. Tap and Type wait until the object can be touched, scrolling to it. They return once
    // what follows is over: a request is answered, a popup has arrived.
    void Tap(std::string_view path) { Tap(At(path)); }
    void Tap(Object& object);
    /// How long each tap lasts, and how far it is from the middle of its object.
    struct TapOptions {
        double seconds = 0;
        Vec2 offset;
    } tapOptions;
    /// Touches a point for a frame and this many seconds more.
    void Touch(Vec2 point, double seconds = 0);
    void Type(std::string_view path, std::string_view text);
    void PressBack();
    /// Whether an action makes a sound. The battle's sounds count, too, so this is for screens that silence
    /// the battle, or for actions of a single frame.
    bool MakesSound(const std::function<void()>& action);
    bool MakesSound(std::string_view path) {
        return MakesSound([&] { Tap(path); });
    }
    bool BackMakesSound() {
        return MakesSound([&] { Input::Back(), Step(); });
    }
    void SayYes() { Tap("PF_CommonYesNo/Panel/YesButton"); }
    void SayNo() { Tap("PF_CommonYesNo/Panel/NoButton"); }
    /// Closes the message that shows, and returns its text; empty without one.
    std::string TakeMessage();

    // ---- what shows
    Object& At(std::string_view path);
    /// The row with this index among the visible ones.
    Object& Row(std::string_view table, int index);
    int RowCount(std::string_view table);
    /// The first visible row that has this text at the path.
    Object& RowWith(std::string_view table, std::string_view path, std::string_view text);
    static std::string TextIn(const Object& row, std::string_view path) {
        return row.Find(path)->Get<Label>()->Text();
    }
    bool IsShown(std::string_view path);
    bool CanTap(std::string_view path) { return CanTap(At(path)); }
    bool CanTap(Object& object);
    std::string TextOf(std::string_view path) { return At(path).Get<Label>()->Text(); }
    std::string SpriteOf(std::string_view path) { return At(path).Get<Sprite>()->SpriteName(); }
    /// Whether nothing is left for the back key to close, and nothing blocks the taps.
    bool IsAllClosed();
    /// Saves NAME.png in the folder that the variable SHOTS names; without it, nothing.
    void Screenshot(const std::string& name);

    // ---- the server and the phone
    static inline const Server::Fault works, lost{.isRequestLost = true}, replyLost{.isReplyLost = true},
        late{.isHeld = true};       // the answer waits until the endpoint works again
    static constexpr int tries = 4; // how often a request is sent if it never reaches the server
    static Server::Fault Refused(int code = -1) { return {.refusal = code}; }
    /// Sets what goes wrong with an endpoint's requests from now on. Late answers that this releases have
    /// arrived when it returns.
    void SetFault(const std::string& endpoint, const Server::Fault& fault);
    int RequestCount(const std::string& endpoint) { return server.host->ReceivedBy(endpoint).count; }
    Server::Json LastForm(const std::string& endpoint) { return server.host->ReceivedBy(endpoint).form; }
    /// Changes the player's records on the server; the game has them after a Restart.
    void ChangeAccount(const std::function<void(Server::Account&)>& change);
    BigInteger Balance(int item_id) { return Data().GetMarkItemAmount(item_id); }
    /// Sets a balance on the device and on the server.
    void SetBalance(int item_id, const BigInteger& amount);
    /// Sends the progress to the server.
    void Sync();
    /// How the phone's services answer, as in R"({"advert": "closed"})".
    void SetPhoneAnswers(const std::string& json);
    /// Allows this many more logged errors, which would fail the test otherwise.
    void ExpectErrors(int count) { errors += count; }

    std::atomic<double> serverClock;
    LocalServer server;
    TempFolder device;

private:
    void Begin();
    void Settle();
    void SetClocks(double secondsSince1970);
};
