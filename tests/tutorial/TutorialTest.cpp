/*
 * Plays single tutorial missions and checks what they count, report and pay. StartAt edits the
 * account on the server and restarts the game at a mission, then posted TUTORIAL_CHECK events
 * bring progress. The outcome is read from the guide's labels, the requests sent and the balances,
 * while SetFault delays, loses or refuses replies.
 */
#include "RewardsTest.h"

#include "core/state/EventManager.h"

using State::TUTORIAL;

struct TutorialTest : RewardsTest {
    static constexpr auto report = "api/Mission/TutorialMissionCountEX",
                          claim = "api/Mission/TutorialRewardEX", complete = "TutorialInfoCtr/Complete",
                          count = "TutorialInfoCtr/Progress/LabelCount";

    /// Starts the game anew at this mission, with all before it claimed.
    void StartAt(int step) {
        ChangeAccount([=](Server::Account& account) {
            // Marks the entries below index step - 1: StartAt(2) sets only entry 0, and StartAt(1)
            // would set none.
            for (int i = 0; i < step - 1; ++i) account["p_tutorial_mission"][i]["complete"] = 2;
        });
        Restart();
    }
    void PostProgress(TUTORIAL kind, int times) {
        ::Post(TUTORIAL_CHECK, nullptr, {kind, times});
        Play(0.3);
    }
};

TEST_F(TutorialTest, OnlyTheMissionsKindCountsAndOnlyUpToItsTarget) {
    StartAt(2); // this mission asks for five levels of quests
    PostProgress(TUTORIAL::QUEST_LEVEL_UP, 3);
    const int reports = RequestCount(report);
    PostProgress(TUTORIAL::ATTACK_ANIMA_SUMMON, 1);
    EXPECT_EQ(TextOf(count), "3/5");
    Screenshot("Tutorial");
    // 3 + 4 would be 7, but the report stops at the target of 5. The level after it sends nothing,
    // hence one report more in all.
    PostProgress(TUTORIAL::QUEST_LEVEL_UP, 4);
    PostProgress(TUTORIAL::QUEST_LEVEL_UP, 1);
    EXPECT_EQ(RequestCount(report), reports + 1);
    EXPECT_EQ(LastForm(report)["cur_count"], 5);
    Screenshot("TutorialComplete");
    Restart();
    EXPECT_TRUE(IsShown(complete));
}

TEST_F(TutorialTest, AStageCountsByItsChapter) {
    ChangeAccount([](Server::Account& account) {
        account.SingleRow("p_info")["last_chapter_id"] = account.content["r_stage"][2]["chapter_id"];
        account.SingleRow("p_info")["stage"] = 7;
    });
    StartAt(32);
    // Stage 7 in the chapter of the third row counts as 207, which fits 2 * 100 + 7.
    EXPECT_EQ(TextOf(count), "207/301");
}

TEST_F(TutorialTest, ReportsGoOneAtATimeAndTheClaimAfterThem) {
    StartAt(2);
    const int reports = RequestCount(report);
    SetFault(report, late);
    // While the first report waits for its reply, the other four levels send none.
    for (int level = 0; level < 5; ++level) PostProgress(TUTORIAL::QUEST_LEVEL_UP, 1);
    EXPECT_EQ(RequestCount(report), reports + 1);
    SetFault(report, lost); // releases the first report; the next, with the newest count, is repeated
    Tap(complete);
    Play(2);
    EXPECT_EQ(RequestCount(claim), 0);

    SetFault(report, works);
    PlayUntil([&] { return RequestCount(claim) == 1; }, 5);
    SetFault(report, late); // the report of the next mission
    Play(0.5);
    // The next mission has no progress yet, so this second tap must not claim again.
    Tap(complete);
    EXPECT_EQ(RequestCount(claim), 1);
    SetFault(report, works);
    EXPECT_EQ(TextOf(count), "0/10");
    EXPECT_EQ(ServerBalance(Item::UnitTicket), 20);
}

TEST_F(TutorialTest, TheLastClaimPaysOnceAfterARefusalAndALostReplyAndEndsTheGuide) {
    StartAt(80);
    PostProgress(TUTORIAL::ANIMA_CHANGE, 3);
    SetFault(claim, {.missingTable = "p_item", .refusal = 0});
    Tap(complete);
    EXPECT_FALSE(IsRewardLineShown());
    SetFault(claim, replyLost);
    Tap(complete);
    SetFault(claim, works);
    // The claim is repeated without another tap, and 150 on both sides shows that the lost reply
    // didn't make it pay twice.
    PlayUntil([&] { return IsRewardLineShown(); }, 5);
    EXPECT_EQ(Balance(Item::MemoryStone), 150);
    EXPECT_EQ(ServerBalance(Item::MemoryStone), 150);
    EXPECT_FALSE(IsShown(complete) || IsShown(count));
}
