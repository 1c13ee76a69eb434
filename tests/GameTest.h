#pragma once

#include "LocalServer.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "engine/UiFixture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <gmock/gmock.h>

/// The real game on a new device, against a server of the test's own, in fast time: a guest named Mira has
/// come through the start scene, and the idle battle runs. Logged errors, bare keys and name tiles fail the
/// test, and what it waits for in vain ends it.
///
/// A path begins at any object, as in "OrvanInfo/Level/Name/Label"; rows that share a name are reached with
/// `Row`. An endpoint is written "api/Orvan/OrvanLevelUpEX".
struct GameTest : UiTest {
    static inline const DateTime aWednesday{2027, 3, 3, 12};
    static inline std::string desktopLanguage = "en"; // in which a new device begins

    /// `start` is a folder of content/start.
    explicit GameTest(const std::string& start = "new", DateTime now = aWednesday);
    ~GameTest() override;

    // ---- time
    int frameRate = 30;
    /// One frame, for which the server has all the time it needs.
    void Step();
    void Play(double seconds);
    void PlayUntil(const std::function<bool()>& condition, double mostSeconds = 300);
    /// Time in which the game runs by itself: both clocks jump, and the next second's timers see it.
    void Skip(TimeSpan time);
    /// Sends the program to the background, and brings it back after some time away.
    void Pause(TimeSpan away);
    /// Ends the program and starts it again, after some time away, up to the start scene's first frame.
    void Relaunch(TimeSpan away = {});
    /// The same up to the running main scene.
    void Restart(TimeSpan away = {}, const std::string& signInButton = "btnGuest");
    /// From the start scene into the running main scene, answering whatever is asked.
    void SignIn(const std::string& button = "btnGuest");
    /// The same up to the main scene's first frame.
    void Enter(const std::string& button = "btnGuest");

    // ---- the finger. Each waits until the object can be touched, scrolling to it, and lets what follows
    // settle: a request is answered and a popup has arrived.
    void Tap(std::string_view path) { Tap(At(path)); }
    void Tap(Object& object);
    /// How long each of these taps is, and how far from the middle of its object.
    struct Hand {
        double seconds = 0;
        Vec2 beside;
    } hand;
    /// For a frame and so many seconds.
    void Touch(Vec2 point, double seconds = 0);
    void Type(std::string_view path, std::string_view text);
    void PressBack();
    /// Whether it is heard. For screens that silence the battle, or for what takes a frame.
    bool Sounds(const std::function<void()>& action);
    bool Sounds(std::string_view path) {
        return Sounds([&] { Tap(path); });
    }
    bool BackSounds() {
        return Sounds([&] { Input::Back(), Step(); });
    }
    /// The common popups.
    void SayYes() { Tap("PF_CommonYesNo/Panel/YesButton"); }
    void SayNo() { Tap("PF_CommonYesNo/Panel/NoButton"); }
    /// Closes the message that shows, and gives its text; empty without one.
    std::string TakeMessage();

    // ---- what shows
    Object& At(std::string_view path);
    /// Of the children of a table that show.
    Object& Row(std::string_view table, int index);
    int RowCount(std::string_view table);
    /// The first that has this text at the path.
    Object& RowWith(std::string_view table, std::string_view path, std::string_view text);
    static std::string TextIn(const Object& row, std::string_view path) {
        return row.Find(path)->Get<Label>()->Text();
    }
    bool IsShown(std::string_view path);
    bool CanTap(std::string_view path) { return CanTap(At(path)); }
    bool CanTap(Object& object);
    std::string TextOf(std::string_view path) { return At(path).Get<Label>()->Text(); }
    std::string SpriteOf(std::string_view path) { return At(path).Get<Sprite>()->SpriteName(); }
    /// Nothing is left on the back key's list, and nothing blocks the taps.
    bool IsAllClosed();
    /// Saves NAME.png in the folder that the variable SHOTS names; without it, nothing.
    void Shot(const std::string& name);

    // ---- the server and the phone
    static inline const Server::Fault works, lost{.broken = true}, replyLost{.isReplyLost = true},
        late{.isHeld = true};       // until the endpoint works again
    static constexpr int tries = 4; // of what is lost on its way to the server
    static Server::Fault Refused(int code = -1) { return {.refusal = code}; }
    /// From now on. A late answer that this lets go has arrived when it returns.
    void Fail(const std::string& endpoint, const Server::Fault& fault);
    int Asked(const std::string& endpoint) { return server.host->ReceivedBy(endpoint).count; }
    Server::Json LastForm(const std::string& endpoint) { return server.host->ReceivedBy(endpoint).form; }
    /// Changes the player's records on the server; the game has them after a Restart.
    void ChangeAccount(const std::function<void(Server::Account&)>& change);
    BigInteger Balance(int item_id) { return Data().GetMarkItemAmount(item_id); }
    /// On the device and on the server.
    void SetBalance(int item_id, const BigInteger& amount);
    /// Sends the progress to the server.
    void Sync();
    /// How the phone's services answer, as in R"({"advert": "closed"})".
    void PhoneAnswers(const std::string& json);
    /// Of the errors logged so far, so many were meant.
    void ExpectErrors(int count) { errors += count; }

    std::atomic<double> serverClock;
    LocalServer server;
    TempFolder device;

private:
    void Begin();
    void Settle();
    void SetClocks(double secondsSince1970);
};
