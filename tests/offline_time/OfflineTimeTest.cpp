#include "RewardsTest.h"
#include "engine/App.h"
#include "engine/InterceptHttp.h"
#include "engine/Scenes.h"

using testing::StartsWith;

// Nothing is lost when the player goes away, comes back, or has no network.

static const std::string pay = "api/Inventory/SaveItemEX", queryOutcome = "api/Common/GetAnswerEX",
                         check = "api/Common/verifyNetworkStateEX", login = "api/Start/CheckPlayerLoginEX",
                         askTime = "api/Profile/GetOfflineTimeEX", progressSync = "api/User/UpdateUserDataEX";
static constexpr auto popup = "PF_OfflinePopup", timePaid = "PF_OfflinePopup/Popup/Facts/Time",
                      getButton = "PF_OfflinePopup/Popup/GetButton",
                      doubleText = "PF_OfflinePopup/Popup/AdButton/Label";
static constexpr TimeSpan anHour = TimeSpan::FromSeconds(3605); // the clocks count whole seconds

struct OfflineTimeTest : RewardsTest {
    OfflineTimeTest()
        : RewardsTest("grown") {
        Sync();
    }
    ~OfflineTimeTest() override { InterceptHttp({}); }
    /// Starts the game again, and signs in until this has happened.
    void RestartUntil(const std::function<bool()>& condition, TimeSpan away = {}) {
        Relaunch(away);
        PlayUntil([&] { return CanTap("BoxCollider"); });
        Tap("BoxCollider");
        TakeMessage(); // the warning for guests
        PlayUntil(condition);
    }
};

TEST_F(OfflineTimeTest, AGameThatIsKilledBeforeThePopupOpensStillOwesTheOfflineTime) {
    Relaunch(anHour);
    Enter();
    EXPECT_FALSE(IsShown(popup));
    Restart(anHour);
    EXPECT_THAT(TextOf(timePaid), StartsWith("02:00:"));
    EXPECT_EQ(RequestCount(pay), 1);
    Restart();
    EXPECT_FALSE(IsShown(popup));
}

TEST_F(OfflineTimeTest, TheWafflesOfTheNightCountForTheNewDaysMission) {
    constexpr auto missions = "DailyMission/Scrollview/Grid";
    Data().mission_count.CountMonsterKill(600);
    Sync();
    Restart(TimeSpan::FromHours(20));
    Play(3); // the game begins the new day
    Tap(getButton);
    OpenFromMenu("Mission");
    for (const auto& [name, isDone] : {std::pair("Collect 3 waffles", true), {"Defeat 200 monsters", false}})
        EXPECT_EQ(ShowsIn(RowWith(missions, "Progress/Name", name), "RewardGetButton"), isDone) << name;
}

TEST_F(OfflineTimeTest, AGameThatIsKilledBeforeItHearsOfTheOfflineTimeStillOwesIt) {
    SetFault(login, replyLost);
    for (const int asked : {2, 3}) RestartUntil([&] { return RequestCount(login) == asked; }, anHour);
    SetFault(login, works);
    Restart();
    EXPECT_THAT(TextOf(timePaid), StartsWith("02:00:"));

    SetFault(askTime, replyLost);
    SetFault(queryOutcome, lost);
    Pause(anHour);
    PlayUntil([&] { return RequestCount(askTime) == 1; });
    SetFault(askTime, works);
    SetFault(queryOutcome, works);
    Restart(anHour);
    EXPECT_THAT(TextOf(timePaid), StartsWith("02:00:"));
    PressBack();

    SetFault(askTime, lost);
    for (int i = 0; i < 2; ++i) {
        Pause(anHour);
        Sync();
    }
    SetFault(askTime, works);
    PlayUntil([&] { return IsShown(popup); });
    Play(1);
    EXPECT_THAT(TextOf(timePaid), StartsWith("02:00:"));
    Restart();
    EXPECT_FALSE(IsShown(popup));
}

TEST_F(OfflineTimeTest, TheOfflineTimeIsOwedToWhoeverWasAwayThoughAnotherPlayerSignsInFirst) {
    SetFault(askTime, replyLost);
    SetFault(queryOutcome, lost);
    Pause(anHour);
    PlayUntil([&] { return RequestCount(askTime) == 1; });
    SetFault(queryOutcome, works);
    const auto signInAs = [&](const char* button) {
        SetFault(login, Refused()); // else the game signs in by itself, and the player can't choose
        RestartUntil([&] { return IsShown("ServerSelect"); });
        SetFault(login, works);
        SignIn(button);
    };
    EXPECT_FALSE(IsShown(popup));
    signInAs("btnGoogle");
    EXPECT_FALSE(IsShown(popup));
    signInAs("btnGuest");
    EXPECT_THAT(TextOf(timePaid), StartsWith("01:00:"));

    Relaunch(anHour);
    Enter(); // the game ends before it pays
    for (const char* button : {"btnGoogle", "btnGuest"}) {
        signInAs(button);
        EXPECT_THAT(TextOf(timePaid), StartsWith("01:00:"));
    }
}

TEST_F(OfflineTimeTest, WhatComesFromBeforeTheLastLoginIsTooLate) {
    std::vector<InterceptedRequest> pending;
    InterceptHttp([&](InterceptedRequest request) {
        if (request.url.ends_with(progressSync) || request.url.ends_with(login))
            return pending.push_back(request);
        request.send();
        request.end(true);
    });
    const BigInteger before = ServerBalance(Item::Gold);
    Data().AddGold(before, false);
    Data().RefreshPlayerData();
    PlayUntil([&] { return pending.size() == 1; });
    RestartUntil([&] { return pending.size() == 2; });
    InterceptHttp({});
    Restart();
    for (const InterceptedRequest& request : pending) request.send();
    EXPECT_EQ(ServerBalance(Item::Gold), before);
    Data().AddGold(before, false);
    Sync();
    EXPECT_GE(ServerBalance(Item::Gold), 2 * before) << "the late login has ended the running one";
}

TEST_F(OfflineTimeTest, WhatWasPlayedSinceTheLastSyncIsNoOfflineTime) {
    Play(55);
    Pause(TimeSpan::FromSeconds(70));
    Play(1);
    EXPECT_FALSE(IsShown(popup));
}

TEST_F(OfflineTimeTest, APaymentIsNeitherMadeTwiceNorForgottenWhenTheGameIsKilledMeanwhile) {
    for (const bool isCarriedOut : {true, false}) {
        SetFault(pay, isCarriedOut ? replyLost : lost);
        SetFault(queryOutcome, lost);
        const int paid = RequestCount(pay);
        Restart(anHour);
        EXPECT_EQ(RequestCount(pay), paid + 1);
        SetFault(pay, works);
        SetFault(queryOutcome, works);
        Restart();
        EXPECT_EQ(IsShown(popup), !isCarriedOut);
        EXPECT_EQ(RequestCount(pay), paid + 2 - isCarriedOut);
        EXPECT_EQ(Data().offline_time, 0);
    }
}

TEST_F(OfflineTimeTest, ALogoutNeitherForgetsTheOfflineTimeNorPaysItTwiceWhenTheServerDoesNotAnswer) {
    for (const std::string& endpoint : {pay, askTime})
        for (const bool isCarriedOut : {true, false}) {
            const int asked = RequestCount(endpoint);
            SetFault(endpoint, {.isHeld = true, .isRequestLost = !isCarriedOut});
            Pause(anHour);
            PlayUntil([&] { return RequestCount(endpoint) > asked; });
            Play(6);
            if (IsShown(popup)) PressBack();
            OpenFromMenu("Setting");
            Tap("ManagementBG/LogoutButton");
            Tap("ConfirmPopup/Popup/ConfirmButton");
            PlayUntil([] { return Scenes::Current() == "StartScene"; }, 25);
            Enter();
            SetFault(endpoint, works);
            Play(2);
            const bool isOwed = endpoint == askTime || !isCarriedOut;
            EXPECT_EQ(IsShown(popup), isOwed) << endpoint << isCarriedOut;
            if (isOwed) PressBack();
        }
}

TEST_F(OfflineTimeTest, OfflineTimeDuringThePaymentOfAnotherIsPaidAfterIt) {
    SetFault(pay, late);
    Pause(anHour);
    PlayUntil([&] { return IsShown(popup); });
    EXPECT_THAT(TextOf(timePaid), StartsWith("01:00:"));
    Pause(TimeSpan::FromSeconds(30));
    Pause(anHour + anHour);
    Play(1);
    EXPECT_EQ(RequestCount(pay), 1);
    SetFault(pay, works);
    PressBack();
    EXPECT_THAT(TextOf(timePaid), StartsWith("02:00:"));
    PressBack();
    EXPECT_FALSE(IsShown(popup));
    EXPECT_EQ(RequestCount(pay), 2);
}

TEST_F(OfflineTimeTest, APaymentThatFailsLetsThePlayerGoOnAndIsMadeOnceTheServerTakesIt) {
    constexpr int stones = 710218; // given by monsters of the offline time, and by none in the battle
    for (const auto& rate : Data().r_drop_rate_list) rate->drop_rate = rate->drop_type == 2 ? 100 : 0;
    Data().r_offline_reward_list = {std::make_shared<Model::r_offline_reward>(
        Model::r_offline_reward{.reward_id = stones, .percentage = 101, .count = 1})};
    const BigInteger before = ServerBalance(stones);
    const auto closesAfterFiveSeconds = [&](const std::function<void()>& close) {
        Play(4);
        close();
        EXPECT_TRUE(IsShown(popup));
        Play(1.5);
        close();
        EXPECT_FALSE(IsShown(popup));
        EXPECT_TRUE(IsAllClosed());
    };
    const auto tapGet = [&] {
        if (CanTap(getButton)) At(getButton).Get<TouchArea>()->Click();
        Step();
    };

    SetFault(pay, lost);
    Pause(anHour);
    PlayUntil([&] { return IsShown(popup); });
    closesAfterFiveSeconds([&] { Input::Back(), Step(); });
    Pause(anHour);
    PlayUntil([] { return Data().offline_time > 7000; });
    Play(20);
    EXPECT_FALSE(IsShown(popup));
    SetFault(pay, works);
    PlayUntil([&] { return IsShown(popup); });
    Play(1);
    EXPECT_THAT(TextOf(timePaid), StartsWith("01:00:"));
    EXPECT_NEAR(int(ServerBalance(stones) - before), 3600, 10);

    SetFault(pay, lost);
    const int asked = RequestCount(pay);
    Tap("Popup/AdButton");
    PlayUntil([&] { return RequestCount(pay) > asked; });
    EXPECT_EQ(TextOf(doubleText), "Receive double") << "isn't saved yet";
    closesAfterFiveSeconds(tapGet);
    SetFault(pay, works);
    PlayUntil([&] { return !World::Find(popup); });
    EXPECT_NEAR(int(ServerBalance(stones) - before), 5400, 15);
    EXPECT_EQ(Data().offline_time, 0);
}

TEST_F(OfflineTimeTest, ThePopupLiesOverAllScreensAndWaitsForItsAdvert) {
    const std::vector<const char*> screens[] = {
        {"BottomUI/Button/ButtonContents", "Contents/List/Explore", "Open/UnitSelect"},
        {"TopInfo/OrvanIconSprite", "UI/Profile/Account/NickNameChangeButton"}};
    SetPhoneAnswers(R"({"advert": "none"})"); // after the first, which is loaded already
    for (const auto& buttons : screens) {
        for (const char* button : buttons) Tap(button);
        Pause(anHour);
        PlayUntil([&] { return IsShown(popup) && CanTap(getButton); });
        Tap("Popup/AdButton");
        TakeMessage(); // the message that the advert is loading
        EXPECT_FALSE(CanTap(getButton));
        PlayUntil([&] { return CanTap(getButton); });
        Play(1);
        EXPECT_EQ(TextOf(doubleText), "Doubled");
        Screenshot("OfflineTimePaid" + std::to_string(buttons.size()));
        Tap(getButton);
        EXPECT_FALSE(IsShown(popup));
        CloseAll();
    }
}

TEST_F(OfflineTimeTest, TheTimeWithoutNetworkIsPaidAsOfflineTime) {
    SetFault(check, lost);
    PlayUntil([] { return !Data().isConnectNetwork; });
    const int played = Data().p_info->play_time;
    Play(300);
    EXPECT_EQ(Data().p_info->play_time, played);
    SetFault(check, works);
    PlayUntil([&] { return IsShown(popup); });
    EXPECT_THAT(TextOf(timePaid), StartsWith("00:05:"));

    SetFault(check, lost);
    PlayUntil([] { return !Data().isConnectNetwork; });
    SetFault(check, works);
    PlayUntil([] { return Data().isConnectNetwork; });
    Play(5);
    EXPECT_EQ(RequestCount(askTime), 1) << "a short outage isn't paid for";
}

TEST_F(OfflineTimeTest, QuittingSavesWhatTheBattleHasBrought) {
    Data().AddGold(1'000'000'000'000'000, false);
    PressBack();
    Tap("PF_CommonMsg_GameQuit/Panel/OkButton");
    const BigInteger left = Balance(Item::Gold);
    EXPECT_EQ(ServerBalance(Item::Gold), left);
    Play(20);
    EXPECT_EQ(Balance(Item::Gold), left) << "what comes in now is lost";
}

TEST_F(OfflineTimeTest, WhatTheBattleHasBroughtIsSavedBeforeTheOperatorsCloseTheServer) {
    Data().AddGold(1'000'000'000'000'000, false);
    const BigInteger before = Balance(Item::Gold);
    SetPhoneAnswers(R"({"push": {"data": {"OrvanRise_Check_JP": "We close for an hour."}}})");
    PlayUntil([] { return Scenes::Current() == "StartScene"; });
    EXPECT_GE(ServerBalance(Item::Gold), before);
    PlayUntil([&] { return IsShown("PF_CommonMsg"); });
    EXPECT_EQ(TakeMessage(), "We close for an hour.");
}
