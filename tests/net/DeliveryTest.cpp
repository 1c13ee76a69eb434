#include "CallTest.h"
#include "engine/Clock.h"
#include "engine/InterceptHttp.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

// What happens when a request or its reply gets lost. AllCallsTest loses the reply of every request.

static const std::string levelUp = "api/Orvan/OrvanLevelUpEX", getAnswer = "api/Common/GetAnswerEX";

struct DeliveryTest : CallTest {
    ~DeliveryTest() override { InterceptHttp({}); }

    void LevelUp() { calls.OrvanLevelUp(data.p_orvan->orvan_level, 1, 900, end); }
    int RequestCount(const std::string& endpoint) { return server->host->ReceivedBy(endpoint).count; }
    int StoredLevel() {
        int level = 0;
        Change([&](Server::Account& account) {
            level = Server::Int(account.SingleRow("p_orvan"), "orvan_level");
        });
        return level;
    }
    void LoseReply() {
        server->host->SetFault(levelUp, {.isReplyLost = true});
        server->host->SetFault(getAnswer, {.isRequestLost = true});
        LevelUp();
        Until([&] { return RequestCount(getAnswer) >= 2; });
        EXPECT_THAT(results, ElementsAre());
    }
};

TEST_F(DeliveryTest, ALostAnswerIsAskedForUntilItComes) {
    LoseReply();
    server->host->SetFault(getAnswer, {});
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(data.p_orvan->orvan_level, 2);
    EXPECT_EQ(StoredLevel(), 2);
    EXPECT_EQ(RequestCount(levelUp), 1);
}

TEST_F(DeliveryTest, TheAnswerOutlastsARestartOfTheServer) {
    LoseReply();
    server->Restart();
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(data.p_orvan->orvan_level, 2);
}

TEST_F(DeliveryTest, WhatNeverArrivedIsSentAgainAndTurnedAwayShouldItStillCome) {
    std::vector<InterceptedRequest> late;
    int toLose = 1;
    InterceptHttp([&](InterceptedRequest request) {
        const bool isLost = request.url.ends_with(levelUp) && toLose > 0;
        if (isLost)
            late.push_back(request), --toLose;
        else
            request.send();
        request.end(!isLost);
    });
    const double begin = Clock::RealTime();
    LevelUp();
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_GE(Clock::RealTime() - begin, 1);
    late.at(0).send();
    EXPECT_EQ(RequestCount(levelUp), 2);
    EXPECT_EQ(StoredLevel(), 2);

    results.clear();
    toLose = 100;
    LevelUp();
    EXPECT_EQ(WaitForEnd(), "0");
    EXPECT_EQ(late.size(), 1 + 4u);
    for (const InterceptedRequest& request : late) request.send();
    EXPECT_EQ(StoredLevel(), 2);
}

TEST_F(DeliveryTest, WhatIsSentAgainHasTheTotalsOfThatMoment) {
    server->host->SetFault(levelUp, {.isRequestLost = true});
    LevelUp();
    Until([&] { return RequestCount(levelUp) == 1; });
    data.AddGold(5000, false);
    server->host->SetFault(levelUp, {});
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(Sent(levelUp).at("gold"), "5900");
}

TEST_F(DeliveryTest, WhatMayHaveBeenBookedIsNotAddedAgain) {
    const std::string saveItem = "api/Inventory/SaveItemEX", stageHp = "api/Value/GetStageHpEX";
    server->host->SetFault(getAnswer, {.status = 404});
    for (const std::string& endpoint : {saveItem, stageHp})
        server->host->SetFault(endpoint, {.isReplyLost = true});
    EXPECT_EQ(RESULT_OF(SaveItem({{Item::Dia, "", "", 5}}, 0, end)), "0");
    EXPECT_EQ(RequestCount(saveItem), 1);
    calls.GetStageHp(end);
    Until([&] { return RequestCount(stageHp) == 2; });
    bool isBooked = false;
    calls.GuildMissionCheck(7306, 5, Callback<bool>(&screen, [&](bool booked) { isBooked = booked; }));
    server->host->SetFault("api/Guild/GuildMissionCheckEX", {.isReplyLost = true});
    Until([&] { return isBooked; });
}

TEST_F(DeliveryTest, AServerThatCannotSayWhatBecameOfARequestIsAskedThreeTimes) {
    for (const Server::Fault& fault : {Server::Fault{.status = 404}, Server::Fault{.garbage = true}}) {
        server->host->StartOver();
        server->host->SetFault(levelUp, {.isReplyLost = true});
        server->host->SetFault(getAnswer, fault);
        results.clear();
        LevelUp();
        EXPECT_EQ(WaitForEnd(), "0");
        EXPECT_EQ(RequestCount(getAnswer), 3);
    }
}

TEST_F(DeliveryTest, OnlyTheDeviceThatSentItGetsTheAnswer) {
    LoseReply();
    server->host->SetFault(getAnswer, {});
    WaitForEnd();
    const Form own = Sent(getAnswer);
    const auto isAnswered = [](const Form& form) {
        return Document(LocalServer::Post(getAnswer, form)).First<std::string>("answer") != "";
    };
    Form ofAnother = own, onAnother = own;
    ofAnother["pi"] = data.p_account->player_uid + 1;
    onAnother["pw"] = "another device";
    EXPECT_FALSE(isAnswered(ofAnother));
    EXPECT_FALSE(isAnswered(onAnother));
    EXPECT_TRUE(isAnswered(own));
}

TEST_F(DeliveryTest, AnAnswerFromBeforeALoginIsDropped) {
    LoseReply();
    SignIn(data.p_account->account_id);
    const auto orvan = data.p_orvan;
    server->host->StartOver();
    Frames(200);
    EXPECT_EQ(data.p_orvan, orvan);
    EXPECT_THAT(results, ElementsAre());
}

TEST_F(DeliveryTest, WhileAnAccountIsDeletedNothingElseAsksForItsPlayer) {
    const std::string deletion = "api/User/AccountSecessionEX", check = "api/Common/verifyNetworkStateEX";
    server->host->SetFault(check, {.isHeld = true});
    calls.MissionCheckPlus(810101, 1); // may still be under way during the deletion
    Until([] { return server->host->HeldAnswerCount() == 1; });
    const std::string asked = Sent(check).dump();
    server->host->SetFault(check, {});

    server->host->SetFault(deletion, {.isReplyLost = true});
    server->host->SetFault(getAnswer, {.isRequestLost = true});
    calls.AccountSecession(end);
    Until([&] { return RequestCount(deletion) == 1; });
    calls.MissionCheckPlus(810101, 1);
    Until([&] { return RequestCount(getAnswer) == 3; });
    server->host->SetFault(getAnswer, {});
    EXPECT_EQ(WaitForEnd(), "1");
    Frames(60);
    EXPECT_EQ(Data().serviceState, 1);
    EXPECT_LE(RequestCount("api/Mission/MissionCheckPlusEX"), 1) << "only the first may have been on its way";
}
