#include "CallTest.h"
#include "engine/Clock.h"

using testing::ElementsAre;

struct CallFrameTest : CallTest {
    std::vector<int> codes;
    Call<int> end{&screen, [this](int code) { codes.push_back(code); }};

    void LevelUp() { calls.OrvanLevelUp(data.p_orvan->orvan_level, 1, 900, end); }
    int Requests() { return server->host->ReceivedBy("api/Orvan/OrvanLevelUpEX").count; }
};

TEST_F(CallFrameTest, AnAnswerIsAppliedBeforeTheCallbackHearsOfIt) {
    const int level = data.p_orvan->orvan_level;
    const auto cost = data.r_orvan_level_cost; // as a screen holds it
    int seen = 0;
    calls.OrvanLevelUp(level, 2, 12345, Call<int>(&screen, [&](int) { seen = data.p_orvan->orvan_level; }));
    Until([&] { return seen != 0; });
    EXPECT_EQ(seen, level + 2);
    EXPECT_EQ(cost->orvan_level, level + 2);
    EXPECT_EQ(server->host->ReceivedBy("api/Orvan/OrvanLevelUpEX").form.dump(),
              R"({"player_uid":)" + std::to_string(data.p_account->player_uid) + R"(,"orvan_level":)" +
                  std::to_string(level) + R"(,"levelUp":2,"gold":"12345","log_gold":"12.34a"})");
}

TEST_F(CallFrameTest, WithoutAReadableAnswerNothingChangesAndTheCallerHearsTheFailure) {
    const Server::Fault faults[] = {
        {.broken = true}, {.status = 500}, {.garbage = true}, {.missingTable = "rt_type"}};
    const auto before = data.p_orvan;
    for (const auto& fault : faults) {
        server->host->Fail("api/Orvan/OrvanLevelUpEX", fault);
        codes.clear();
        LevelUp();
        Until([&] { return !codes.empty(); });
        EXPECT_THAT(codes, ElementsAre(0));
        EXPECT_EQ(data.p_orvan, before);
    }
    server->host->Fail("api/Orvan/OrvanLevelUpEX", {.refusal = -3});
    LevelUp();
    Until([&] { return codes.size() == 2; });
    EXPECT_EQ(codes.back(), -3);
    EXPECT_EQ(data.p_orvan, before);
}

TEST_F(CallFrameTest, AClosedServerSendsThePlayerBackAndNobodyIsCalled) {
    server->host->Fail("api/Common/verifyNetworkStateEX", {.lists = {{"server_state", {{{"rt", 5}}}}}});
    LevelUp();
    Until([] { return hooks.serviceState != 1; });
    Frames(5);
    EXPECT_EQ(hooks.serviceState, 5);
    EXPECT_EQ(Scenes::Current(), "StartScene");
    EXPECT_EQ(Requests(), 0);
    EXPECT_THAT(codes, ElementsAre());
}

TEST_F(CallFrameTest, TheCheckWaitsBehindOnePopupUntilTheServerIsBack) {
    int shown = 0, closed = 0;
    hooks.showMessage = [&](const std::string&, Call<>) {
        ++shown;
        return World::Scene().NewChild("popup");
    };
    hooks.closeMessage = [&](Ref<Object> popup) {
        ++closed;
        popup->Destroy();
    };
    server->host->Fail("api/Common/verifyNetworkStateEX", {.status = 503});
    LevelUp();
    calls.MissionCheckPlus(810101, 1);
    const double later = Clock::Real() + 10; // several tries of both calls
    Until([&] { return Clock::Real() > later; });
    EXPECT_FALSE(data.isConnectNetwork);
    EXPECT_THAT(codes, ElementsAre());
    server->host->Fail("api/Common/verifyNetworkStateEX", {});
    Until([&] { return !codes.empty(); });
    EXPECT_THAT(codes, ElementsAre(1));
    EXPECT_TRUE(data.isConnectNetwork);
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(closed, 1);
}

TEST_F(CallFrameTest, GoldThatComesInMeanwhileIsKept) {
    // The server answers with the balance that it was sent.
    const std::string balance = "500";
    server->host->Fail("api/Orvan/OrvanLevelUpEX", {});
    bool ended = false;
    Request("api/Orvan/OrvanLevelUpEX")
        .Player()
        .Add("orvan_level", data.p_orvan->orvan_level)
        .Add("levelUp", 1)
        .Balance("gold", 500)
        .OnSuccess([&](Reply& reply) {
            reply.Note([&] { data.AddGold(1'000'000, false); });
            const Document item(
                R"({"p_item":[{"item_id":710103,"item_mark":1,"item_category":1,"amount":"500"}]})");
            Reply items(item);
            items.goldBefore = reply.goldBefore;
            items.ItemSetting();
            reply.Note([items]() mutable { items.Commit(); });
        })
        .Report([&](int) { ended = true; }, {});
    Until([&] { return ended; });
    EXPECT_EQ(data.GetMarkItemAmount(710103), 1'000'500);
}

TEST_F(CallFrameTest, AnAnswerForAnotherAccountIsDropped) {
    server->host->Fail("api/Orvan/OrvanLevelUpEX", {.delay = 0.2});
    LevelUp();
    Until([&] { return Requests() == 1; });
    SignIn("another");
    const auto orvan = data.p_orvan;
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    Frames(10);
    EXPECT_EQ(data.p_orvan, orvan);
    EXPECT_THAT(codes, ElementsAre());
}

TEST_F(CallFrameTest, BlockAndFlagsAreReleasedBeforeTheCallback) {
    for (const auto& fault : {Server::Fault{}, Server::Fault{.broken = true}}) {
        server->host->Fail("api/Mission/MissionCheckPlusEX", fault);
        std::optional<std::pair<bool, bool>> seen; // by the callback: clicks blocked, flag held
        const auto look = [&] { seen = {clicksBlocked, calls.is_commu}; };
        Request("api/Mission/MissionCheckPlusEX")
            .Player()
            .Add("mission_id", 810101)
            .Add("count", 1)
            .BlockClicks()
            .Hold(calls.is_commu)
            .WithoutCode()
            .Report([&](int) { look(); }, look);
        EXPECT_TRUE(clicksBlocked);
        EXPECT_TRUE(calls.is_commu);
        Until([&] { return seen.has_value(); });
        EXPECT_EQ(seen, std::pair(false, false));
    }
}

TEST_F(CallFrameTest, ASecondCallOfItsKindIsRefusedUntilTheFirstHasEnded) {
    const auto levelUp = [&] { calls.QuestLevelUp(331001, 1, 1, 900, end); };
    server->host->Fail("api/Quest/QuestLevelUpEX", {.delay = 0.1});
    levelUp();
    levelUp();
    Until([&] { return codes.size() == 2; });
    EXPECT_THAT(codes, ElementsAre(0, 1));
    EXPECT_EQ(server->host->ReceivedBy("api/Quest/QuestLevelUpEX").count, 1);
}
