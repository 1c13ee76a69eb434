#include "CallTest.h"
#include "engine/HttpDetour.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

// What becomes of a request when the device doesn't hear of it. AllCallsTest loses the reply of every call.

static const std::string levelUp = "api/Orvan/OrvanLevelUpEX", question = "api/Common/GetAnswerEX";

struct DeliveryTest : CallTest {
    ~DeliveryTest() override { DetourHttp({}); }

    void LevelUp() { calls.OrvanLevelUp(data.p_orvan->orvan_level, 1, 900, end); }
    int Asked(const std::string& endpoint) { return server->host->ReceivedBy(endpoint).count; }
    int StoredLevel() {
        int level = 0;
        Change([&](Server::Account& account) { level = Server::Int(account.One("p_orvan"), "orvan_level"); });
        return level;
    }
    void LoseReply() {
        server->host->Fail(levelUp, {.isReplyLost = true});
        server->host->Fail(question, {.broken = true});
        LevelUp();
        Until([&] { return Asked(question) >= 2; });
        EXPECT_THAT(heard, ElementsAre());
    }
};

TEST_F(DeliveryTest, AnUnheardAnswerIsAskedForUntilItComes) {
    LoseReply();
    server->host->Fail(question, {});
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

TEST_F(DeliveryTest, ARequestThatWasGivenUpIsTurnedAway) {
    std::optional<HttpErrand> late;
    DetourHttp([&](HttpErrand errand) {
        const bool isLost = errand.url.ends_with(levelUp) && !late;
        if (isLost)
            late = errand;
        else
            errand.send();
        errand.end(!isLost);
    });
    LevelUp();
    EXPECT_EQ(WaitForEnd(), "0");
    late->send();
    EXPECT_EQ(Asked(levelUp), 1);
    EXPECT_EQ(StoredLevel(), 1);

    heard.clear();
    LevelUp();
    EXPECT_EQ(WaitForEnd(), "1") << "a new request";
    EXPECT_EQ(StoredLevel(), 2);
}

TEST_F(DeliveryTest, AServerThatDoesNotKnowTheQuestionIsAskedThreeTimes) {
    for (const Server::Fault& fault : {Server::Fault{.status = 404}, Server::Fault{.garbage = true}}) {
        server->host->StartOver();
        server->host->Fail(levelUp, {.isReplyLost = true});
        server->host->Fail(question, fault);
        heard.clear();
        LevelUp();
        EXPECT_EQ(WaitForEnd(), "0");
        EXPECT_EQ(Asked(question), 3);
    }
}

TEST_F(DeliveryTest, OnlyTheDeviceThatSentItGetsTheAnswer) {
    LoseReply();
    server->host->Fail(question, {});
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

TEST_F(DeliveryTest, ADeletedAccountsAnswerStaysToBeHadWithoutAPlayer) {
    server->host->Fail("api/User/AccountSecessionEX", {.isReplyLost = true});
    EXPECT_EQ(HEARD(AccountSecession(end)), "1");
}
