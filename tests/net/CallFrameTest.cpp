/*
 * Follows calls of DataUpdateManager through the network check, the request and the answer to the
 * callback. The tests set faults for endpoints on the server's host, start calls, and run the game
 * with Until until a result, a count or a flag shows how far they have come. Then they compare the
 * callbacks' results, the player's data and the requests that the server has received. As the
 * check precedes the request, a fault there holds up or ends the whole call.
 */
#include "CallTest.h"
#include "engine/Clock.h"

using testing::ElementsAre;

static const std::string check = "api/Common/verifyNetworkStateEX";

struct CallFrameTest : CallTest {
    void LevelUp() { calls.OrvanLevelUp(data.p_orvan->orvan_level, 1, 900, end); }
    int Requests() { return server->host->ReceivedBy("api/Orvan/OrvanLevelUpEX").count; }
};

TEST_F(CallFrameTest, AnAnswerIsAppliedBeforeTheCallbackRuns) {
    const int level = data.p_orvan->orvan_level;
    const auto cost = data.r_orvan_level_cost; // as a screen holds it
    int seen = 0;
    calls.OrvanLevelUp(level, 2, 12345,
                       Callback<int>(&screen, [&](int) { seen = data.p_orvan->orvan_level; }));
    Until([&] { return seen != 0; });
    EXPECT_EQ(seen, level + 2);
    // cost still points to the record from before the call, so it shows the new level only if the
    // answer was written into that same record.
    EXPECT_EQ(cost->orvan_level, level + 2);
    // The whole text is compared, so the order of the fields counts too. The cost is sent twice,
    // in full as "12345" and in short as "12.34a".
    EXPECT_EQ(server->host->ReceivedBy("api/Orvan/OrvanLevelUpEX").form.dump(),
              R"({"player_uid":)" + std::to_string(data.p_account->player_uid) + R"(,"orvan_level":)" +
                  std::to_string(level) + R"(,"levelUp":2,"gold":"12345","log_gold":"12.34a"})");
}

TEST_F(CallFrameTest, WithoutAReadableAnswerNothingChangesAndTheCallbackGetsTheFailure) {
    const Server::Fault faults[] = {
        {.isRequestLost = true}, {.status = 500}, {.garbage = true}, {.missingTable = "rt_type"}};
    const auto before = data.p_orvan;
    for (const auto& fault : faults) {
        server->host->SetFault("api/Orvan/OrvanLevelUpEX", fault);
        results.clear();
        LevelUp();
        Until([&] { return !results.empty(); });
        EXPECT_THAT(results, ElementsAre("0"));
        EXPECT_EQ(data.p_orvan, before);
    }
    server->host->SetFault("api/Orvan/OrvanLevelUpEX", {.refusal = -3});
    LevelUp();
    // The "0" of the last fault is still in the list, so the refusal adds the second result.
    Until([&] { return results.size() == 2; });
    EXPECT_EQ(results.back(), "-3");
    EXPECT_EQ(data.p_orvan, before);
}

TEST_F(CallFrameTest, AClosedServerSendsThePlayerBackAndNobodyIsCalled) {
    server->host->SetFault(check, {.lists = {{"server_state", {{{"rt", 5}}}}}});
    hooks.setClickPrevention = Callback<bool>(&calls, [this](bool block) { clicksBlocked = block; });
    // GetEventReward sends two requests, the second of which is checked when the start scene is there.
    data.mission_count.today_monster_kill_count = 1000;
    // Bound to calls and not to the screen, as a callback whose screen is gone isn't run, and
    // empty results would then prove nothing.
    calls.GetEventReward(86010101, Callback<int>(&calls, [this](int) { results.emplace_back(); }));
    calls.QuestLevelUp(331001, 1, 1, 900, end);
    // No callback is due, so the end shows only in the released flag and clicks.
    Until([&] { return !calls.is_commu && !clicksBlocked; });
    EXPECT_EQ(Data().serviceState, 5);
    EXPECT_EQ(Scenes::Current(), "StartScene");
    for (const char* endpoint :
         {"api/Event/EventCheckEX", "api/Event/GetEventRewardEX", "api/Quest/QuestLevelUpEX"})
        EXPECT_EQ(server->host->ReceivedBy(endpoint).count, 0) << endpoint;
    EXPECT_THAT(results, ElementsAre());
}

TEST_F(CallFrameTest, TheCheckWaitsBehindOnePopupUntilTheServerIsBack) {
    int shown = 0, closed = 0;
    hooks.showMessage = [&](const std::string&, Callback<>) {
        ++shown;
        return World::Scene().NewChild("popup");
    };
    hooks.closeMessage = [&](WeakRef<Object> popup) {
        ++closed;
        popup->Destroy();
    };
    server->host->SetFault(check, {.status = 503});
    LevelUp();
    calls.MissionCheckPlus(810101, 1);
    const double later = Clock::RealTime() + 10; // enough for several checks by both requests
    Until([&] { return Clock::RealTime() > later; });
    EXPECT_FALSE(data.isConnectNetwork);
    EXPECT_THAT(results, ElementsAre());
    server->host->SetFault(check, {});
    Until([&] { return !results.empty(); });
    EXPECT_THAT(results, ElementsAre("1"));
    EXPECT_TRUE(data.isConnectNetwork);
    // Both requests waited through several failed checks, but they share one popup, which is
    // closed once.
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(closed, 1);
}

TEST_F(CallFrameTest, AnUnreadableCheckIsTriedAgainAndThePopupsButtonHidesItForTwoTries) {
    std::vector<int> shownAfter; // the number of checks before each popup
    Callback<> button;
    WeakRef<Object> popup;
    hooks.showMessage = [&](const std::string&, Callback<> pressed) {
        shownAfter.push_back(server->host->ReceivedBy(check).count);
        button = pressed;
        return popup = World::Scene().NewChild("popup");
    };
    hooks.closeMessage = [](WeakRef<Object> shown) { shown->Destroy(); };
    server->host->SetFault(check, {.missingTable = "server_state"});
    LevelUp();
    Until([&] { return bool(popup); });
    button();
    popup->Destroy();
    Until([&] { return shownAfter.size() == 2; });
    // The first popup follows check 1. After the button, checks 2 and 3 fail without a popup, and
    // check 4 brings it back.
    EXPECT_THAT(shownAfter, ElementsAre(1, 4));
    EXPECT_EQ(Requests(), 0);

    server->host->SetFault(check, {.missingTable = "b_data_save_time"}); // which isn't needed
    EXPECT_EQ(WaitForEnd(), "1");
}

TEST_F(CallFrameTest, WhatComesInMeanwhileIsAddedToTheBalanceThatTheServerWasSent) {
    // The server is sent 500 gold as the total and doesn't know of the million that follows. Its
    // answer must not wipe that out: 500 + 1,000,000 = 1,000,500 gold, and 70 + 2,000 = 2,070
    // elixir.
    calls.SaveItem({{Item::Gold, "500", "500", 0}, {Item::Elixir, "70", "70", 0}}, 0, end);
    data.AddGold(1'000'000, false);
    data.AddElixir(2'000, false);
    WaitForEnd();
    EXPECT_EQ(data.GetMarkItemAmount(Item::Gold), 1'000'500);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Elixir), 2'070);
}

TEST_F(CallFrameTest, AnAnswerIsAppliedAlsoWhenItsScreenIsGone) {
    LevelUp();
    screen.object().Destroy();
    Until([&] { return data.p_orvan->orvan_level == 2; });
    EXPECT_THAT(results, ElementsAre());
}

TEST_F(CallFrameTest, ASecondPassesBeforeALostCallIsMadeAgain) {
    server->host->SetFault("api/Ranking/LoadStageRankingEX", {.isRequestLost = true});
    server->host->SetFault("api/Value/GetStageHpEX", {.isRequestLost = true});
    double begin = Clock::RealTime();
    EXPECT_EQ(RESULT_OF(LoadStageRanking(end)), "0"); // its screen asks again at once
    EXPECT_GE(Clock::RealTime() - begin, 1);

    begin = Clock::RealTime();
    calls.GetStageHp(end);
    Until([] { return server->host->ReceivedBy("api/Value/GetStageHpEX").count == 3; });
    // Three requests have two pauses between them, each of at least a second.
    EXPECT_GE(Clock::RealTime() - begin, 2);
}

TEST_F(CallFrameTest, AnAnswerForAnotherAccountIsDropped) {
    server->host->SetFault("api/Orvan/OrvanLevelUpEX", {.delay = 0.2});
    LevelUp();
    Until([&] { return Requests() == 1; });
    SignIn("another");
    const auto orvan = data.p_orvan;
    // The answer is held for 0.2 seconds, so it is due by now, and the frames after this give the
    // game the chance to apply it to the wrong account.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    Frames(10);
    EXPECT_EQ(data.p_orvan, orvan);
    EXPECT_THAT(results, ElementsAre());
}

TEST_F(CallFrameTest, BlockAndFlagsAreReleasedBeforeTheCallback) {
    for (const auto& fault : {Server::Fault{}, Server::Fault{.isRequestLost = true}}) {
        server->host->SetFault("api/Mission/MissionCheckPlusEX", fault);
        std::optional<std::pair<bool, bool>> seen; // by the callback: clicks blocked, flag held
        // Serves as both callbacks, for the round with an answer and the one without. The flag has
        // to be free by then, or a callback that starts the next call of its kind would have it
        // dropped.
        const auto look = [&] { seen = {clicksBlocked, calls.is_commu}; };
        Request("api/Mission/MissionCheckPlusEX")
            .Player()
            .Add("mission_id", 810101)
            .Add("count", 1)
            .BlockClicks()
            .DroppedIfBusy(calls.is_commu)
            .WithoutCode()
            .Send([&](int) { look(); }, look);
        EXPECT_TRUE(clicksBlocked);
        EXPECT_TRUE(calls.is_commu);
        Until([&] { return seen.has_value(); });
        EXPECT_EQ(seen, std::pair(false, false));
    }
}

TEST_F(CallFrameTest, ASecondCallOfItsKindIsRefusedUntilTheFirstHasEnded) {
    const auto levelUp = [&] { calls.QuestLevelUp(331001, 1, 1, 900, end); };
    server->host->SetFault("api/Quest/QuestLevelUpEX", {.delay = 0.1});
    levelUp();
    levelUp();
    Until([&] { return results.size() == 2; });
    // The second call is refused with "0" while the first still waits for its delayed answer, so
    // the "1" comes last.
    EXPECT_THAT(results, ElementsAre("0", "1"));
    EXPECT_EQ(server->host->ReceivedBy("api/Quest/QuestLevelUpEX").count, 1);
}
