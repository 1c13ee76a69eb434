#include "CallTest.h"
#include "engine/Clock.h"
#include "engine/InterceptHttp.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

// What happens when a request or its reply gets lost. AllCallsTest loses the reply of every request.

static const std::string levelUp = "api/Orvan/OrvanLevelUpEX", question = "api/Common/GetAnswerEX";

struct DeliveryTest : CallTest {
    ~DeliveryTest() override { InterceptHttp({}); }

    void LevelUp() { calls.OrvanLevelUp(data.p_orvan->orvan_level, 1, 900, end); }
    int Asked(const std::string& endpoint) { return server->host->ReceivedBy(endpoint).count; }
    int StoredLevel() {
        int level = 0;
        Change([&](Server::Account& account) {
            level = Server::Int(account.SingleRow("p_orvan"), "orvan_level");
        });
        return level;
    }
    void LoseReply() {
        server->host->SetFault(levelUp, {.isReplyLost = true});
        server->host->SetFault(question, {.isRequestLost = true});
        LevelUp();
        Until([&] { return Asked(question) >= 2; });
        EXPECT_THAT(heard, ElementsAre());
    }
};

TEST_F(DeliveryTest, AnUnheardAnswerIsAskedForUntilItComes) {
    LoseReply();
    server->host->SetFault(question, {});
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(data.p_orvan->orvan_level, 2);
    EXPECT_EQ(StoredLevel(), 2);
    EXPECT_EQ(Asked(levelUp), 1);
}

TEST_F(DeliveryTest, TheAnswerOutlastsARestartOfTheServer) {
    LoseReply();
    server->Restart();
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(data.p_orvan->orvan_level, 2);
}

TEST_F(DeliveryTest, WhatNeverArrivedIsSentAgainAndTurnedAwayShouldItStillCome) {
    std::vector<InterceptedRequest> late;
    int losses = 1;
    InterceptHttp([&](InterceptedRequest errand) {
        const bool isLost = errand.url.ends_with(levelUp) && losses > 0;
        if (isLost)
            late.push_back(errand), --losses;
        else
            errand.send();
        errand.end(!isLost);
    });
    const double begin = Clock::RealTime();
    LevelUp();
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_GE(Clock::RealTime() - begin, 1);
    late.at(0).send();
    EXPECT_EQ(Asked(levelUp), 2);
    EXPECT_EQ(StoredLevel(), 2);

    heard.clear();
    losses = 100;
    LevelUp();
    EXPECT_EQ(WaitForEnd(), "0");
    EXPECT_EQ(late.size(), 1 + 4u);
    for (const InterceptedRequest& errand : late) errand.send();
    EXPECT_EQ(StoredLevel(), 2);
}

TEST_F(DeliveryTest, WhatIsSentAgainTellsTheTotalsOfThatMoment) {
    server->host->SetFault(levelUp, {.isRequestLost = true});
    LevelUp();
    Until([&] { return Asked(levelUp) == 1; });
    data.AddGold(5000, false);
    server->host->SetFault(levelUp, {});
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(Sent(levelUp).at("gold"), "5900");
}

TEST_F(DeliveryTest, WhatMayHaveBeenBookedIsNotAddedAgain) {
    const std::string saveItem = "api/Inventory/SaveItemEX", stageHp = "api/Value/GetStageHpEX";
    server->host->SetFault(question, {.status = 404});
    for (const std::string& endpoint : {saveItem, stageHp})
        server->host->SetFault(endpoint, {.isReplyLost = true});
    EXPECT_EQ(RESULT_OF(SaveItem({{Item::Dia, "", "", 5}}, 0, end)), "0");
    EXPECT_EQ(Asked(saveItem), 1);
    calls.GetStageHp(end);
    Until([&] { return Asked(stageHp) == 2; });
    bool isBooked = false;
    calls.GuildMissionCheck(7306, 5, Callback<bool>(&screen, [&](bool booked) { isBooked = booked; }));
    server->host->SetFault("api/Guild/GuildMissionCheckEX", {.isReplyLost = true});
    Until([&] { return isBooked; });
}

TEST_F(DeliveryTest, AServerThatDoesNotKnowTheQuestionIsAskedThreeTimes) {
    for (const Server::Fault& fault : {Server::Fault{.status = 404}, Server::Fault{.garbage = true}}) {
        server->host->StartOver();
        server->host->SetFault(levelUp, {.isReplyLost = true});
        server->host->SetFault(question, fault);
        heard.clear();
        LevelUp();
        EXPECT_EQ(WaitForEnd(), "0");
        EXPECT_EQ(Asked(question), 3);
    }
}

TEST_F(DeliveryTest, OnlyTheDeviceThatSentItGetsTheAnswer) {
    LoseReply();
    server->host->SetFault(question, {});
    WaitForEnd();
    const Form own = Sent(question);
    const auto isAnswered = [](const Form& form) {
        return Document(LocalServer::Post(question, form)).First<std::string>("answer") != "";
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
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(DeliveryTest, WhileAnAccountIsDeletedNothingElseAsksForItsPlayer) {
    const std::string deletion = "api/User/AccountSecessionEX", check = "api/Common/verifyNetworkStateEX";
    server->host->SetFault(check, {.isHeld = true});
    calls.MissionCheckPlus(810101, 1); // may still be under way during the deletion
    Until([] { return server->host->Held() == 1; });
    const std::string asked = Sent(check).dump();
    server->host->SetFault(check, {});

    server->host->SetFault(deletion, {.isReplyLost = true});
    server->host->SetFault(question, {.isRequestLost = true});
    calls.AccountSecession(end);
    Until([&] { return Asked(deletion) == 1; });
    calls.MissionCheckPlus(810101, 1);
    Until([&] { return Asked(question) == 3; });
    server->host->SetFault(question, {});
    EXPECT_EQ(WaitForEnd(), "1");
    Frames(60);
    EXPECT_EQ(Data().serviceState, 1);
    EXPECT_LE(Asked("api/Mission/MissionCheckPlusEX"), 1) << "only the first may have been on its way";
}
